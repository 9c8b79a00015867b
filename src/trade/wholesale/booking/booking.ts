import { auditedTag, pendingTag } from '#/documents/auditTag';
import type { StateTag } from '#/documents/DocumentRow';
import { documentHandle } from '#/documents/documentHandle';
import type { DocumentStore } from '#/documents/documentStore';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { type BookingState, bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { leftFor } from '#/trade/wholesale/quantityByGoods';
import type { SaveRights } from '#/trade/wholesale/saveActions';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

const { setItem, setGoods, removeItem } = bookingSlice.actions;

/** A wholesale order that is being worked on: the unfinished one, which is also a client's cart, or a saved one. */
export type Booking = DocumentStore<BookingState>;

export const {
  useDocument: useBooking,
  useOrder: useBookingOrder,
  changeOrder: changeBooking,
  saveLine: saveBookingLine,
  removeLine: removeBookingLine,
} = documentHandle(bookingSlice, {
  set: setItem,
  remove: ({ orderDetailNum }: WholesaleLine) => removeItem(orderDetailNum!),
});
/** Stores lines by number and grade. Those without a quantity are taken out. */
export const orderGoods = (booking: Booking, lines: WholesaleLine | WholesaleLine[]): void =>
  booking.dispatch(setGoods(lines));
/** Stores a line by itself: a new one is numbered behind the others. */
export function orderLine(booking: Booking, line: WholesaleLine): void {
  const last = Math.max(0, ...booking.get().order.details.map(({ detailOrdinal }) => detailOrdinal ?? 0));
  orderGoods(booking, { ...line, detailOrdinal: line.detailOrdinal || last + 1 });
}

/** Who may make bookings, and who may audit them. */
export const BOOKING_RIGHTS: SaveRights = { make: '批发订单制单', audit: '批发订单审核' };
/** Everybody may work on a new booking. A saved one is changed by those who could have made it. */
export const mayEditBooking = ({ orderFid, state }: Pick<WholesaleOrder, 'orderFid' | 'state'>): boolean =>
  state.stateCode === 1 && (!orderFid || may(BOOKING_RIGHTS.make));

/** Who may see the prices of an order, and who may change them. */
export const BOOKING_PRICE = '订货价查询';
export const EDIT_BOOKING_PRICE = '订货价编辑';

/** What the order held of a line's goods when it was saved, in base units, as far as other lines leave it to this one. */
export const savedQtyOf = (line: WholesaleLine, { order, wholesaleQty }: BookingState): number =>
  leftFor(line, order.details, wholesaleQty) ?? 0;

export const isBookingVoid = ({ state }: Pick<WholesaleOrder, 'state'>): boolean => !!state.stateName?.includes('作废');

/** How far a saved order is, as its lists show it. */
export function bookingState({ state: { stateCode } }: Pick<WholesaleOrder, 'state'>): StateTag {
  if (stateCode === 1) return pendingTag();
  return stateCode === 7 ? { type: 'disabled', text: $t({ defaultMessage: '已作废' }) } : auditedTag();
}
