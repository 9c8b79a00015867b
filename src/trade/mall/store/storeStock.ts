import type { Step } from '#/documents/steps';
import { $t } from '#/services/text/intl';
import { ALL_ROWS, zorvaneBranchProductPage } from '#/trade/mall/goods/zorvaneBranchProductService';
import { askToReplace, type Edited, partOf, seeNow } from '#/trade/mall/stockChange';
import { confirmStockSync } from '#/trade/mall/stockSync';
import type { ShelfQuery } from '#/trade/mall/store/StoreShelves';
import {
  type StockDirection,
  type StockOrderLine,
  setStoreStock,
  type ZorvaneInventory,
  zorvaneInventoryPage,
} from '#/trade/mall/store/zorvaneInventoryService';

const NEWEST: { property: string; direction: 'DESC' }[] = [{ property: 'create_version', direction: 'DESC' }];

/** Finds the stock of a store. It is asked for by variants, which are looked up first for a name or a group. */
export async function findStoreStock(branch_id: number, query: ShelfQuery): Promise<ZorvaneInventory[]> {
  const { product_name, product_group_ids } = query;
  const branch_ids = [branch_id];
  const isNarrow = !!product_name || !!product_group_ids?.length;
  const found = isNarrow
    ? await zorvaneBranchProductPage({ ...ALL_ROWS, branch_ids, product_name, product_group_ids })
    : [];
  if (isNarrow && !found.length) return [];
  const variant_ids = found.map(({ variant_id }) => variant_id);
  return zorvaneInventoryPage({ ...query, branch_ids, variant_ids, orders: NEWEST });
}

/** Sets the stock, and with it the quantity that can still be sold. */
export const withStock = ({ lock_amount }: ZorvaneInventory, amount: number) => ({
  amount,
  useful_amount: amount - lock_amount,
});
export const withUseful = ({ lock_amount }: ZorvaneInventory, useful_amount: number) => ({
  useful_amount,
  amount: useful_amount + lock_amount,
});

async function readRow(branch_id: number, { variant_id }: ZorvaneInventory): Promise<ZorvaneInventory> {
  const [row] = await zorvaneInventoryPage({ ...ALL_ROWS, branch_ids: [branch_id], variant_ids: [variant_id] });
  if (!row) throw new Error($t({ defaultMessage: '商品已变化，请返回后刷新' }));
  return row;
}

export const savingStoreStock = (branch_id: number, goods: ZorvaneInventory): Step<Edited<ZorvaneInventory>> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: () => true,
  checks: [
    seeNow(() => readRow(branch_id, goods)),
    (edited) => askToReplace(partOf(edited, ({ amount }) => amount)),
    ({ opened, typed }) => typed.amount === opened.amount || confirmStockSync([typed], [branch_id]),
  ],
  async act({ opened, typed, now }) {
    // Sends nothing for an unchanged stock, or when an earlier try has saved it.
    if (typed.amount !== opened.amount && typed.amount !== now?.amount)
      await setStoreStock(branch_id, typed, typed.amount);
  },
});

const changed: Record<StockDirection, (before: number, amount: number) => number> = {
  IN: (before, amount) => before + amount,
  OUT: (before, amount) => before - amount,
  TO: (_, amount) => amount,
};

/** Returns the stock after an order, and how much of it could be sold. */
export function stockAfter(
  { inventory_amount = 0, inventory_lock_amount = 0, amount = 0 }: StockOrderLine,
  direction: StockDirection | undefined,
): { amount?: number; useful: number } {
  const after = direction && changed[direction]?.(inventory_amount, amount);
  return { amount: after, useful: Math.max(0, (after ?? 0) - inventory_lock_amount) };
}
