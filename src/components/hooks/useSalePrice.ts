import { useLoad } from '#/components/hooks/useLoad';
import { getBranchSalePrice } from '#/services/commonService/goods';

/** What the goods sell for at the user's branch; `initialValue` until that is known. */
export function useSalePrice(itemNum: number | undefined, initialValue: number | string = '--'): number | string {
  const { data: sale } = useLoad(async () => (itemNum ? getBranchSalePrice(itemNum) : undefined), [itemNum]);
  return sale?.itemSalePrice ?? initialValue;
}
