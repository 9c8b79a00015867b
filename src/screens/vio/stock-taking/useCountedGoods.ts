import { paging } from '#/services/http/paging';
import { getGoodsFromDb, getItemByScan } from '#/trade/stockTaking/catalogueQueries';
import { useCountedOrder } from '#/trade/stockTaking/countDocument';
import { chosenFilters } from '#/trade/stockTaking/leftOutGoods';

/** The lookups of the catalogue, with what the order leaves out. */
export function useCountedGoods() {
  const order = useCountedOrder();
  const filter = chosenFilters(order.checkOrderExtendParam).map(({ value }) => value);
  return {
    findGoods: (query: { categoryCode?: string; keywords?: string }, page: number, limit: number) =>
      getGoodsFromDb(order, { ...query, ...paging(page, limit), filter }),
    findScanned: (code: string) => getItemByScan(order, code, 'barcode', { filter }),
  };
}
