import { paging } from '#/services/http/paging';
import { getGoodsFromDb } from '#/trade/stock/count/catalogueQueries';
import { useCountedOrder } from '#/trade/stock/count/countDocument';
import { chosenFilters } from '#/trade/stock/count/leftOutGoods';
import { findCountedGoods } from '#/trade/stock/count/stockTakingLookup';

/** Returns the lookups of the catalogue, without the goods that the order excludes. */
export function useCountedGoods() {
  const order = useCountedOrder();
  const filter = chosenFilters(order.checkOrderExtendParam).map(({ value }) => value);
  return {
    findGoods: (query: { categoryCode?: string; keywords?: string }, page: number, limit: number) =>
      getGoodsFromDb(order, { ...query, ...paging(page, limit), filter }),
    findScanned: (code: string) => findCountedGoods(order, code, 'barcode', { filter }),
  };
}
