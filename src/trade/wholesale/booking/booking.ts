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

/** A wholesale order that is being edited: the unfinished one, which is also a client's cart, or a saved one. */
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
/** Stores lines by number and grade. Lines without a quantity are removed. */
export const orderGoods = (booking: Booking, lines: WholesaleLine | WholesaleLine[]): void =>
  booking.dispatch(setGoods(lines));
/** Stores a single line. A new one is numbered after the others. */
export function orderLine(booking: Booking, line: WholesaleLine): void {
  const last = Math.max(0, ...booking.get().order.details.map(({ detailOrdinal }) => detailOrdinal ?? 0));
  orderGoods(booking, { ...line, detailOrdinal: line.detailOrdinal || last + 1 });
}

/** The rights to create and to audit bookings. */
export const BOOKING_RIGHTS: SaveRights = { make: '批发订单制单', audit: '批发订单审核' };
/** Whether the user may edit a booking. Every user can edit new ones; saved ones need the right to create bookings. */
export const mayEditBooking = ({ orderFid, state }: Pick<WholesaleOrder, 'orderFid' | 'state'>): boolean =>
  state.stateCode === 1 && (!orderFid || may(BOOKING_RIGHTS.make));

/** The rights to see and to change the prices of an order. */
export const BOOKING_PRICE = '订货价查询';
export const EDIT_BOOKING_PRICE = '订货价编辑';

/** Returns the quantity of a line's goods in the saved order, without the part that other lines take, in base units. */
export const savedQtyOf = (line: WholesaleLine, { order, wholesaleQty }: BookingState): number =>
  leftFor(line, order.details, wholesaleQty) ?? 0;

export const isBookingVoid = ({ state }: Pick<WholesaleOrder, 'state'>): boolean => !!state.stateName?.includes('作废');

/** Returns the state of a saved order, as lists show it. */
export function bookingState({ state: { stateCode } }: Pick<WholesaleOrder, 'state'>): StateTag {
  if (stateCode === 1) return pendingTag();
  return stateCode === 7 ? { type: 'disabled', text: $t({ defaultMessage: '已作废' }) } : auditedTag();
}
