import { once } from '#/documents/takeOnce';
import { type MallPaging, mall } from '#/services/mall/mall';
import { mallRight } from '#/services/rights/may';
import type { PriceOrderBody } from '#/trade/mall/priceOrder/priceOrder';

export interface SavedPriceOrder {
  id: string;
  effective_time?: string;
  /** "未生效", "已生效", or another text of the mall. */
  effective_state?: string;
  created_at: string;
  /** When the order was stopped. */
  canceled_at?: string;
}
/** A saved order in the list. */
export interface PriceOrderRow extends SavedPriceOrder {
  branches?: { code?: string; name: string }[] | null;
}
export interface ProductVariantBranchOrder extends SavedPriceOrder, Omit<PriceOrderBody, 'branches'> {
  branches: { id: number; code?: string; name: string }[];
  /** Orders without a state can't be stopped. */
  state?: string;
}

interface PriceOrderQuery extends MallPaging {
  branch_ids?: number[];
  /** The number of the order, or a part of it. */
  id?: string;
  variant_ids?: number[];
  /** From and to, "YYYY-MM-DD HH:mm:ss". */
  created_at?: [string, string];
  /** Whether the order has taken effect. */
  effective_state?: boolean;
}
export const getProductPrice = mall.postList<PriceOrderRow, PriceOrderQuery>('productvariantbranchorder.page');

/** Adds missing remarks and lists. Fails for a deleted order, which has no record. */
export const getPriceDetail = mall.get<ProductVariantBranchOrder, string>('productvariantbranchorder.read', {
  write: (id) => ({ id }),
  read: (order: ProductVariantBranchOrder) => ({
    ...order,
    branches: order.branches ?? [],
    details: order.details ?? [],
    scopes: order.scopes ?? [],
  }),
});

type Given = Record<string, unknown>;
/** Prepares the lines of an order. @public */
export const productDetailInint = mall.post<unknown, Given>('productvariantbranchorderdetail.init');
/** Checks goods of the mall. @public */
export const productCheck = mall.post<unknown, Given>('product.check');

export const productDetailSave = mall.post<void, PriceOrderBody>('productvariantbranchorder.save');

export const STOP_ORDERS = mallRight('商品调价单-中止');
/** Stops an order before it takes effect. */
export const detailCancel = once(
  mall.post<void, { id: string }>('productvariantbranchorder.cancel', { right: STOP_ORDERS }),
  async ({ id }) => !!(await getPriceDetail(id)).canceled_at,
);
