import { isAllowed } from '#/components/session/isAllowed';
import { changeLine } from '#/services/documents/changeLine';
import { product } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { BOOKING_RIGHTS } from '#/trade/wholesale/booking/booking';
import { goodsOfBooking } from '#/trade/wholesale/booking/bookingGoods';
import { linesToOrderAgain } from '#/trade/wholesale/booking/linesAgain';
import { beginBooking, freightOf } from '#/trade/wholesale/booking/newBooking';
import { refreshed, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { quantityAgain } from '#/trade/wholesale/wholesaleQuantityRules';

/** Returns a line for a repeated order: within today's limits, at its earlier price. */
export function lineAgain(line: WholesaleLine, goods?: WholesaleGoods): WholesaleLine {
  const { setting, user } = getSession();
  const { itemSaleQty, bookDetailSaleUseQty, ...ordered } = line;
  const itemUsePrice = product(line.itemPrice || 0, line.itemUseRate);
  const again = { ...ordered, itemUsePrice, itemMemo: '' };
  const useQty = quantityAgain(line.itemUseQty, goods ? refreshed(line, goods) : line, setting, user);
  return changeLine(again, { useQty }, { kind: 'wholesale' }).line;
}

/** Begins a new order with the lines of a saved one. Returns true once it is made. */
export async function bookAgain(order: WholesaleOrder): Promise<boolean> {
  if (!isAllowed(Object.values(BOOKING_RIGHTS))) return false;
  const lines = await linesToOrderAgain(order);
  if (!lines) return false;

  const { branchNum, storehouseNum, storehouseName, clientFid, clientName, regionNum, clientRequestTimeFoodId } = order;
  const [freight, found] = await Promise.all([freightOf(order), goodsOfBooking(order, lines)]);
  const goods = new Map(found.map((each) => [each.itemNum, each]));
  beginBooking(
    {
      branchNum,
      storehouseNum,
      storehouseName,
      clientFid,
      clientName,
      regionNum,
      clientRequestTimeFoodId,
      orderAuditor: '',
      details: lines.map((line) => lineAgain(line, goods.get(line.itemNum))),
    },
    freight,
  );
  return true;
}
