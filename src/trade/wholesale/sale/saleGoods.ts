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

/** The filters for goods of sales, which the device stores. */
export type SaleGoodsFilter = Preferences['filter']['wholesaleOut'];
export const saleFilter = ({ preferences }: { preferences: Preferences }): SaleGoodsFilter =>
  preferences.filter.wholesaleOut;

/** Returns the query for lists of goods that a client can buy from a storehouse. */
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
    // Always off where stock is ignored, as the user can't change the filter there.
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

/** Returns a new line that isn't in the sale yet. */
export function newSaleLine(goods: WholesaleGoods): WholesaleLine {
  const { setting, user } = getSession();
  return createSaleLine(goods, setting, user);
}

/** Whether lines of the goods need a lot in this sale. */
export const saleNeedsLot = (sale: Sale, { itemCostMode }: Pick<WholesaleGoods, 'itemCostMode'>): boolean =>
  isLotItem({ itemCostMode, branchNum: sale.get().order.branchNum });

/** Returns the line with a lot, if its goods need one. Returns undefined if the user chooses none. */
export async function withChosenLot(sale: Sale, line: WholesaleLine): Promise<WholesaleLine | undefined> {
  if (line.itemLotNumber || !saleNeedsLot(sale, line)) return line;
  const chosen = await selectLotItems(line, sale.get().order.storehouseNum);
  const lot = chosen && (await pricedForClient(sale, chosen));
  return lot && soldFromLot(line, lot);
}

const linesOf = (sale: Sale, goods: WholesaleGoods) =>
  sale.get().order.details.filter((line) => isSameGoods(line, goods));

/** Opens the editor with a line. A new line is only stored when it is confirmed. */
const open = (sale: Sale, goods: WholesaleGoods, item: WholesaleLine) =>
  openLine(saleEditor(sale), { item, goods, doc: sale.key });

/** Opens goods that were pressed in a list. The editor asks for the lot. */
export const openPressedSaleGoods = (sale: Sale, goods: WholesaleGoods): void =>
  open(sale, goods, linesOf(sale, goods)[0] ?? newSaleLine(goods));

/** Asks for a lot and opens its line, or a new one. */
export async function openLot(sale: Sale, goods: WholesaleGoods): Promise<void> {
  const line = await withChosenLot(sale, newSaleLine(goods));
  if (line) open(sale, goods, sameLot(sale.get().order.details, line) ?? line);
}

/** Opens scanned goods, after asking for the lot. Does nothing if a line of the goods is already being edited. */
export async function openScannedSaleGoods(sale: Sale, goods: WholesaleGoods, code: string): Promise<void> {
  const front = navigationRef.getCurrentRoute();
  const isEdited =
    SALE_EDITORS.includes(front?.name ?? '') && isSameGoods((front!.params as { item: WholesaleLine }).item, goods);
  if (isEdited) return;
  const known = scannedWholesaleLine(linesOf(sale, goods), goods, code);
  const line = await withChosenLot(sale, known ?? newSaleLine(goods));
  if (line) open(sale, goods, line);
}
