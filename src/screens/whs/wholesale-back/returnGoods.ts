import { openLine } from '#/documents/openLine';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { countedLine, newWholesaleReturnLine, type WholesaleReturn } from '#/trade/wholesale/return/returnDocument';
import type { WholesaleReturnOrder } from '#/trade/wholesale/return/wholesaleReturn';
import { isSameGoods, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';

const EDITOR = 'whs/wholesale-back/edit';

/** The goods that the client of a return can send back. */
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

/** Opens the editor with a line of the goods. A new one is stored only once it is confirmed. */
async function open(document: WholesaleReturn, goods: WholesaleGoods, known?: WholesaleLine): Promise<void> {
  const item = known ?? (await newWholesaleReturnLine(document, goods));
  if (item) openLine(EDITOR, { item, goods, doc: document.key });
}

/** From a list: the line that its card counts. */
export const openPressedReturnGoods = (document: WholesaleReturn, goods: WholesaleGoods): Promise<void> =>
  open(document, goods, countedLine(document.get().order.details, goods));

/** By a scan: another grade of the goods gets a line of its own. A line that is being edited stays as it is. */
export async function openScannedReturnGoods(document: WholesaleReturn, goods: WholesaleGoods): Promise<void> {
  const isSame = (line: WholesaleLine) => isSameGoods(line, goods);
  const front = navigationRef.getCurrentRoute();
  if (front?.name === EDITOR && isSame((front.params as { item: WholesaleLine }).item)) return;
  await open(document, goods, document.get().order.details.find(isSame));
}
