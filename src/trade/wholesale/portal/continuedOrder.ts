import { changedByBoth } from '#/documents/changedByBoth';
import { isSameReading, withChanges } from '#/documents/readings';
import type { DocumentCheck } from '#/documents/savedKind';
import { isMissing } from '#/documents/takeOnce';
import { heldOf, quantityChanges } from '#/services/documents/statistics';
import { pick } from '#/services/http/pick';
import { $t } from '#/services/text/intl';
import { isBookingVoid } from '#/trade/wholesale/booking/booking';
import type { BookingState } from '#/trade/wholesale/booking/wholesaleDrafts';
import { asNewOrder, savedLines } from '#/trade/wholesale/portal/dealerCart';
import { quantityByGoods } from '#/trade/wholesale/quantityByGoods';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { ContinuedOrder, WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrder } from '#/trade/wholesale/wholesaleService';

/** Returns the fields of a saved order that both its client and the seller can change. */
export const sharedPart = ({ details, deadline, orderMemo }: WholesaleOrder): ContinuedOrder => ({
  details,
  deadline,
  orderMemo: orderMemo ?? '',
});

/** The fields of a line that the client chooses. Price and stock change by the day. */
const CHOSEN = ['orderDetailNum', 'itemNum', 'itemGradeNum', 'itemUseQty', 'itemUseUnit', 'itemMemo'] as const;

/** Returns the lines of the cart. Lines that the client hasn't changed are returned as they were in `opened`. */
const withoutDailyChanges = (held: readonly WholesaleLine[], opened: readonly WholesaleLine[]): WholesaleLine[] =>
  held.map((line) => opened.find((was) => CHOSEN.every((name) => was[name] === line[name])) ?? line);

/** Returns texts such as "苹果 6箱 → 3箱" for all goods whose quantity has changed. */
function newQuantities(before: readonly WholesaleLine[], after: readonly WholesaleLine[]): string[] {
  const goods = new Map([...before, ...after].map((line) => [line.itemNum, line]));
  const changed = [...goods.values()].filter((line) => heldOf(line, before) !== heldOf(line, after));
  return quantityChanges(changed, before, after);
}

/** The fields of an order that only the seller or a payment changes. */
const OF_SELLER = [
  'orderSeller',
  'employeeNum',
  'startTime',
  'endTime',
  'wholesaleBookPayMoney',
  'wholesaleBookPayType',
] as const;

/**
 * The seller may change an order while its client continues it in the cart, as both have locks of their own. The cart
 * takes over the seller's changes. The client sees new quantities before the order is sent, and also what happens to
 * the cart if the seller has audited, voided or deleted the order.
 */
export const followsSeller: DocumentCheck<BookingState> = async (state) => {
  const { orderFid, attempt, opened: before } = state.order;
  if (!orderFid || attempt?.state === 'sent') return true;
  const saved = await getWholesaleOrder(orderFid).catch((error) => {
    if (!isMissing(error)) throw error;
  });
  if (saved?.state.stateCode !== 1) return asNewOrder(state, saved && !isBookingVoid(saved) ? saved.details : []);
  const order = { ...state.order, ...pick(saved, OF_SELLER) };
  const latest = sharedPart(saved);
  if (!before || isSameReading(before, latest)) return { doc: { ...state, order }, next: 'goOn' };

  const asInCart = async (part: ContinuedOrder) => ({ ...part, details: await savedLines({ ...order, ...part }) });
  const [opened, now] = await Promise.all([asInCart(before), asInCart(latest)]);
  const held = { ...sharedPart(order), details: withoutDailyChanges(order.details, opened.details) };
  const merged = withChanges({ opened, held, now }, undefined) as ContinuedOrder;
  const doc = {
    ...state,
    wholesaleQty: quantityByGoods(saved.details),
    order: { ...order, ...merged, opened: latest },
  };
  const changes = [
    ...newQuantities(held.details, merged.details),
    ...changedByBoth({ opened, held: merged, now }).filter(Boolean),
  ];
  if (!changes.length) return { doc, next: 'goOn' };
  return {
    doc,
    next: 'stop',
    says: [$t({ defaultMessage: '单据已在别处修改，请核对后再提交' }), ...changes].join('\n'),
  };
};
