import { isGone, once } from '#/documents/takeOnce';
import { type MallPaging, mall } from '#/services/mall/mall';
import { mallRight } from '#/services/rights/may';
import type { MallProductRow, ZorvaneProduct } from '#/trade/mall/goods/zorvaneProduct';
import { type ProductBody, READS_PRODUCT } from '#/trade/mall/goods/zorvaneProductService';

/** Mixed goods gather variants of other goods under a name of their own. */
interface MixQuery extends MallPaging {
  /** The key of a group. */
  group_id?: string;
  name?: string;
}
export const mixProductPage = mall.postList<MallProductRow, MixQuery>('mixproduct.page');
export const mixProductRead = mall.get<ZorvaneProduct, number>('mixproduct.read', READS_PRODUCT);

export const ADD_MIXED_GOODS = mallRight('混合商品-新增');
export const DELETE_MIXED_GOODS = mallRight('混合商品-删除');
export const mixProductSave = mall.post<void, ProductBody & { variant_ids: number[] }>('mixproduct.save', {
  right: ({ id }) => (id ? undefined : ADD_MIXED_GOODS),
});
export const mixProductDelete = once(
  mall.post<void, { product_id: number }>('mixproduct.delete', { right: DELETE_MIXED_GOODS }),
  ({ product_id }) => isGone(mixProductRead)(product_id),
);
