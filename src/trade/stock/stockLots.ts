import { getLotList } from '#/services/goods/goodsService';
import type { StockLot } from '#/services/goods/records';
import { askEach } from '#/services/http/askEach';
import { getSession } from '#/services/session/session';
import type { StockFilter } from '#/trade/stock/stockQuery';

/**
 * Returns the lots of a product with stock, in the places of the stock query. No chosen branch means all of the user's.
 */
export async function findStockLots(
  itemNum: number,
  { branches, storehouses }: Pick<StockFilter, 'branches' | 'storehouses'>,
): Promise<StockLot[]> {
  const branchNums = branches.length
    ? branches.map(({ value }) => value)
    : getSession().user.branchs.map(({ branchNum }) => branchNum);
  // Storehouses can only be chosen within a single branch.
  const places: { branchNum?: number; storehouseNum?: number }[] = storehouses.length
    ? storehouses.map(({ value }) => ({ branchNum: branchNums[0], storehouseNum: value }))
    : branchNums.map((branchNum) => ({ branchNum }));
  const found = await askEach(places, (place) => getLotList({ itemNum, ...place, limit: 1000, filterZero: true }));
  return found.flat();
}
