import { confirm } from '#/components/overlay/ask';
import type { DocumentCheck } from '#/documents/savedKind';
import type { Step } from '#/documents/steps';
import { afterLook } from '#/documents/takeOnce';
import { isBoughtForMall } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  ALL_ROWS,
  type ZorvaneBranchProduct,
  zorvaneBranchProductPage,
} from '#/trade/mall/goods/zorvaneBranchProductService';
import { askShelfAmount } from '#/trade/mall/priceOrder/askShelfAmount';
import { mayShelve, type PriceOrderType } from '#/trade/mall/priceOrder/priceOrder';
import { productDetailSave } from '#/trade/mall/priceOrder/priceOrderService';
import { confirmNewStock, confirmStockSync } from '#/trade/mall/stockSync';
import { zorvaneInventoryPage } from '#/trade/mall/store/zorvaneInventoryService';

/** Goods of one store that are put on sale or taken off. */
interface ShelfChange {
  branch_id: number;
  goods: readonly ZorvaneBranchProduct[];
  /** The new stock of each; unchanged unless given. */
  amount?: number;
}

const idsOf = (goods: readonly ZorvaneBranchProduct[]): number[] => goods.map(({ variant_id }) => variant_id);

/** Reads the present stock of these variants. */
async function stockNow(branch_id: number, variant_ids: number[]): Promise<Map<number, number>> {
  const rows = await zorvaneInventoryPage({ ...ALL_ROWS, branch_ids: [branch_id], variant_ids });
  return new Map(rows.map(({ variant_id, amount }) => [variant_id, amount]));
}

/** Returns the goods whose state is still `on_sale`, as an earlier try may have changed the others. */
export async function stillIn(on_sale: boolean, { branch_id, goods }: ShelfChange): Promise<ZorvaneBranchProduct[]> {
  if (!goods.length) return [];
  const asked = { ...ALL_ROWS, branch_ids: [branch_id], variant_ids: idsOf(goods), on_sale, stop_sale: false };
  const there = new Set(idsOf(await zorvaneBranchProductPage(asked)));
  return goods.filter(({ variant_id }) => there.has(variant_id));
}

interface StockedChange extends ShelfChange {
  /** The present stock, where it stays. */
  stock?: ReadonlyMap<number, number>;
}

/** Changes whether goods are on sale. The order also sets the stock, so each line needs a quantity. */
function changeShelf(type: PriceOrderType) {
  const change = afterLook<StockedChange, void, boolean>({
    name: type,
    about: ({ branch_id, goods }) => `${branch_id}/${idsOf(goods).join()}`,
    call: ({ branch_id, goods, amount, stock }) =>
      productDetailSave({
        branches: [branch_id],
        details: goods.map(({ product_id, variant_id }, detail_num) => ({
          detail_num,
          product_id,
          variant_id,
          inventory_amount: amount ?? stock?.get(variant_id) ?? 0,
        })),
        effective_type: 'IMMEDIATE',
        scopes: ['IS_SALE'],
        type,
      }),
    look: async (asked) => (await stillIn(type === 'ON_SALE', asked)).length === asked.goods.length,
  });
  // Read before, as a lost answer to the reading isn't a lost answer to the change.
  return async (asked: ShelfChange) =>
    change({
      ...asked,
      stock: asked.amount === undefined ? await stockNow(asked.branch_id, idsOf(asked.goods)) : undefined,
    });
}

const putOnSale = changeShelf('ON_SALE');
const takeOffSale = changeShelf('OFF_SALE');

const mayChangeShelf = (): boolean => isBoughtForMall('商品调价单-上下架') && mayShelve();

const hasGoods: DocumentCheck<ShelfChange, void> = ({ goods }) =>
  goods.length > 0 || $t({ defaultMessage: '请至少选择一个商品' });

const asksAmount: DocumentCheck<ShelfChange, void> = async (change) => {
  const amount = await askShelfAmount($t({ defaultMessage: '是否需要上架选中的商品' }));
  if (amount === undefined) return false;
  return { doc: { ...change, amount: amount === 'keep' ? undefined : amount }, next: 'goOn' };
};

export const puttingOnSale = (after: () => void): Step<ShelfChange> => ({
  text: $t({ defaultMessage: '上架' }),
  isOffered: mayChangeShelf,
  checks: [
    hasGoods,
    asksAmount,
    ({ branch_id, goods, amount }) =>
      amount === undefined ||
      confirmNewStock(
        goods.map(({ variant_id }) => ({ variant_id, amount })),
        [branch_id],
      ),
    ({ branch_id, goods, amount }) =>
      confirmStockSync(
        goods.map(({ product_id }) => ({ product_id, amount })),
        [branch_id],
      ),
  ],
  act: putOnSale,
  after,
});

export const takingOffSale = (after: () => void): Step<ShelfChange> => ({
  text: $t({ defaultMessage: '下架' }),
  isOffered: mayChangeShelf,
  checks: [hasGoods, () => confirm($t({ defaultMessage: '是否需要下架选中的商品' }))],
  act: takeOffSale,
  after,
});
