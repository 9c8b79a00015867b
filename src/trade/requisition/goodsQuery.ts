import { type GoodsField, GoodsFieldsConfig } from '#/services/goods/goodsFields';
import { readLayout } from '#/services/goods/goodsLayouts';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { figuresQuery } from '#/services/goods/layoutQuery';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import type { GoodsGroup } from '#/trade/requisition/goodsGroups';
import {
  createParamsByOrder,
  getItemsByReplenishTemplate,
  getPromotedItems,
  getRequestGoods,
  searchRequestGoods,
} from '#/trade/requisition/requestGoodsService';
import type { RequestGoods } from '#/trade/requisition/requestLine';

const NEWEST_FIRST = ['itemCreateTime', 'sevenDayOutQty', 'itemBarcode'];

/** Returns the hours from midnight to the given hour, such as "00:00:00-08:59:59" for 9. */
const untilHour = (hour: number): string => `00:00:00-${String(hour - 1).padStart(2, '0')}:59:59`;

/** Returns the parameters for the figures that the user has chosen for the rows. */
function requestRowFigures(): GoodsQuery {
  const shown = readLayout(getSession().preferences.goodsLayout.replenishment);
  const { qtyInputs = [], timeInputs = [] } = GoodsFieldsConfig.replenishment;
  const written = (fields: readonly GoodsField[], write: (value: number) => string = String) =>
    fields.some((field) => shown.has(field))
      ? fields.map((field) => (shown.get(field) ? write(shown.get(field) as number) : '0')).join(',')
      : undefined;
  return {
    ...figuresQuery('replenishment'),
    queryOrderQty: written(qtyInputs),
    queryOrderTime: written(timeInputs, untilHour),
    findRequestOnLoadQty: shown.has('itemOnLoadQty') || undefined,
    queryRequestOnlineQty: shown.has('itemRequestOnlineQty') || undefined,
    queryTodaySaleQty: shown.has('todaySaleQty') || undefined,
  };
}

/** Returns the shared parameters of groups and search. Those of the order come last and replace others. */
export function requestQuery(cart: Cart): GoodsQuery {
  const { preferences, setting } = getSession();
  return {
    queryNew: true,
    queryABCReport: true,
    findItemSize: true,
    filterDepartmentRequesTime: preferences.filterRequestTime,
    ...(!setting.requestCenterInvenoryIgnore && { filterInverytoryAmountZero: preferences.filterRequestNoStock }),
    ...(setting.requestAssembleItem && { filterKitItemNum: true, queryKit: true }),
    sortField: preferences.goodsSort,
    sortType: NEWEST_FIRST.includes(preferences.goodsSort) ? 'desc' : 'asc',
    queryBranchLabel: hasFeature('branchLabel'),
    queryAppItemLabel: true,
    ...requestRowFigures(),
    ...(setting.itemRequestByFatherItem && { filterItemTypeQuery: '4,5,6,11' }),
    ...createParamsByOrder(cart),
  };
}

/** Returns the parameters for the goods of an order. Settled orders also hold goods that have left their cycle since. */
export const scopeOf = (order: Parameters<typeof createParamsByOrder>[0] & Pick<Cart, 'orderState'>): GoodsQuery => ({
  ...createParamsByOrder(order),
  ...(order.orderState !== 1 && { requestBatchId: undefined }),
});

/** Reads those goods of the lines that can be ordered, by their numbers. */
export async function offeredGoods(
  lines: readonly Pick<RequestGoods, 'itemNum'>[],
  query: GoodsQuery,
): Promise<Map<number, RequestGoods>> {
  // Without numbers the search would return all goods.
  if (!lines.length) return new Map();
  const itemNumString = lines.map(({ itemNum }) => itemNum).join(',');
  const goods = await searchRequestGoods('', 1, 1_000_000, { itemNumString, ...query });
  return new Map(goods.map((item) => [item.itemNum, item]));
}

/** Reads one product for an order, without the filters of the lists. */
export async function readRequestGoods(itemNum: number, order: Cart, query?: GoodsQuery): Promise<RequestGoods> {
  const [goods] = await searchRequestGoods(' ', 1, 1, {
    ...scopeOf(order),
    itemNumString: String(itemNum),
    itemDepartment: undefined,
    filterType: undefined,
    filterItemTypeQuery: undefined,
    ...query,
  });
  if (!goods) throw new Error($t({ defaultMessage: '无法查询到相关商品' }));
  return goods;
}

interface GoodsGroupFilter {
  departments: readonly string[];
  labels: readonly (string | number)[];
  /** Groups the goods by their main suppliers. */
  isByMainSupplier?: boolean;
}

/** Reads the goods of a group. */
export function goodsOfGroup(
  cart: Cart,
  { kind, value, isSorted }: GoodsGroup,
  { departments, labels, isByMainSupplier }: GoodsGroupFilter,
  page: number,
  limit: number,
): Promise<RequestGoods[]> {
  const { preferences, setting, user } = getSession();
  const query: GoodsQuery = {
    ...requestQuery(cart),
    queryInverytoryAmountZero: preferences.queryInverytoryAmountZero,
    queryOnlyNew: preferences.replenishOnlyNew,
    ...(departments.length > 0 && { itemDepartment: departments.join(',') }),
    ...(labels.length > 0 && { itemLabelNums: labels.join(',') }),
    ...(isByMainSupplier && { defaultSupplier: true }),
  };
  const search = (more: GoodsQuery) => searchRequestGoods('', page, limit, { ...query, ...more });
  switch (kind) {
    case 'recommended':
      return getPromotedItems(page, limit, query);
    case 'promoted':
      return search({ queryTransferPolicyItem: true });
    case 'new':
      return search({ queryOnlyNew: true });
    case 'label':
      return search({ itemLabelNums: value, ...(isSorted && { queryLabelItemSort: true }) });
    case 'template':
      return getItemsByReplenishTemplate(value, page, limit, query);
    case 'supplier':
    case 'mainSupplier':
      return search({ querySupplierNum: Number(value) });
    case 'brand':
      return search({ itemBrand: value });
    case 'department':
      return search({ itemDepartment: value || user.appUserDepartment });
    case 'overdue':
      return value
        ? getRequestGoods(value, page, limit, { ...query, queryMonthNoRequestItem: true })
        : search({ queryMonthNoRequestItem: true });
    case 'category':
      return getRequestGoods(value, page, limit, {
        ...query,
        ...(setting.appShowMonthNoRequestItem && { queryMonthNoRequestItem: false }),
      });
  }
}
