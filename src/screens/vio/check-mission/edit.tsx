import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { useLoad } from '#/components/hooks/useLoad';
import { Form } from '#/components/input/Form';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { GoodsHead } from '#/documents/GoodsHead';
import { newShelfLine, saveShelfLine } from '#/screens/vio/check-mission/countGoods';
import { titleIn } from '#/services/documents/quantityText';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { CheckOrder, CheckOrderLine } from '#/trade/stock/count/checkOrder';
import { getCheckOrderPreQty } from '#/trade/stock/count/countingTaskService';
import { shelfCount } from '#/trade/stock/count/shelfCount';
import { readShelfGoods } from '#/trade/stock/count/shelfGoods';
import { useTypedCount } from '#/trade/stock/count/useTypedCount';

export interface Params {
  itemNum: number;
  itemGradeNum?: number;
  /** The number of the changed line; absent for a new one. */
  checkOrderDetailNum?: number;
}

/** Returns the quantity of the first count. */
async function firstCount({ checkOrderMissionFid: orderFid }: CheckOrder, line: CheckOrderLine): Promise<number> {
  const found = await getCheckOrderPreQty({ orderFid, itemNums: line.itemNum });
  const own = found.find(
    ({ itemNum, itemGradeNum }) =>
      itemNum === line.itemNum && (itemGradeNum || undefined) === (line.itemGradeNum || undefined),
  );
  return own?.firstUseQty ?? 0;
}

async function load({ itemNum, itemGradeNum, checkOrderDetailNum }: Params) {
  const { order } = shelfCount.get();
  const goods = await readShelfGoods(order, itemNum, itemGradeNum);
  const known = order.preCheckOrderDetails.find((line) => line.checkOrderDetailNum === checkOrderDetailNum);
  if (known) return { goods, line: known };
  const line = newShelfLine(order, goods);
  if (order.checkOrderType === '预盘单') return { goods, line };
  return { goods, line: { ...line, firstUseQty: await firstCount(order, line) } };
}

interface Props extends ScreenProps<Params> {
  goods: GoodsRecord;
  line: CheckOrderLine;
}

/** Edits the counted quantity of a product on the shelf. */
function ShelfLine({ navigation, goods, line: opened }: Props) {
  const [line, setLine, handBack] = useWorkingCopy(navigation, { value: opened, onChange: saveShelfLine });
  const { onFocus, take, isTaken } = useTypedCount(line, setLine);
  const isFirst = shelfCount.get().order.checkOrderType === '预盘单';
  const titles = {
    firstUseQty: $t({ defaultMessage: '初盘数量' }),
    secondUseQty: $t({ defaultMessage: '抽盘数量' }),
    repeatUseQty: $t({ defaultMessage: '复盘数量' }),
  };
  const titled = (field: keyof typeof titles) => titleIn(titles[field], line.itemInventoryUnit);
  const typeInto = (field: keyof typeof titles) => (quantity: number | null) =>
    take({ ...line, [field]: quantity ?? (field === 'secondUseQty' ? undefined : 0) }, quantity ?? 0, titles[field]);
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <GoodsHead line={line} goods={goods} barcode={line.itemBarcode} />
        <List>
          {isFirst ? (
            <>
              <NumberInputItem
                autoFocus
                selectTextOnFocus
                title={titled('firstUseQty')}
                value={line.firstUseQty}
                onFocus={onFocus}
                onChangeText={typeInto('firstUseQty')}
              />
              <NumberInputItem
                nullable
                selectTextOnFocus
                title={titled('secondUseQty')}
                placeholder={$t({ defaultMessage: '输入抽盘数量' })}
                value={line.secondUseQty}
                onFocus={onFocus}
                onChangeText={typeInto('secondUseQty')}
              />
            </>
          ) : (
            <>
              <ListItem title={titled('firstUseQty')} extra={String(line.firstUseQty || 0)} />
              <NumberInputItem
                autoFocus
                selectTextOnFocus
                title={titled('repeatUseQty')}
                value={line.repeatUseQty}
                onFocus={onFocus}
                onChangeText={typeInto('repeatUseQty')}
              />
            </>
          )}
        </List>
      </ScrollView>
      <ConfirmFooter onPress={() => isTaken() && handBack()}>{$t({ defaultMessage: '提交' })}</ConfirmFooter>
    </Form>
  );
}

function ShelfLineScreen(props: ScreenProps<Params>) {
  const { params } = props.route;
  const found = useLoad(() => load(params), [params]);
  return <Loaded from={found}>{(loaded) => <ShelfLine {...props} {...loaded} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/check-mission/edit',
  component: ShelfLineScreen,
  options: { title: $t({ defaultMessage: '商品编辑' }) },
});
