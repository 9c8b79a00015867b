import { changedByBoth } from '#/documents/changedByBoth';
import { isSameReading, withChanges } from '#/documents/readings';
import type { DocumentCheck } from '#/documents/savedKind';
import { heldOf } from '#/services/documents/statistics';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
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

/** What a client reads of an order, by its name. */
const factsOf = ({ details, deadline, orderMemo }: ContinuedOrder): Map<string, string> =>
  new Map([
    [$t({ defaultMessage: '备注' }), orderMemo],
    [$t({ defaultMessage: '交货日期' }), deadline?.slice(0, 10)],
    ...details.map((line): [string, string] => {
      const lines = details.filter(({ itemNum }) => itemNum === line.itemNum);
      return [line.itemName, joined(' ', heldOf(line, lines), ...lines.map(({ itemMemo }) => itemMemo))];
    }),
  ]);

/** What the seller's changes make of the cart: "苹果 6箱 → 3箱 缺货". */
function changesOf(cart: ContinuedOrder, merged: ContinuedOrder): string[] {
  const [before, after] = [factsOf(cart), factsOf(merged)];
  return [...new Map([...before, ...after]).keys()]
    .filter((name) => (before.get(name) || '') !== (after.get(name) || ''))
    .map((name) => `${name} ${before.get(name) || '--'} → ${after.get(name) || '--'}`);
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
  const merged = withChanges({ opened, held, now }, undefined) as ContinuedOrder;
  const doc = {
    ...state,
    wholesaleQty: quantityByGoods(saved.details),
    order: { ...order, ...merged, opened: latest },
  };
  const changes = [...changesOf(held, merged), ...changedByBoth({ opened, held: merged, now })].filter(Boolean);
  if (!changes.length) return { doc, next: 'goOn' };
  return {
    doc,
    next: 'stop',
    says: [$t({ defaultMessage: '单据已在别处修改，请核对后再提交' }), ...changes].join('\n'),
  };
};
