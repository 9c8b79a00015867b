import dayjs from 'dayjs';
import { createDocument } from '#/documents/documentStore';
import { getSession } from '#/services/session/session';
import { type Cart, cartSlice } from '#/trade/requisition/cart';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import {
  getCalendarOrder,
  getWheather,
  type RequestCalendarEntry,
  type RequestCalendarOrder,
  type WeatherDay,
} from '#/trade/requisition/requestCalendarService';
import { calculateItemQty } from '#/trade/requisition/requestLimits';
import { createRequestLine, type RequestGoods, type RequestOrderLine } from '#/trade/requisition/requestLine';
import { createParamsByOrder, getTransferPolicy, searchRequestGoods } from '#/trade/requisition/requestOrderService';
import { type AllowedCount, allowedCount, type QuantityRules } from '#/trade/requisition/requestQuantity';
import type { Requisition } from '#/trade/requisition/requisition';

/** What the centre suggests for a cycle, with lines that can be ordered. */
export interface CalendarOrder extends Omit<RequestCalendarOrder, 'details'> {
  branchNum: number;
  outBranchNum: number;
  details: RequestOrderLine[];
}

/** The suggested quantity as a line that the limits allow. Too little to order gives a line without a count. */
export function suggestedLine(goods: RequestGoods, quantity: number, policy: Cart['policy']): RequestOrderLine {
  const count = calculateItemQty(goods, quantity);
  const line = { ...createRequestLine(goods), posImageDTOS: goods.posImageDTOS, count };
  return atRequestPolicyPrice(line, policy);
}

/** Reads what the centre suggests for an entry of the calendar, and the weather on the day of arrival. */
export async function readCalendarOrder({
  requestBatchId,
}: Pick<RequestCalendarEntry, 'requestBatchId'>): Promise<{ data: CalendarOrder; weather?: WeatherDay }> {
  const { branchNum, centerBranchNum: outBranchNum } = getSession().user;
  const [found, policy] = await Promise.all([
    getCalendarOrder({ branchNum, centerBranchNum: outBranchNum, requestBatchId }),
    getTransferPolicy({ outBranchNum, branchNum }),
  ]);
  if (!found) throw new Error(`no suggested order for cycle ${requestBatchId}`);
  const order = { ...found, outBranchNum, branchNum, requestBatchId, policy };
  const suggested = found.details ?? [];
  const day = dayjs(found.transferDate).format('YYYY-MM-DD');
  const [[weather], goods] = await Promise.all([
    // The order can do without the weather.
    getWheather({ dateFrom: day, dateTo: day, branchNum }).catch(() => []),
    // Without numbers the search would return all goods.
    suggested.length
      ? searchRequestGoods('', 1, 100_000, {
          queryAll: true,
          itemNumString: suggested.map(({ itemNum }) => itemNum).join(','),
          filterType: undefined,
          filterItemTypeQuery: undefined,
          ...createParamsByOrder({ ...order, orderFid: '' }),
          requestBatchId: undefined,
          itemDepartment: undefined,
        })
      : [],
  ]);
  const offered = new Map(goods.map((item) => [item.itemNum, item]));
  const details = suggested.flatMap(({ itemNum, itemQty }) => {
    const item = offered.get(itemNum);
    return item ? suggestedLine(item, itemQty, policy) : [];
  });
  return { data: { ...order, details: details.filter(({ count }) => count > 0) }, weather };
}

/** A new requisition with the suggested lines. It lies beside the cart, which keeps what it holds. */
export function calendarRequisition({ details, ...order }: CalendarOrder): Requisition {
  const cart: Cart = {
    ...cartSlice.initialState,
    ...order,
    orderCreator: getSession().user.userName,
    requestOrderPurchaseDate: order.transferDate,
    details: new Map(details.map((line) => [line.itemNum, line])),
  };
  return createDocument(cartSlice, `calendar/${order.requestBatchId}`, cart);
}

/** Replaces a line. One with the quantity 0 stays, so that it can be raised again. */
export function putCalendarLine(requisition: Requisition, line: RequestOrderLine): void {
  const cart = requisition.get();
  const details = new Map(cart.details).set(line.itemNum, atRequestPolicyPrice(line, cart.policy));
  requisition.set({ ...cart, details });
}

/** What becomes of a wanted quantity. The stock of the centre is no limit here, and every product may be left out. */
export const calendarCount = (
  line: RequestOrderLine,
  wanted: number,
  kind: Parameters<typeof allowedCount>[2],
  setting: QuantityRules['setting'],
): AllowedCount =>
  allowedCount({ ...line, boundGood: false }, wanted, kind, { setting, ignoresStock: true }) as AllowedCount;
