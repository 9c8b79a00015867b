import { selectLotItems } from '#/components/picker/selectLotItems';
import { openLine } from '#/documents/openLine';
import type { GoodsQuery } from '#/services/commonService/goods';
import { isLotItem } from '#/services/goods/isLotItem';
import { getSession } from '#/services/session/session';
import { createSaleLine, isSameGoods, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getItemByScan, getLotWholesalePrice } from '#/trade/wholesale/wholesaleService';
import type { Sale } from '#/trade/wholesaleOut/sale';
import { inLot } from '#/trade/wholesaleOut/saleLines';

/** What the goods of sales are narrowed by. The device keeps it. */
export interface SaleGoodsFilter {
  enableOnlineWholesale: boolean;
  filterNoStock: boolean;
}

type Buyer = Pick<WholesaleSaleOrder, 'clientFid' | 'storehouseNum' | 'branchNum'>;

/** The goods that a client can buy from a storehouse, in lists. */
export const saleScope = (
  { clientFid, storehouseNum, branchNum }: Buyer,
  { enableOnlineWholesale, filterNoStock }: SaleGoodsFilter = getSession().preferences.filter.wholesaleOut,
): GoodsQuery => ({
  clientFid,
  storehouseNum,
  branchNum,
  filterType: '批发销售',
  queryInventory: true,
  queryItemHasMatrix: true,
  filterNoStock,
  ...(enableOnlineWholesale && { itemWholesaleFlag: true, querySource: '批发商城' }),
});

export const findSaleGoods = ({ clientFid, storehouseNum }: Buyer, code: string): Promise<WholesaleGoods[]> =>
  getItemByScan(code, {
    clientFid,
    storehouseNum,
    branchNum: getSession().user.branchNum,
    filterType: '批发销售',
    queryInventory: true,
    wholesaleNoFilterStock: true,
  });

export const newSaleLine = (goods: WholesaleGoods): WholesaleLine => {
  const { setting, user } = getSession();
  return createSaleLine(goods, setting, user);
};

/** The line with a lot, where its goods need one. Nothing when the user chooses none. */
export async function withChosenLot(sale: Sale, line: WholesaleLine): Promise<WholesaleLine | undefined> {
  const { order } = sale.get();
  if (line.itemLotNumber || !isLotItem({ itemCostMode: line.itemCostMode, branchNum: order.branchNum })) return line;
  const chosen = await selectLotItems(line.itemNum, order.storehouseNum);
  return chosen && inLot(line, await getLotWholesalePrice(chosen, order));
}

/** Opens the editor with a line of the goods. A new one is stored only once it is confirmed. */
export async function openSaleGoods(sale: Sale, goods: WholesaleGoods): Promise<void> {
  const known = sale.get().order.details.find((line) => isSameGoods(line, goods));
  const item = await withChosenLot(sale, known ?? newSaleLine(goods));
  if (item) openLine('whs/wholesale-out/detail', { item, goods, doc: sale.key });
}
