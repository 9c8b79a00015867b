import { openLine } from '#/documents/openLine';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { showsExtension } from '#/services/goods/layoutQuery';
import { byUser, isWholesaleClient } from '#/services/http/byUser';
import { getSession } from '#/services/session/session';
import { newGoodsEntry, specialQuery, usualGoods } from '#/trade/wholesale/catalogueFilter';
import type { Claim } from '#/trade/wholesale/claim/claim';
import type { ClaimLine, WhsInnerOrder } from '#/trade/wholesale/claim/claimDraft';
import { getClaimItems, searchClaimItems, searchItemsAftersales } from '#/trade/wholesale/claim/dealerItemService';
import { getLevelCategories } from '#/trade/wholesale/portal/dealerService';
import {
  getScannedReturnGoods,
  getWholesaleReturnGoods,
  searchWholesaleReturnGoods,
} from '#/trade/wholesale/return/wholesaleBackService';
import { createWholesaleReturnLine } from '#/trade/wholesale/return/wholesaleReturn';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';

type Applicant = Pick<WhsInnerOrder, 'clientFid'>;

/** Returns the query for goods that a client has bought and may return. */
export const claimScope = ({ clientFid }: Applicant): GoodsQuery => ({
  branchNum: getSession().user.branchNum,
  clientFid,
  querySource: '批发商城',
  itemWholesaleFlag: true,
  queryNew: true,
  filterNoAllowReturn: true,
  queryItemHasMatrix: (isWholesaleClient() && showsExtension('wholesale')) || undefined,
});

/** Returns the menu. Recently ordered goods come first, as they are the ones usually returned. */
export async function claimMenu(): Promise<CategoryTreeNode[]> {
  const tree = await getLevelCategories({ branchNum: getSession().user.branchNum });
  return tree.length > 0 ? [...usualGoods(), newGoodsEntry(), ...tree] : [];
}

const byCategory = byUser(getWholesaleReturnGoods, getClaimItems);
export const findClaimGoods: typeof getWholesaleReturnGoods = (category, page, limit, asked) => {
  const special = specialQuery(category);
  // A blank means all categories.
  return byCategory(special ? ' ' : category, page, limit, { ...asked, ...special });
};

const KITS = ['4'];
export const searchClaimGoods = byUser<Parameters<typeof searchWholesaleReturnGoods>, WholesaleGoods[]>(
  (keywords, page, limit, asked) =>
    searchWholesaleReturnGoods(keywords, page, limit, { ...asked, filterItemTypes: KITS }),
  searchItemsAftersales,
);

export const scanClaimGoods = (code: string, { clientFid }: Applicant): Promise<WholesaleGoods[]> =>
  getScannedReturnGoods(code, { clientFid, branchNum: getSession().user.branchNum, filterNoAllowReturn: true });

const findOne = byUser(searchWholesaleReturnGoods, searchClaimItems);
/** Returns the current record of a line's goods. */
export async function goodsOfClaimLine(
  { branchNum, clientFid }: WhsInnerOrder,
  { itemNum }: ClaimLine,
): Promise<WholesaleGoods | undefined> {
  const asked = { itemNumString: String(itemNum), branchNum, clientFid, queryCategoryParam: true };
  return (await findOne(' ', 1, 1, asked))[0];
}

/** Returns the first line of a product, which is listed once even if it has several lines. */
export const lineOfGoods = (lines: readonly ClaimLine[], goods: Pick<WholesaleGoods, 'itemNum'>) =>
  lines.find(({ itemNum }) => itemNum === goods.itemNum);

export function newClaimLine(goods: WholesaleGoods): ClaimLine {
  const { setting, user } = getSession();
  return createWholesaleReturnLine(goods, setting, user);
}

/** Opens the editor with the line of the goods. A new line is only stored when it is confirmed. */
export const openClaimGoods = (claim: Claim, goods: WholesaleGoods): void =>
  openLine('whs/wholesale-inner/edit', {
    item: lineOfGoods(claim.get().order.whsInnerOrderDetails, goods) ?? newClaimLine(goods),
    doc: claim.key,
  });
