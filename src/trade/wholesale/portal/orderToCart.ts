import { markStored, renewOpened, storedState } from '#/documents/openDocument';
import { mayReplace } from '#/documents/unfinished';
import { getSession } from '#/services/session/session';
import { type Booking, changeBooking } from '#/trade/wholesale/booking/booking';
import { linesToOrderAgain } from '#/trade/wholesale/booking/linesAgain';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { sharedPart } from '#/trade/wholesale/portal/continuedOrder';
import { cart, clearCart, holdCart, savedLines, templateIn } from '#/trade/wholesale/portal/dealerCart';
import { renewed, todaysLine } from '#/trade/wholesale/portal/todaysLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

/** Puts the goods of an order into the cart, as a new order at today's prices. Returns whether they were put there. */
export async function orderIntoCart(order: WholesaleOrder): Promise<boolean> {
  const lines = await linesToOrderAgain(order);
  if (!lines) return false;
  // Lines with only gifts aren't ordered again.
  const wanted = lines.filter(({ itemUseQty }) => itemUseQty > 0);
  const details = await renewed(wanted, getSession().user.clientFid, (line, goods) => goods && todaysLine(line, goods));
  await clearCart();
  changeBooking(cart, { details, ...templateIn(order) });
  return true;
}

/** Continues the order in the cart, so that goods can be added. The order stays locked as long as the cart holds it. */
export async function continueOrder(booking: Booking): Promise<boolean> {
  if (!(await mayReplace({ slice: bookingSlice }))) return false;
  // The seller may have changed the order since it was opened.
  await renewOpened(booking);
  const state = booking.get();
  const { order: saved } = storedState(booking);
  const details = await savedLines(state.order);
  // The open attempt of an earlier save is dropped. Its changes are either stored already or sent with the cart.
  const order = { ...state.order, details, opened: sharedPart(saved), attempt: undefined };
  cart.set({ ...state, scanedItem: undefined, order });
  await holdCart();
  markStored(booking);
  return true;
}
