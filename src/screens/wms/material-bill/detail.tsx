import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useEdited } from '#/components/form/useEdited';
import { GoodsView, ofGoods } from '#/components/goods/GoodsView';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { orNone } from '#/components/text/orNone';
import { MaterialRow } from '#/screens/wms/material-bill/MaterialRow';
import { goodsToday } from '#/services/goods/goodsToday';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type Bill,
  pickBillMaterial,
  saveEntry,
  useBill,
  useBillOrder,
  useIsBillEditable,
} from '#/trade/production/materialBill/billDocument';
import {
  type BillGoods,
  type MaterialBillItem,
  type MaterialBillMaterial,
  materialOf,
  missingInEntry,
  withBillMaterial,
} from '#/trade/production/materialBill/materialBill';
import { getMaterialItemDetail, searchMaterialBillGoods } from '#/trade/production/materialBill/materialBillService';

export interface Params {
  doc: string | undefined;
  /** The goods chosen for the bill. */
  item?: BillGoods;
  /** The entry of goods that are already in the bill. */
  orderItem?: MaterialBillItem;
}

/** Returns the entry of the bill, or one with the current materials of the goods. */
async function entryFor({ orderFid, branchNum, details }: ReturnType<typeof useBillOrder>, goods: BillGoods) {
  const known = details.find(({ itemWorkNum }) => itemWorkNum === goods.itemNum);
  if (known) return known;
  const lines = await getMaterialItemDetail({
    itemWorkNums: goods.itemNum,
    branchNums: orderFid ? branchNum : getSession().user.branchNum,
  });
  return { ...withBillMaterial(goods), details: lines.map(materialOf) };
}

async function load(bill: Bill, { item, orderItem }: Params) {
  const { order } = bill.get();
  const entry = orderItem ?? (await entryFor(order, item!));
  const goods = await goodsToday(
    searchMaterialBillGoods,
    { itemNum: entry.itemWorkNum },
    { branchNum: order.branchNum, itemManufactureFlag: undefined },
    $t({ defaultMessage: '查询商品异常，请稍后再试' }),
  );
  return { entry, goods };
}

function EntryScreen({ navigation, route }: ScreenProps<Params>) {
  const bill = useBill();
  const found = useLoad(() => load(bill, route.params), [bill, route.params]);
  return <Loaded from={found}>{(loaded) => <Entry {...loaded} bill={bill} navigation={navigation} />}</Loaded>;
}

interface Props extends Pick<ScreenProps, 'navigation'> {
  bill: Bill;
  entry: MaterialBillItem;
  goods: BillGoods;
}

/** Edits the materials of one product. "确定" stores them in the bill. */
function Entry({ bill, entry, goods, navigation }: Props) {
  const isEditable = useIsBillEditable(useBillOrder(bill));
  const [copy, setCopy, letGo] = useEdited(entry);
  const setMaterials = (change: (materials: MaterialBillMaterial[]) => MaterialBillMaterial[]) =>
    setCopy((before) => ({ ...before, details: change(before.details) }));

  const addMaterial = async () => {
    const material = await pickBillMaterial(bill, copy);
    if (material) setCopy((before) => withBillMaterial(material, before));
  };
  useHeaderActions(
    navigation,
    isEditable ? [{ title: $t({ defaultMessage: '添加物料' }), onPress: () => void addMaterial() }] : undefined,
  );
  const confirm = () => {
    const missing = missingInEntry(copy);
    if (missing) return Modal.error(missing);
    saveEntry(bill, copy);
    letGo();
    // A new bill continues with the next product.
    if (bill.key) navigation.goBack();
    else navigate('wms/material-bill/goods');
  };

  return (
    <Page>
      <VirtualList
        data={copy.details}
        keyExtractor={({ itemMaterialNum }) => String(itemMaterialNum)}
        ListHeaderComponent={
          <>
            <GoodsView {...ofGoods(goods)} />
            <List>
              <ListItem title={$t({ defaultMessage: '最小加工量' })} extra={orNone(copy.itemMinQuantity)} />
            </List>
            {copy.details.length > 0 && <List renderHeader={$t({ defaultMessage: '物料清单' })} />}
          </>
        }
        renderItem={({ item }) => {
          const isSame = ({ itemMaterialNum }: MaterialBillMaterial) => itemMaterialNum === item.itemMaterialNum;
          return (
            <MaterialRow
              material={item}
              isEditable={isEditable}
              onChange={(changed) => setMaterials((all) => all.map((each) => (isSame(each) ? changed : each)))}
              onRemove={() => setMaterials((all) => all.filter((each) => !isSame(each)))}
            />
          );
        }}
      />
      {isEditable && <ConfirmFooter onPress={confirm}>{$t({ defaultMessage: '确定' })}</ConfirmFooter>}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/material-bill/detail',
  component: EntryScreen,
  options: { title: $t({ defaultMessage: '物料调整单' }) },
});
