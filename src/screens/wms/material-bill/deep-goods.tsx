import { useHeaderActions } from '#/components/header/useHeaderActions';
import { Modal } from '#/components/overlay/Modal';
import { pickFrom } from '#/components/picker/pickFrom';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { anyGoods, BillShelves } from '#/trade/production/materialBill/BillShelves';
import { useBill } from '#/trade/production/materialBill/billDocument';
import { type BillGoods, type MaterialBillItem, refusedMaterial } from '#/trade/production/materialBill/materialBill';

export interface Params {
  /** What the material is for. */
  entry: MaterialBillItem;
  onChange: (goods: BillGoods) => void;
}

function Materials({ navigation, route }: ScreenProps<Params>) {
  const bill = useBill();
  const { entry, onChange } = route.params;
  const choose = (goods: BillGoods) => {
    const refusal = refusedMaterial(goods, entry);
    if (refusal) return Modal.error(refusal);
    onChange(goods);
    closeScreen(navigation, route);
  };
  const search = async () => {
    const found = await pickFrom<[BillGoods]>('wms/material-bill/deep-search', { entry, doc: bill.key });
    if (found) choose(found[0]);
  };
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '搜索' }), icon: 'search', onPress: () => void search() },
  ]);
  return <BillShelves bill={bill} query={anyGoods} onPress={choose} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/material-bill/deep-goods',
  component: Materials,
  options: { title: $t({ defaultMessage: '选择物料' }) },
});
