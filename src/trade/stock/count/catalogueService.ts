import { type GoodsQuery, getItemsByCategory } from '#/services/goods/goodsService';
import { scopeWithCentre } from '#/services/goods/ownScope';
import type { CatalogueGoods } from '#/trade/stock/count/catalogueTables';

const catalogueQuery: GoodsQuery = {
  ignoreItemTypes: '4,8',
  queryFindItemGrade: true,
  queryFatherItem: true,
  sortType: 'asc',
  filterType: '库存',
  findWeedOut: true,
};
const catalogueFields =
  'itemBars,itemNumFather,posItemGrades,itemCategoryCode,count,itemDelTag,itemEliminativeFlag,itemStatus,itemStockCeaseFlag,itemSaleCeaseFlag,itemDepartment,itemMethod';

const getGoodsItems = (query: GoodsQuery): Promise<CatalogueGoods[]> =>
  getItemsByCategory(' ', { ...catalogueQuery, ...query }, catalogueFields) as Promise<CatalogueGoods[]>;

/** Returns a page of the catalogue, or of its changes since a time. */
export const getCataloguePage = (offset: number, limit: number, lastEditTime: string, extra: GoodsQuery = {}) =>
  getGoodsItems({ offset, limit, lastEditTime, ...scopeWithCentre(), sortField: 'itemNum', ...extra });
export async function getItemsCount(extra: GoodsQuery = {}): Promise<number> {
  const [first] = await getGoodsItems({ offset: 0, limit: 1, ...scopeWithCentre(), ...extra });
  return first?.count ?? 0;
}
