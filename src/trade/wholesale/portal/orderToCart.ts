import { confirm } from '#/components/overlay/ask';
import { markStored } from '#/documents/openDocument';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Booking, changeBooking } from '#/trade/wholesale/booking/booking';
import { linesToOrderAgain } from '#/trade/wholesale/booking/linesAgain';
import { cart, clearCart, holdCart, savedLines } from '#/trade/wholesale/portal/dealerCart';
import { hasTemplates } from '#/trade/wholesale/portal/dealerGoods';
import { renewed, todaysLine } from '#/trade/wholesale/portal/todaysLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

/** What is asked before something else takes the place of the cart's goods. */
const replacesCart = (): string | undefined =>
  cart.get().order.details.length > 0
    ? $t({ defaultMessage: '购物车中还有未提交的商品，继续会将其清除，是否继续?' })
    : undefined;

/** Puts the goods of an order into the cart, as a new order at today's prices. True once they are there. */
export async function orderIntoCart(order: WholesaleOrder): Promise<boolean> {
  const lines = await linesToOrderAgain(order, replacesCart());
  if (!lines) return false;
  const details = await renewed(lines, getSession().user.clientFid, (line, goods) => goods && todaysLine(line, goods));
  await clearCart();
  const { clientRequestTimeFoodId } = order;
  changeBooking(cart, {
    details,
    clientRequestTimeFoodId: hasTemplates() ? clientRequestTimeFoodId : undefined,
  });
  return true;
}

/** Makes the order the cart, so that goods can be added to it. It stays locked until the cart is sent or cleared. */
export async function continueOrder(booking: Booking): Promise<boolean> {
  const question = replacesCart();
  if (question && !(await confirm(question))) return false;
  const state = booking.get();
  const details = await savedLines(state.order);
  cart.set({ ...state, scanedItem: undefined, order: { ...state.order, details } });
  await holdCart();
  markStored(booking);
  return true;
}
