import { Modal } from '#/components/overlay/Modal';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { anyGoods, BillSearch } from '#/trade/production/materialBill/BillShelves';
import { useBill } from '#/trade/production/materialBill/billDocument';
import { type BillGoods, type MaterialBillItem, refusedMaterial } from '#/trade/production/materialBill/materialBill';

export interface Params {
  /** What the material is for. */
  entry: MaterialBillItem;
  onChange: (goods: BillGoods) => void;
}

function MaterialSearch({ navigation, route }: ScreenProps<Params>) {
  const bill = useBill();
  const { entry, onChange } = route.params;
  const choose = (goods: BillGoods) => {
    const refusal = refusedMaterial(goods, entry);
    if (refusal) return Modal.error(refusal);
    closeScreen(navigation, route);
    onChange(goods);
  };
  return <BillSearch bill={bill} query={anyGoods} onPress={choose} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/material-bill/deep-search',
  component: MaterialSearch,
  options: { title: $t({ defaultMessage: '搜索物料' }) },
});
