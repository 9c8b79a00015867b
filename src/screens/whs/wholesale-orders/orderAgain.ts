import { isAllowed } from '#/components/session/isAllowed';
import { changeLine } from '#/services/documents/changeLine';
import { product } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { BOOKING_RIGHTS } from '#/trade/wholesale/booking/booking';
import { linesToOrderAgain } from '#/trade/wholesale/booking/linesAgain';
import { beginBooking, freightOf } from '#/trade/wholesale/booking/newBooking';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { withinBook } from '#/trade/wholesale/wholesaleQuantityRules';

/** Returns a line for a repeated order: within today's limits, at its earlier price. */
export function lineAgain(line: WholesaleLine, setting: Setting): WholesaleLine {
  const { itemSaleQty, bookDetailSaleUseQty, ...ordered } = line;
  const itemUsePrice = product(line.itemPrice || 0, line.itemUseRate);
  const again = { ...ordered, itemUsePrice, itemMemo: '' };
  return changeLine(again, { useQty: withinBook(line.itemUseQty, setting) }, { kind: 'wholesale' }).line;
}

/** Begins a new order with the lines of a saved one. Returns true once it is made. */
export async function bookAgain(order: WholesaleOrder): Promise<boolean> {
  if (!isAllowed(Object.values(BOOKING_RIGHTS))) return false;
  const { setting } = getSession();
  const lines = await linesToOrderAgain(order);
  if (!lines) return false;

  const { branchNum, storehouseNum, storehouseName, clientFid, clientName, regionNum, clientRequestTimeFoodId } = order;
  const freight = await freightOf(order);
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
      details: lines.map((line) => lineAgain(line, setting)),
    },
    freight,
  );
  return true;
}
