import { draftOf } from '#/documents/documentStore';
import { difference } from '#/services/numbers/round';
import { defineSlice } from '#/services/session/slice';
import { awaitsPacking, type OmsOrder, type OmsOrderItem } from '#/trade/mall/outsideOrder/omsService';

/** What was picked for an order: by line, the goods and their quantity. */
export type Taken = Readonly<Record<number, string>>;

interface Picking {
  order: number;
  taken: Taken;
}
const nothing = { orders: [] as readonly Picking[] };

/** Orders that are being picked. They outlive a sign-out, so that picking can go on afterwards. */
export const outsidePickingSlice = defineSlice({
  key: 'outsidePicking',
  initialState: nothing,
  reducers: {},
  stored: true,
  reset: false,
});

/** Keeps only the newest orders, as the app never hears of those that somebody else has packed. */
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

/** The quantity that the buyer still gets. */
export const amountLeft = ({ num, refunded_num }: { num?: number; refunded_num?: number }): number =>
  difference(num ?? 0, refunded_num ?? 0);
/** The money that the buyer still pays, in the unit of the record: orders use yuan, their lines fen. */
export const moneyLeft = ({ total_fee, refunded_fee }: { total_fee?: number; refunded_fee?: number }): number =>
  difference(total_fee ?? 0, refunded_fee ?? 0);

export const isExchanged = ({ shop_goods_id }: OmsOrderItem): boolean => !!shop_goods_id;

/** The goods to pick for a line: its own or those that replace them, with their quantity. */
const wanted = (line: OmsOrderItem): string =>
  isExchanged(line) ? `${line.shop_goods_id}×${line.shop_goods_num}` : `×${amountLeft(line)}`;

/** Whether the buyer still gets the goods. A line that was refunded in full is left out. */
export const isOwed = (line: OmsOrderItem): boolean => isExchanged(line) || amountLeft(line) > 0;
/** Whether a line has to be picked. Goods that the store lacks aren't, unless others replace them. */
export const isToPick = (line: OmsOrderItem): boolean => isOwed(line) && (isExchanged(line) || !line.lacked);

/** Whether a line is picked. After an exchange, or with another quantity, it has to be picked again. */
export const isPicked = (taken: Taken, line: OmsOrderItem): boolean => taken[line.id] === wanted(line);

export const withMark = (taken: Taken, line: OmsOrderItem): Taken => ({ ...taken, [line.id]: wanted(line) });
export function withoutMark(taken: Taken, line: number): Taken {
  const { [line]: _, ...others } = taken;
  return others;
}

/** Drops marks that no longer apply, so that they don't come back when an exchange is cancelled. */
export function stillTaken(taken: Taken, order: OmsOrder): Taken {
  const lines = awaitsPacking(order) ? order.order_items : [];
  const stale = Object.keys(taken).filter(
    (id) => !lines.some((line) => line.id === Number(id) && isToPick(line) && isPicked(taken, line)),
  );
  if (!stale.length) return taken;
  return Object.fromEntries(Object.entries(taken).filter(([id]) => !stale.includes(id)));
}

/** False for an order without lines, as these couldn't be read. */
export const isAllPicked = (taken: Taken, { order_items }: OmsOrder): boolean =>
  order_items.length > 0 && order_items.filter(isToPick).every((line) => isPicked(taken, line));
