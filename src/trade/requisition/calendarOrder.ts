import dayjs from 'dayjs';
import { createDocument } from '#/documents/documentStore';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Cart, cartSlice, isLine, numbered } from '#/trade/requisition/cart';
import { offeredGoods } from '#/trade/requisition/goodsQuery';
import { atRequestPolicyPrice } from '#/trade/requisition/policyPrices';
import {
  getCalendarOrder,
  getWheather,
  type RequestCalendarOrder,
  type WeatherDay,
} from '#/trade/requisition/requestCalendarService';
import { createParamsByOrder, getTransferPolicy } from '#/trade/requisition/requestGoodsService';
import { calculateItemQty } from '#/trade/requisition/requestLimits';
import { createRequestLine, type RequestGoods, type RequestOrderLine } from '#/trade/requisition/requestLine';
import { type AllowedCount, allowedCount } from '#/trade/requisition/requestQuantity';
import { quantityRules, type Requisition } from '#/trade/requisition/requisition';

/** The centre's suggestion for a cycle, with lines that can be ordered. */
export interface CalendarOrder extends Omit<RequestCalendarOrder, 'details'>, Cycle, Pick<Cart, 'policy'> {
  details: RequestOrderLine[];
}

/**
 * Returns a line with the suggested quantity within the limits, or with 0 if it is too small to order. Fields that only
 * the suggestion has, such as the kit of the goods, stay.
 */
function suggestedLine(
  goods: RequestGoods,
  { itemQty, ...suggested }: RequestCalendarOrder['details'][number],
  policy: Cart['policy'],
): RequestOrderLine {
  const count = calculateItemQty(goods, itemQty);
  const line = { ...suggested, ...createRequestLine(goods), posImageDTOS: goods.posImageDTOS, count };
  return atRequestPolicyPrice(line, policy);
}

interface Cycle {
  requestBatchId: number | string;
  branchNum: number;
  outBranchNum: number;
}

/** Reads the centre's suggestion for a branch and cycle, and the weather on the day of arrival. */
export async function readCalendarOrder({
  requestBatchId,
  branchNum,
  outBranchNum,
}: Cycle): Promise<{ id: string; data: CalendarOrder; weather?: WeatherDay }> {
  const [found, policy] = await Promise.all([
    getCalendarOrder({ branchNum, centerBranchNum: outBranchNum, requestBatchId }),
    getTransferPolicy({ outBranchNum, branchNum }),
  ]);
  if (!found) throw new Error($t({ defaultMessage: '未查询到要货周期信息' }));
  const order = { ...found, outBranchNum, branchNum, requestBatchId, policy };
  const suggested = found.details ?? [];
  const day = dayjs(found.transferDate).format('YYYY-MM-DD');
  const [[weather], offered] = await Promise.all([
    // The order is shown even if the weather can't be read.
    getWheather({ dateFrom: day, dateTo: day, branchNum }).catch(() => []),
    offeredGoods(suggested, {
      queryAll: true,
      filterType: undefined,
      filterItemTypeQuery: undefined,
      ...createParamsByOrder({ ...order, orderFid: '' }),
      requestBatchId: undefined,
      itemDepartment: undefined,
    }),
  ]);
  const details = suggested.flatMap((line) => {
    const item = offered.get(line.itemNum);
    return item ? suggestedLine(item, line, policy) : [];
  });
  return {
    id: `${branchNum}/${requestBatchId}`,
    data: { ...order, details: details.filter(({ count }) => count > 0) },
    weather,
  };
}

/** Returns a new requisition with the suggested lines. The cart isn't changed. */
export function calendarRequisition({ details, ...order }: CalendarOrder): Requisition {
  const cart: Cart = {
    ...cartSlice.initialState,
    ...order,
    orderCreator: getSession().user.userName,
    requestOrderPurchaseDate: order.transferDate,
    details: numbered(details),
  };
  return createDocument(cartSlice, `calendar/${order.requestBatchId}`, cart);
}

/** Replaces a line. A line with the quantity 0 stays, so that the user can raise it again. */
export function putCalendarLine(requisition: Requisition, line: RequestOrderLine): void {
  const cart = requisition.get();
  const isChanged = isLine(line);
  const priced = atRequestPolicyPrice(line, cart.policy);
  requisition.set({ ...cart, details: cart.details.map((each) => (isChanged(each) ? priced : each)) });
}

/** Returns the allowed quantity. The stock of the centre doesn't limit it, and every product may be left out. */
export const calendarCount = (
  cart: Cart,
  line: RequestOrderLine,
  wanted: number,
  kind: Parameters<typeof allowedCount>[2],
): AllowedCount | string =>
  allowedCount({ ...line, boundGood: false }, wanted, kind, { ...quantityRules(cart, line), ignoresStock: true });
