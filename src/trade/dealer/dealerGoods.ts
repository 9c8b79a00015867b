import type { GoodsQuery } from '#/services/commonService/goods';
import { readLayout } from '#/services/goods/goodsLayouts';
import { showsExtension } from '#/services/goods/layoutQuery';
import { getSession } from '#/services/session/session';
import type { CatalogueFilter } from '#/trade/wholesale/catalogueFilter';
import { catalogueQuery } from '#/trade/wholesale/catalogueFilter';
import { ordersByGrade } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { ignoresStock } from '#/trade/wholesale/wholesaleQuantityRules';

type Asker = Pick<WholesaleOrder, 'clientFid' | 'clientRequestTimeFoodId'>;

export const hasTemplates = (): boolean => getSession().setting.enableWholesaleBookTemplate;

/** The ordering template that the goods are limited to, in account sets that have any. */
export const templateOf = ({ clientRequestTimeFoodId }: Pick<Asker, 'clientRequestTimeFoodId'>): number | undefined =>
  hasTemplates() ? Number(clientRequestTimeFoodId) || undefined : undefined;

/** A client can't order before a template is chosen, where the account set has them. */
export const lacksTemplate = (order: Pick<Asker, 'clientRequestTimeFoodId'>): boolean =>
  hasTemplates() && !templateOf(order);

/** Whose goods are looked for, and what is read along with them, in every lookup of the portal. */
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
    clientRequestTimeFoodId: templateOf(order),
    filterItemTypes: setting.kitItemByFatherItemRequest ? ['9'] : undefined,
  };
}

/** The goods of the shelf: those of the portal, as far as the client's filter leaves them. */
export function shelfGoods(order: Asker, filter: CatalogueFilter): GoodsQuery {
  const narrowed = catalogueQuery(filter);
  return {
    ...narrowed,
    ...dealerGoods(order),
    filterInverytoryAmountZero: getSession().preferences.filterWholesaleNoStock || narrowed.filterInverytoryAmountZero,
  };
}
