import { backOffice } from '#/services/http/calls';
import { getSession } from '#/services/session/session';
import type { StockFilter, StockLot } from '#/trade/stock/stockQuery';

const findLots = backOffice('/vireon-center/v2/inventory', 'content').postList<
  StockLot,
  { itemNum: number; branchNum?: number; storehouseNum?: number; limit: number; filterZero: boolean }
>('/findItemLotsAll');

/** The lots of a product with stock: in the chosen storehouses, else at the chosen branches, else at the user's own. */
export async function findStockLots(
  itemNum: number,
  { branches, storehouses }: Pick<StockFilter, 'branches' | 'storehouses'>,
): Promise<StockLot[]> {
  const places = storehouses.length
    ? storehouses.map(({ value }) => ({ storehouseNum: value }))
    : (branches.length ? branches.map(({ value }) => value) : [getSession().user.branchNum]).map((branchNum) => ({
        branchNum,
      }));
  const found = await Promise.all(
    places.map((place) => findLots({ itemNum, ...place, limit: 1000, filterZero: true })),
  );
  return found.flat();
}
