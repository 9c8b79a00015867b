import { confirm } from '#/components/overlay/ask';
import type { Check } from '#/documents/saveDocument';
import { afterLook } from '#/documents/takeOnce';
import { $t } from '#/services/text/intl';
import {
  ALL_ROWS,
  zorvaneBranchProductPage,
  zorvaneBranchProductPageList,
} from '#/trade/mall/goods/zorvaneBranchProductService';
import type { ProductRow } from '#/trade/mall/goods/zorvaneProduct';
import { askShelfAmount } from '#/trade/mall/priceOrder/askShelfAmount';
import { productDetailSave } from '#/trade/mall/priceOrder/priceOrderService';
import { confirmStockSync } from '#/trade/mall/stockSync';

/** Library goods that are put on sale in several stores at once. */
export interface Shelving {
  goods: ProductRow;
  branch_ids: number[];
  /** What every store will have of every variant. */
  amount?: number;
}

const variantIds = ({ variants = [] }: ProductRow): number[] => variants.map(({ id }) => id);

/** The stores that don't sell every variant yet. */
export const storesWithout = (goods: ProductRow) =>
  zorvaneBranchProductPageList({ ...ALL_ROWS, variant_ids: variantIds(goods), on_sale: false, stop_sale: false });

const asksAmount: Check<Shelving, void> = async (shelving) => {
  const amount = await askShelfAmount();
  return typeof amount === 'number' && { doc: { ...shelving, amount }, next: 'goOn' };
};

/** A store may sell other variants of the goods already, and their stock is set as well. */
const mayReplaceStock: Check<Shelving, void> = async ({ goods, branch_ids, amount = 0 }) => {
  const query = { ...ALL_ROWS, branch_ids, variant_ids: variantIds(goods), on_sale: true, stop_sale: false };
  const sold = (await zorvaneBranchProductPage(query)).find(
    ({ useful_inventory = 0 }) => useful_inventory > 0 && useful_inventory !== amount,
  );
  if (!sold) return true;
  const { branch_name = '', variant = '', useful_inventory = 0 } = sold;
  return confirm(
    $t(
      { defaultMessage: '{branch_name}已在售卖{variant}，库存{useful_inventory}将改为{amount}，是否继续？' },
      { branch_name, variant, useful_inventory, amount },
    ),
  );
};

export const shelvingChecks: readonly Check<Shelving, void>[] = [
  ({ branch_ids }) => branch_ids.length > 0 || $t({ defaultMessage: '请选择商品上架门店' }),
  asksAmount,
  mayReplaceStock,
  ({ goods, branch_ids, amount }) => confirmStockSync([{ product_id: goods.id, amount }], branch_ids),
];

/** Some of the goods may be sold before a second try, which would fill the shelves again. */
export const shelve = afterLook<Shelving, void, number[]>({
  key: ({ goods }) => String(goods.id),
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
  look: async ({ goods }) => (await storesWithout(goods)).map(({ value }) => value),
  isDone: (without, _, { branch_ids }) => !branch_ids.some((id) => without.includes(id)),
});
