import type { DocumentCheck } from '#/documents/saveDocument';
import { afterLook } from '#/documents/takeOnce';
import { $t } from '#/services/text/intl';
import { ALL_ROWS, zorvaneBranchProductPageList } from '#/trade/mall/goods/zorvaneBranchProductService';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';
import { askShelfAmount } from '#/trade/mall/priceOrder/askShelfAmount';
import { productDetailSave } from '#/trade/mall/priceOrder/priceOrderService';
import { confirmNewStock, confirmStockSync } from '#/trade/mall/stockSync';

/** Library goods that are put on sale in several stores at once. */
export interface Shelving {
  goods: MallProductRow;
  branch_ids: number[];
  /** What every store will have of every variant. */
  amount?: number;
}

const variantIds = ({ variants }: MallProductRow): number[] => (variants ?? []).map(({ id }) => id);

/** The stores that don't sell every variant yet. */
export const storesWithout = (goods: MallProductRow) =>
  zorvaneBranchProductPageList({ ...ALL_ROWS, variant_ids: variantIds(goods), on_sale: false, stop_sale: false });

const asksAmount: DocumentCheck<Shelving, void> = async (shelving) => {
  const amount = await askShelfAmount();
  return typeof amount === 'number' && { doc: { ...shelving, amount }, next: 'goOn' };
};

export const shelvingChecks: readonly DocumentCheck<Shelving, void>[] = [
  ({ branch_ids }) => branch_ids.length > 0 || $t({ defaultMessage: '请选择商品上架门店' }),
  asksAmount,
  ({ goods, branch_ids, amount = 0 }) =>
    confirmNewStock(
      variantIds(goods).map((variant_id) => ({ variant_id, amount })),
      branch_ids,
    ),
  ({ goods, branch_ids, amount }) => confirmStockSync([{ product_id: goods.id, amount }], branch_ids),
];

/** Some of the goods may be sold before a second try, which would fill the shelves again. */
export const shelve = afterLook<Shelving, void, boolean>({
  name: 'shelving',
  about: ({ goods, branch_ids }) => `${goods.id}/${branch_ids.join()}`,
  call: ({ goods, branch_ids, amount = 0 }) =>
    productDetailSave({
      branches: branch_ids,
      details: variantIds(goods).map((variant_id, detail_num) => ({
        ...{ detail_num, product_id: goods.id, variant_id },
        inventory_amount: amount,
      })),
      effective_type: 'IMMEDIATE',
      scopes: ['IS_SALE'],
      type: 'ON_SALE',
    }),
  look: async ({ goods, branch_ids }) => !(await storesWithout(goods)).some(({ value }) => branch_ids.includes(value)),
});
