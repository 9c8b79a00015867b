import { changedByBoth } from '#/documents/changedByBoth';
import { isSameReading, withChanges } from '#/documents/readings';
import type { DocumentCheck } from '#/documents/savedKind';
import type { Moments } from '#/services/documents/changes';
import { heldOf, quantityChanges } from '#/services/documents/statistics';
import { $t } from '#/services/text/intl';
import type { BookingState } from '#/trade/wholesale/booking/wholesaleDrafts';
import { savedLines } from '#/trade/wholesale/portal/dealerCart';
import { quantityByGoods } from '#/trade/wholesale/quantityByGoods';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { ContinuedOrder, WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrder } from '#/trade/wholesale/wholesaleService';

/** Of a saved order, what its client and the seller may both change. */
export const sharedPart = ({ details, deadline, orderMemo }: WholesaleOrder): ContinuedOrder => ({
  details,
  deadline,
  orderMemo: orderMemo ?? '',
});

/** What a client chooses of a line. Its price and stock are those of the day. */
const CHOSEN = ['orderDetailNum', 'itemNum', 'itemGradeNum', 'itemUseQty', 'itemUseUnit', 'itemMemo'] as const;

/** The lines of the cart, those that the client hasn't touched as they were `opened`. */
const withoutDailyChanges = (held: readonly WholesaleLine[], opened: readonly WholesaleLine[]): WholesaleLine[] =>
  held.map((line) => opened.find((was) => CHOSEN.every((name) => was[name] === line[name])) ?? line);

/** What the cart takes over of the seller's quantities. */
function takenOver({ opened, held, now }: Moments<ContinuedOrder>, merged: ContinuedOrder): string[] {
  const goods = [...new Map([...opened.details, ...now.details].map((line) => [line.itemNum, line])).values()];
  const changed = goods.filter(
    (each) =>
      heldOf(each, opened.details) !== heldOf(each, now.details) &&
      heldOf(each, held.details) !== heldOf(each, merged.details),
  );
  return quantityChanges(changed, held.details, merged.details);
}

/**
 * The seller may change an order while its client continues it in the cart: each has a lock of its own. The cart takes over what
 * has changed, and the client looks at it before the order is sent.
 */
export const showsSellersChanges: DocumentCheck<BookingState> = async (state) => {
  const { order } = state;
  if (!order.opened || order.attempt?.state === 'sent') return true;
  const saved = await getWholesaleOrder(order.orderFid);
  const latest = sharedPart(saved);
  if (isSameReading(order.opened, latest)) return true;

  const asInCart = async (part: ContinuedOrder) => ({ ...part, details: await savedLines({ ...order, ...part }) });
  const [opened, now] = await Promise.all([asInCart(order.opened), asInCart(latest)]);
  const held = { ...sharedPart(order), details: withoutDailyChanges(order.details, opened.details) };
  const moments = { opened, held, now };
  const merged = withChanges(moments, undefined) as ContinuedOrder;
  const says = [
    $t({ defaultMessage: '单据已在别处修改，请核对后再提交' }),
    ...takenOver(moments, merged),
    ...changedByBoth({ opened: { order: opened }, held: { order: merged }, now: { order: now } }),
  ];
  return {
    doc: { ...state, wholesaleQty: quantityByGoods(saved.details), order: { ...order, ...merged, opened: latest } },
    next: 'stop',
    says: says.filter(Boolean).join('\n'),
  };
};
