import { Modal } from '#/components/overlay/Modal';
import { closeScreen } from '#/services/navigation/closeScreen';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { type BillGoods, type MaterialBillItem, refusedMaterial } from '#/trade/production/materialBill/materialBill';

export interface MaterialParams {
  /** The entry that gets the material. */
  entry: MaterialBillItem;
  onChange: (goods: BillGoods) => void;
}

/** Passes pressed goods on and closes the screen, unless they can't be a material. */
export const useMaterialChoice =
  ({ navigation, route }: ScreenProps<MaterialParams>) =>
  (goods: BillGoods) => {
    const refusal = refusedMaterial(goods, route.params.entry);
    if (refusal) return Modal.error(refusal);
    closeScreen(navigation, route);
    route.params.onChange(goods);
  };
