import type { DocumentCheck } from '#/documents/savedKind';
import { afterLook } from '#/documents/takeOnce';
import type { MallOption } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { ALL_ROWS, zorvaneBranchProductPageList } from '#/trade/mall/goods/zorvaneBranchProductService';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';
import { askShelfAmount } from '#/trade/mall/priceOrder/askShelfAmount';
import { productDetailSave } from '#/trade/mall/priceOrder/priceOrderService';
import { confirmNewStock, confirmStockSync } from '#/trade/mall/stockSync';

/** Library goods that are put on sale in several stores at once. */
export interface Shelving {
  goods: MallProductRow;
  stores: readonly MallOption[];
  /** The stock that every store gets of every variant. */
  amount?: number;
  /** Keeps the typed amount for another try. */
  keepAmount?: (amount: number) => void;
}

const storeIds = ({ stores }: Shelving): number[] => stores.map(({ value }) => value);
const variantIds = ({ variants }: MallProductRow): number[] => (variants ?? []).map(({ id }) => id);

/** Finds the stores that don't sell every variant yet. */
export const storesWithout = (goods: MallProductRow) =>
  zorvaneBranchProductPageList({ ...ALL_ROWS, variant_ids: variantIds(goods), on_sale: false, stop_sale: false });

const asksAmount: DocumentCheck<Shelving, void> = async (shelving) => {
  const amount = await askShelfAmount(undefined, shelving.amount);
  if (typeof amount !== 'number') return false;
  shelving.keepAmount?.(amount);
  return { doc: { ...shelving, amount }, next: 'goOn' };
};

export const shelvingChecks: readonly DocumentCheck<Shelving, void>[] = [
  ({ stores }) => stores.length > 0 || $t({ defaultMessage: '请选择商品上架门店' }),
  asksAmount,
  (shelving) => {
    const { goods, amount = 0 } = shelving;
    return confirmNewStock(
      variantIds(goods).map((variant_id) => ({ variant_id, amount })),
      storeIds(shelving),
    );
  },
  (shelving) => {
    const { goods, amount } = shelving;
    return confirmStockSync([{ product_id: goods.id, amount }], storeIds(shelving));
  },
];

/** Puts goods on sale. A second try would fill the shelves again, although some goods may be sold by then. */
export const shelve = afterLook<Shelving, void, boolean>({
  name: 'shelving',
  about: (shelving) => `${shelving.goods.id}/${storeIds(shelving).join()}`,
  call: (shelving) =>
    productDetailSave({
      branches: storeIds(shelving),
      details: variantIds(shelving.goods).map((variant_id, detail_num) => ({
        detail_num,
        product_id: shelving.goods.id,
        variant_id,
        inventory_amount: shelving.amount ?? 0,
      })),
      effective_type: 'IMMEDIATE',
      scopes: ['IS_SALE'],
      type: 'ON_SALE',
    }),
  look: async (shelving) => {
    const left = await storesWithout(shelving.goods);
    return !left.some(({ value }) => storeIds(shelving).includes(value));
  },
});
