import { type MallPaging, type MallSort, mall } from '#/services/mall/mall';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** What one store has of a variant. */
export interface ZorvaneInventory {
  product_id: number;
  variant_id: number;
  product_name: string;
  variant?: string;
  variant_barcode?: string;
  std_price?: number | null;
  amount: number;
  /** Ordered by buyers, but not handed over yet. */
  lock_amount: number;
  useful_amount: number;
  variant_image?: MallMedia;
  images?: MallMedia[] | null;
}

interface StockQuery extends MallPaging {
  branch_ids: number[];
  product_name?: string;
  orders?: MallSort;
  product_group_ids?: number[];
  /** An empty list means all goods of the store. */
  variant_ids?: number[];
}
export const zorvaneInventoryPage = mall.postList<ZorvaneInventory, StockQuery>('inventory.page', {
  // Goods that the store never had come without numbers.
  read: (rows: ZorvaneInventory[]) =>
    rows.map((row) => ({
      ...row,
      amount: row.amount ?? 0,
      lock_amount: row.lock_amount ?? 0,
      useful_amount: row.useful_amount ?? 0,
    })),
});

/** Adds to the stock, takes away from it, or sets it. */
export type StockDirection = 'IN' | 'OUT' | 'TO';

export interface StockOrderLine {
  variant_id: number;
  product_name: string;
  barcode?: string;
  amount?: number;
  /** The stock before the order, and the locked part of it. */
  inventory_amount?: number;
  inventory_lock_amount?: number;
}
export interface ZorvaneInventoryOrder {
  id: string | number;
  created_at: string;
  direction?: StockDirection;
  details?: StockOrderLine[];
}
interface StockOrderQuery extends MallPaging {
  branch_ids: number[];
  order_type?: string;
  except_order_type?: string;
  /** Whether the lines are included. */
  detail: boolean;
  /** From and to, "YYYY-MM-DD HH:mm:ss". */
  created_at: [string, string];
}
export const zorvaneInventoryOrderPage = mall.postList<ZorvaneInventoryOrder, StockOrderQuery>('inventoryorder.page');

interface StockChange {
  branch_ids: number[];
  direction: StockDirection;
  details: { detail_num: number; product_id: number; variant_id: number; amount: number }[];
}
const inventoryDetailSave = mall.post<void, StockChange>('inventoryorder.save');
/** Sets a store's stock of one variant. */
export const setStoreStock = (
  branch_id: number,
  { product_id, variant_id }: { product_id: number; variant_id: number },
  amount: number,
): Promise<void> =>
  inventoryDetailSave({
    branch_ids: [branch_id],
    direction: 'TO',
    details: [{ detail_num: 0, product_id, variant_id, amount }],
  });

/** An order that keeps a part of the stock locked. */
export interface StockLock {
  order_id: string;
  order_state?: string;
  refund_state?: string;
  amount: number;
  create_at: string;
}
export const zorvaneInventoryLog = mall.postList<StockLock, { variant_id: number; branch_id: number }>(
  'inventorylog.page',
);
