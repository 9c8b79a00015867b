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

/**
 * Reads an order again before an action, as the client may have paid since. For a deleted order the action itself
 * reports the fault.
 */
export const readsAgain: BookingCheck = async (order) => ({
  doc: await getWholesaleOrder(order.orderFid).catch((error) => {
    if (!isMissing(error)) throw error;
    return order;
  }),
  next: 'goOn',
});

/**
 * Refuses to delete a paid order, as its payment couldn't be traced afterwards. The client has to contact the branch.
 */
export const isUnpaid: BookingCheck = ({ wholesaleBookPayMoney }) =>
  !wholesaleBookPayMoney || $t({ defaultMessage: '订单已付款，请联系门店删除' });

/** Asks before an order is deleted or voided, and shows the amount paid for it. */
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

/** Voids an audited order. */
export const voidBooking = once(
  (wholesaleBookFid: string) => voidWholesaleOrder({ wholesaleBookFid }),
  async (wholesaleBookFid) => isBookingVoid(await getWholesaleOrder(wholesaleBookFid)),
);

/** Marks an order as paid by the client. */
export const confirmPaid = once(
  (wholesaleBookFid: string) => confirmWholesalePayment({ wholesaleBookFid }),
  async (wholesaleBookFid) => !!(await getWholesaleOrder(wholesaleBookFid)).wholesaleBookEnablePayConfirm,
);
