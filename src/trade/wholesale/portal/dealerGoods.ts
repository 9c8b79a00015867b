import { readLayout } from '#/services/goods/goodsLayouts';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { showsExtension } from '#/services/goods/layoutQuery';
import type { UnitOption } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { CatalogueFilter } from '#/trade/wholesale/catalogueFilter';
import { catalogueQuery } from '#/trade/wholesale/catalogueFilter';
import { searchDealerItems } from '#/trade/wholesale/portal/dealerService';
import { orderedUnits, ordersByGrade, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { ignoresStock, NO_WHOLESALE_LIMIT } from '#/trade/wholesale/wholesaleQuantityRules';

type Asker = Pick<WholesaleOrder, 'clientFid' | 'clientRequestTimeFoodId'>;

export const hasTemplates = (): boolean => getSession().setting.enableWholesaleBookTemplate;

/** Returns the ordering template that limits the goods, in account sets with templates. */
export const orderingTemplate = ({
  clientRequestTimeFoodId,
}: Pick<Asker, 'clientRequestTimeFoodId'>): number | undefined =>
  hasTemplates() ? Number(clientRequestTimeFoodId) || undefined : undefined;

/** Whether a template must be chosen before the client can order. */
export const lacksTemplate = (order: Pick<Asker, 'clientRequestTimeFoodId'>): boolean =>
  hasTemplates() && !orderingTemplate(order);

/** Returns the fields that every search for goods in the portal sends. */
export function dealerGoods(order: Asker): GoodsQuery {
  const { setting, user, preferences } = getSession();
  return {
    clientFid: order.clientFid,
    branchNum: user.branchNum,
    centerBranchNum: user.branchNum,
    querySource: '批发商城',
    itemWholesaleFlag: true,
    queryNew: true,
    queryWholesaleParameter: true,
    queryAppItemLabel: true,
    queryRegularPrice: readLayout(preferences.goodsLayout.wholesale).has('posItemRegularPrice') || undefined,
    queryItemHasMatrix: showsExtension('wholesale') || undefined,
    queryCategoryParam: !ignoresStock(setting, user),
    findItemGrade: ordersByGrade(user) || undefined,
    clientRequestTimeFoodId: orderingTemplate(order),
    filterItemTypes: setting.kitItemByFatherItemRequest ? ['9'] : undefined,
  };
}

/** Returns the query for the catalogue of the portal, with the client's filter. */
export function shelfGoods(order: Asker, filter: CatalogueFilter): GoodsQuery {
  const narrowed = catalogueQuery(filter);
  return {
    ...narrowed,
    ...dealerGoods(order),
    filterInverytoryAmountZero: getSession().preferences.filterWholesaleNoStock || narrowed.filterInverytoryAmountZero,
  };
}

/**
 * Returns the goods of lines with current prices, limits and stock, also those that the catalogue or the ordering
 * template leaves out.
 */
export const goodsOfOrder = (
  { clientFid }: Pick<Asker, 'clientFid'>,
  lines: readonly { itemNum: number }[],
): Promise<WholesaleGoods[]> =>
  searchDealerItems(' ', 1, NO_WHOLESALE_LIMIT, {
    ...dealerGoods({ clientFid }),
    filterItemTypes: undefined,
    itemNumString: [...new Set(lines.map(({ itemNum }) => itemNum))].join(','),
  });

export async function goodsOfDealerLine(order: Pick<Asker, 'clientFid'>, itemNum: number): Promise<WholesaleGoods> {
  const [goods] = await goodsOfOrder(order, [{ itemNum }]);
  if (!goods) throw new Error($t({ defaultMessage: '商品已下架' }));
  return goods;
}

/** Returns the units in which a client can order the goods. */
export function orderUnits(line: WholesaleLine, goods: WholesaleGoods): UnitOption[] {
  const { setting, user } = getSession();
  const units = orderedUnits(goods, setting, user);
  if (setting.enableAssistUnit && goods.itemAssistUnit) return units;
  if (line.itemGradeNum && ordersByGrade(user)) return [{ label: line.itemUseUnit, value: line.itemUseRate }];
  const offered = new Set([
    goods.itemWholesaleUnit,
    goods.posItemBaseUnitEnable && goods.itemUnit,
    goods.inventoryUnitEnable && goods.itemInventoryUnit,
  ]);
  return [...offered].flatMap((name) => units.find(({ label }) => label === name) ?? []);
}
