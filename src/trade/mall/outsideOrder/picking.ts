import { draftOf } from '#/documents/documentStore';
import { difference } from '#/services/numbers/round';
import { defineSlice } from '#/services/session/slice';
import { awaitsPacking, type OmsOrder, type OmsOrderItem } from '#/trade/mall/outsideOrder/omsService';

/** What was taken from the shelf for an order: by line, the goods and how many of them. */
export type Taken = Readonly<Record<number, string>>;

interface Picking {
  order: number;
  taken: Taken;
}
const nothing = { orders: [] as readonly Picking[] };

/** Orders that are being picked. Whoever picks goes on where they stood, also after they had to sign in again. */
export const outsidePickingSlice = defineSlice({
  key: 'outsidePicking',
  initialState: nothing,
  reducers: {},
  stored: true,
  reset: false,
});

/** Orders that somebody else has packed are never heard of again: only the newest stay. */
const MOST = 100;
const NONE: Taken = {};

export const takenFor = ({ orders }: typeof nothing, order: number): Taken =>
  orders.find((each) => each.order === order)?.taken ?? NONE;

export function withTaken({ orders }: typeof nothing, order: number, taken: Taken): typeof nothing {
  const others = orders.filter((each) => each.order !== order);
  return { orders: Object.keys(taken).length ? [...others, { order, taken }].slice(-MOST) : others };
}

export function keepTaken(order: number, change: (taken: Taken) => Taken): void {
  const picking = draftOf(outsidePickingSlice);
  const before = takenFor(picking.get(), order);
  const now = change(before);
  if (now !== before) picking.set(withTaken(picking.get(), order, now));
}

/** How many the buyer still gets of what was ordered. */
export const amountLeft = ({ num, refunded_num }: { num?: number; refunded_num?: number }): number =>
  difference(num ?? 0, refunded_num ?? 0);
/** What the buyer still pays, in the unit of the record: orders count in yuan, their lines in fen. */
export const moneyLeft = ({ total_fee, refunded_fee }: { total_fee?: number; refunded_fee?: number }): number =>
  difference(total_fee ?? 0, refunded_fee ?? 0);

export const isExchanged = ({ shop_goods_id }: OmsOrderItem): boolean => !!shop_goods_id;

/** What has to be taken for a line: its own goods or those that it was exchanged for, in their quantity. */
const wanted = (line: OmsOrderItem): string =>
  isExchanged(line) ? `${line.shop_goods_id}×${line.shop_goods_num}` : `×${amountLeft(line)}`;

/** Whether the buyer still gets the goods. A line that was refunded in full is left out. */
export const isOwed = (line: OmsOrderItem): boolean => isExchanged(line) || amountLeft(line) > 0;
/** What the store can't deliver is left out of the parcel, unless there is something in its place. */
export const isToPick = (line: OmsOrderItem): boolean => isOwed(line) && (isExchanged(line) || !line.lacked);

/** A mark counts as long as the line asks for what was taken: one that was exchanged has to be picked anew. */
export const isPicked = (taken: Taken, line: OmsOrderItem): boolean => taken[line.id] === wanted(line);

export const withMark = (taken: Taken, line: OmsOrderItem): Taken => ({ ...taken, [line.id]: wanted(line) });
export function withoutMark(taken: Taken, line: number): Taken {
  const { [line]: _, ...others } = taken;
  return others;
}

/** Drops the marks that don't count any more, so that none comes back when an exchange is cancelled. */
export function stillTaken(taken: Taken, order: OmsOrder): Taken {
  const lines = awaitsPacking(order) ? order.order_items : [];
  const stale = Object.keys(taken).filter(
    (id) => !lines.some((line) => line.id === Number(id) && isToPick(line) && isPicked(taken, line)),
  );
  if (!stale.length) return taken;
  return Object.fromEntries(Object.entries(taken).filter(([id]) => !stale.includes(id)));
}

/** An order without lines couldn't be read: there is nothing in its parcel. */
export const isAllPicked = (taken: Taken, { order_items }: OmsOrder): boolean =>
  order_items.length > 0 && order_items.filter(isToPick).every((line) => isPicked(taken, line));
