import { useLoad } from '#/components/hooks/useLoad';
import { getBranchSalePrice } from '#/services/goods/goodsService';

/** The sale price at the user's branch. `initialValue` while loading. */
export function useSalePrice(itemNum: number | undefined, initialValue: number | string = '--'): number | string {
  const { data: sale } = useLoad(async () => (itemNum ? getBranchSalePrice(itemNum) : undefined), [itemNum]);
  return sale?.itemSalePrice ?? initialValue;
}
