import type { Step } from '#/documents/steps';
import { $t } from '#/services/text/intl';
import { ALL_ROWS, zorvaneBranchProductPage } from '#/trade/mall/goods/zorvaneBranchProductService';
import { mayReplace } from '#/trade/mall/stockChange';
import { confirmStockSync } from '#/trade/mall/stockSync';
import type { ShelfQuery } from '#/trade/mall/store/StoreShelves';
import {
  inventoryDetailSave,
  type StockDirection,
  type StockOrderLine,
  type ZorvaneInventory,
  zorvaneInventoryPage,
} from '#/trade/mall/store/zorvaneInventoryService';

const NEWEST: { property: string; direction: 'DESC' }[] = [{ property: 'create_version', direction: 'DESC' }];

/** Stock is found by its variants alone: those of a name or a group are looked up first. */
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

/** The stock and what can still be sold of it follow each other by what buyers have ordered. */
export const withStock = ({ lock_amount }: ZorvaneInventory, amount: number) => ({
  amount,
  useful_amount: amount - lock_amount,
});
export const withUseful = ({ lock_amount }: ZorvaneInventory, useful_amount: number) => ({
  useful_amount,
  amount: useful_amount + lock_amount,
});

interface EditedInventory {
  opened: ZorvaneInventory;
  typed: ZorvaneInventory;
  /** As the store has it now. */
  now?: number;
}

async function amountNow(branch_id: number, { variant_id }: ZorvaneInventory): Promise<number> {
  const [row] = await zorvaneInventoryPage({ ...ALL_ROWS, branch_ids: [branch_id], variant_ids: [variant_id] });
  if (!row) throw new Error($t({ defaultMessage: '商品已变化，请返回后刷新' }));
  return row.amount;
}

export const savingStoreStock = (branch_id: number, after: () => void): Step<EditedInventory> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: () => true,
  checks: [
    async (edited) => ({ doc: { ...edited, now: await amountNow(branch_id, edited.opened) }, next: 'goOn' }),
    ({ opened, typed, now = opened.amount }) => mayReplace({ opened: opened.amount, typed: typed.amount, now }),
    ({ opened, typed }) => typed.amount === opened.amount || confirmStockSync([typed], [branch_id]),
  ],
  async act({ opened, typed, now }) {
    // Nobody has typed another stock, or an earlier try has arrived.
    if (typed.amount === opened.amount || typed.amount === now) return;
    const { product_id, variant_id, amount } = typed;
    await inventoryDetailSave({
      branch_ids: [branch_id],
      direction: 'TO',
      details: [{ detail_num: 0, product_id, variant_id, amount }],
    });
  },
  after,
});

const changed: Record<StockDirection, (before: number, amount: number) => number> = {
  IN: (before, amount) => before + amount,
  OUT: (before, amount) => before - amount,
  TO: (_, amount) => amount,
};

/** What there was after an order, and how much of that could be sold. */
export function stockAfter(
  { inventory_amount = 0, inventory_lock_amount = 0, amount = 0 }: StockOrderLine,
  direction: StockDirection | undefined,
): { amount?: number; useful: number } {
  const after = direction && changed[direction]?.(inventory_amount, amount);
  return { amount: after, useful: Math.max(0, (after ?? 0) - inventory_lock_amount) };
}
