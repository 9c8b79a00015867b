import { selectLotItems } from '#/components/picker/selectLotItems';
import { openLine } from '#/documents/openLine';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { isLotItem } from '#/services/goods/isLotItem';
import { navigationRef } from '#/services/navigation/rootNavigation';
import type { Preferences } from '#/services/session/preferences';
import { getSession } from '#/services/session/session';
import { pricedForClient } from '#/trade/wholesale/pricedForClient';
import { SALE_EDITORS, type Sale, saleEditor } from '#/trade/wholesale/sale/sale';
import { sameLot, soldFromLot } from '#/trade/wholesale/sale/saleLines';
import { getScannedWholesaleGoods } from '#/trade/wholesale/wholesaleGoodsService';
import {
  createSaleLine,
  isSameGoods,
  scannedWholesaleLine,
  type WholesaleGoods,
  type WholesaleLine,
} from '#/trade/wholesale/wholesaleLines';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

type Buyer = Pick<WholesaleSaleOrder, 'clientFid' | 'storehouseNum' | 'branchNum'>;

/** What the goods of sales are narrowed by. The device keeps it. */
export type SaleGoodsFilter = Preferences['filter']['wholesaleOut'];
export const saleFilter = ({ preferences }: { preferences: Preferences }): SaleGoodsFilter =>
  preferences.filter.wholesaleOut;

/** The goods that a client can buy from a storehouse, in lists. */
export function saleScope(
  { clientFid, storehouseNum, branchNum }: Buyer,
  { enableOnlineWholesale, filterNoStock }: SaleGoodsFilter,
): GoodsQuery {
  return {
    clientFid,
    storehouseNum,
    branchNum,
    filterType: '批发销售',
    queryInventory: true,
    queryItemHasMatrix: true,
    // Where the stock doesn't count, nobody can switch this off.
    filterNoStock: filterNoStock && !getSession().setting.centerInvenoryIgnore,
    ...(enableOnlineWholesale && { itemWholesaleFlag: true, querySource: '批发商城' }),
  };
}

export const findSaleGoods = ({ clientFid, storehouseNum }: Buyer, code: string): Promise<WholesaleGoods[]> =>
  getScannedWholesaleGoods(code, {
    clientFid,
    storehouseNum,
    branchNum: getSession().user.branchNum,
    filterType: '批发销售',
    queryInventory: true,
    wholesaleNoFilterStock: true,
  });

/** A new line, which isn't in the sale yet. */
export function newSaleLine(goods: WholesaleGoods): WholesaleLine {
  const { setting, user } = getSession();
  return createSaleLine(goods, setting, user);
}

/** Whether lines of the goods have to name their lot, where this sale is made. */
export const saleNeedsLot = (sale: Sale, { itemCostMode }: Pick<WholesaleGoods, 'itemCostMode'>): boolean =>
  isLotItem({ itemCostMode, branchNum: sale.get().order.branchNum });

/** The line with a lot, where its goods need one. Nothing when the user chooses none. */
export async function withChosenLot(sale: Sale, line: WholesaleLine): Promise<WholesaleLine | undefined> {
  if (line.itemLotNumber || !saleNeedsLot(sale, line)) return line;
  const chosen = await selectLotItems(line.itemNum, sale.get().order.storehouseNum);
  const lot = chosen && (await pricedForClient(sale, chosen));
  return lot && soldFromLot(line, lot);
}

const linesOf = (sale: Sale, goods: WholesaleGoods) =>
  sale.get().order.details.filter((line) => isSameGoods(line, goods));

/** Opens the editor with a line. A new one is stored only once it is confirmed. */
const open = (sale: Sale, goods: WholesaleGoods, item: WholesaleLine) =>
  openLine(saleEditor(sale), { item, goods, doc: sale.key });

/** From a list. The editor asks for the lot. */
export const openPressedSaleGoods = (sale: Sale, goods: WholesaleGoods): void =>
  open(sale, goods, linesOf(sale, goods)[0] ?? newSaleLine(goods));

/** Opens the line of a chosen lot, or a new one for it. */
export async function openLot(sale: Sale, goods: WholesaleGoods): Promise<void> {
  const line = await withChosenLot(sale, newSaleLine(goods));
  if (line) open(sale, goods, sameLot(sale.get().order.details, line) ?? line);
}

/** By a scan, which asks for the lot first. A line that is being edited stays as it is. */
export async function openScannedSaleGoods(sale: Sale, goods: WholesaleGoods, code: string): Promise<void> {
  const front = navigationRef.getCurrentRoute();
  const isEdited =
    SALE_EDITORS.includes(front?.name ?? '') && isSameGoods((front!.params as { item: WholesaleLine }).item, goods);
  if (isEdited) return;
  const known = scannedWholesaleLine(linesOf(sale, goods), goods, code);
  const line = await withChosenLot(sale, known ?? newSaleLine(goods));
  if (line) open(sale, goods, line);
}
