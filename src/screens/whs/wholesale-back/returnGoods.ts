import { openLine } from '#/documents/openLine';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { countedLine, newWholesaleReturnLine, type WholesaleReturn } from '#/trade/wholesale/return/returnDocument';
import type { WholesaleReturnOrder } from '#/trade/wholesale/return/wholesaleReturn';
import { isSameGoods, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';

const EDITOR = 'whs/wholesale-back/edit';

/** Returns the query for the goods that the client can return. */
export const wholesaleReturnScope = (
  { clientFid, storehouseNum, branchNum }: WholesaleReturnOrder,
  { enableOnlineWholesale } = getSession().preferences.filter.wholesaleBack,
): GoodsQuery => ({
  clientFid,
  storehouseNum,
  branchNum,
  filterType: '批发销售',
  queryInventory: true,
  ...(enableOnlineWholesale && { itemWholesaleFlag: true, querySource: '批发订货' }),
});

/** Opens the editor on a line of the goods. A new line is only stored when it is confirmed. */
async function open(document: WholesaleReturn, goods: WholesaleGoods, known?: WholesaleLine): Promise<void> {
  const item = known ?? (await newWholesaleReturnLine(document, goods));
  if (item) openLine(EDITOR, { item, goods, doc: document.key });
}

/** Opens the line of a pressed card. */
export const openPressedReturnGoods = (document: WholesaleReturn, goods: WholesaleGoods): Promise<void> =>
  open(document, goods, countedLine(document.get().order.details, goods));

/** Opens the line of scanned goods. Another grade gets a line of its own. An open editor isn't changed. */
export async function openScannedReturnGoods(document: WholesaleReturn, goods: WholesaleGoods): Promise<void> {
  const isSame = (line: WholesaleLine) => isSameGoods(line, goods);
  const front = navigationRef.getCurrentRoute();
  if (front?.name === EDITOR && isSame((front.params as { item: WholesaleLine }).item)) return;
  await open(document, goods, document.get().order.details.find(isSame));
}
