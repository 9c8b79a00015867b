import { confirmKnowing } from '#/documents/auditQuestion';
import type { DocumentCheck } from '#/documents/savedKind';
import { isGone, isMissing, once } from '#/documents/takeOnce';
import { moneyText } from '#/services/numbers/moneyText';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE, isBookingVoid } from '#/trade/wholesale/booking/booking';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import {
  confirmWholesalePayment,
  deleteWholesaleOrder,
  getWholesaleOrder,
  voidWholesaleOrder,
} from '#/trade/wholesale/wholesaleService';

type BookingCheck = DocumentCheck<WholesaleOrder, void>;

/** The client may have paid for an order since it was opened. One that is gone is left to the step, which finds out. */
export const readsAgain: BookingCheck = async (order) => ({
  doc: await getWholesaleOrder(order.orderFid).catch((error) => {
    if (!isMissing(error)) throw error;
    return order;
  }),
  next: 'goOn',
});

/** Nothing is left of a deleted order that tells of its payment: clients leave one that is paid to the seller. */
export const isUnpaid: BookingCheck = ({ wholesaleBookPayMoney }) =>
  !wholesaleBookPayMoney || $t({ defaultMessage: '订单已付款，请联系门店删除' });

/** Asks before an order is given up, and says what was paid for it. */
export const asksToGiveUp =
  (question: string): BookingCheck =>
  ({ wholesaleBookPayMoney: paid }) => {
    const money = may(BOOKING_PRICE) ? moneyText(paid) : '***';
    return confirmKnowing(question, {
      warnings: [!!paid && $t({ defaultMessage: '该订单已付款¥{money}' }, { money })],
    });
  };

export const deleteBooking = once(
  (wholesaleBookFid: string) => deleteWholesaleOrder({ wholesaleBookFid }),
  isGone(getWholesaleOrder),
);

/** Makes an audited order void. */
export const voidBooking = once(
  (wholesaleBookFid: string) => voidWholesaleOrder({ wholesaleBookFid }),
  async (wholesaleBookFid) => isBookingVoid(await getWholesaleOrder(wholesaleBookFid)),
);

/** Notes that the client has paid. */
export const confirmPaid = once(
  (wholesaleBookFid: string) => confirmWholesalePayment({ wholesaleBookFid }),
  async (wholesaleBookFid) => !!(await getWholesaleOrder(wholesaleBookFid)).wholesaleBookEnablePayConfirm,
);
