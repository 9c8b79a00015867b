import { confirmKnowing } from '#/documents/auditQuestion';
import type { DocumentCheck } from '#/documents/savedKind';
import { isGone, once } from '#/documents/takeOnce';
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

/** Asks before an order is given up. Its client may have paid for it, also since it was opened. */
export const asksToGiveUp =
  (question: string): DocumentCheck<WholesaleOrder, void> =>
  async (order) => {
    // One that is gone can't be read: the step itself finds out.
    const doc = await getWholesaleOrder(order.orderFid).catch(() => order);
    const { wholesaleBookPayMoney: paid } = doc;
    const money = may(BOOKING_PRICE) ? moneyText(paid) : '***';
    const warnings = [!!paid && $t({ defaultMessage: '该订单已付款¥{money}' }, { money })];
    return (await confirmKnowing(question, { warnings })) && { doc, next: 'goOn' };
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
