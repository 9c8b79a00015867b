import { isGone, once } from '#/documents/takeOnce';
import { isBookingVoid } from '#/trade/wholesale/booking/booking';
import {
  confirmWholesalePayment,
  deleteWholesaleOrder,
  getWholesaleOrder,
  voidWholesaleOrder,
} from '#/trade/wholesale/wholesaleService';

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
