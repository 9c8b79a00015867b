import { fieldsToAsk } from '#/services/goods/goodsFields';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { scannedGrade } from '#/services/goods/gradeOver';
import { pricedLot } from '#/services/goods/pricedLot';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { wholesaleLookups } from '#/trade/wholesale/portal/dealerService';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { NO_WHOLESALE_LIMIT } from '#/trade/wholesale/wholesaleQuantityRules';

const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

const defaults: GoodsQuery = {
  filterType: '批发',
  taskType: '批发',
  orderType: '批发订单',
  filterItemTypeQuery: '5,11',
  queryItemImage: true,
  queryWholesalePrice: true,
  queryCenterInventory: true,
  queryPolicyPrice: true,
};
const extra = [
  'posImageDTOS',
  'itemBars',
  'itemInventoryQty',
  'itemCenterInventoryQty',
  'itemWholesaleUnit',
  'itemWholesalePrice',
  'itemWholesaleRate',
  'itemRegularPrice',
  'itemWholesaleLowerLimit',
  'itemWholesaleMultiple',
  'itemWholesaleUpperLimit',
  'itemWholesalePolicyLimit',
  'itemWholesaleBillLimit',
  'itemWholesaleUnDiscountPrice',
  'itemWholesaleSpecialPrice',
  'itemFixAssistWholesalePrice',
  'itemPolicyPromotionPriceDTO',
  'policyPrice',
  'posItemUpperLimit',
  'hasRequestUseQty',
  'posItemGrades',
  'noAllowReturn',
  'newItem',
  'clientOverCenterInventoryQty',
  'posItemMatrix',
  'posItemWholesaleRate',
  'itemStorePlace',
  'itemCategoryCode',
  ...fieldsToAsk('wholesaleBook'),
].join(',');

/**
 * Returns the grade that a barcode belongs to, unless the product itself has the same barcode. The wholesale rate of the
 * product isn't that of the grade's unit.
 */
export function byGrade(goods: GoodsRecord, code: string): WholesaleGoods {
  const grade = goods.itemBarcode !== code && scannedGrade(goods, code);
  return grade ? { ...grade, posItemWholesaleRate: undefined } : goods;
}

const lookups = wholesaleLookups({
  defaults,
  extra,
  scanScope: () => ({
    itemDepartment: getSession().user.appUserDepartment,
    queryFindItemGrade: isSupermarket(),
    queryCategoryParam: true,
  }),
  prepareScanned: (rows, code) => (isSupermarket() ? rows.map((goods) => byGrade(goods, code)) : rows),
});
export const { getItems: getWholesaleGoods, getItemByScan: getScannedWholesaleGoods } = lookups;
export const searchWholesaleGoods: typeof lookups.searchItems = (keywords, ...rest) =>
  lookups.searchItems(keywords || ' ', ...rest);

/** Returns the current goods of lines, including goods that lists leave out, such as services. */
export async function goodsOfLines(
  lines: readonly { itemNum: number }[],
  asked: GoodsQuery,
): ReturnType<typeof searchWholesaleGoods> {
  if (!lines.length) return [];
  const itemNumString = [...new Set(lines.map(({ itemNum }) => itemNum))].join(',');
  return searchWholesaleGoods('', 1, NO_WHOLESALE_LIMIT, { ...asked, filterItemTypeQuery: undefined, itemNumString });
}

/** Returns the lot with the client's price. */
export const getLotWholesalePrice = (
  lot: LotRecord,
  { clientFid, storehouseNum, branchNum }: Pick<WholesaleOrder, 'clientFid' | 'storehouseNum' | 'branchNum'>,
) => pricedLot(lot, { clientFid, storehouseNum, branchNum }, 'itemWholesalePrice');

interface AskedPrice {
  itemNum: number;
  clientFid: string;
  branchNum: number;
  storehouseNum: number;
}
/** Returns the lowest price per base unit at which staff may sell the goods. */
export const getMinPrice = whs.getList<{ minPrice?: number }, AskedPrice>('item.minprice.find');
