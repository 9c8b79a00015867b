import { deleteOnce, takeOnce } from '#/documents/takeOnce';
import { isVoid } from '#/trade/wholesale/booking';
import {
  confirmWholesalePayment,
  deleteWholesaleOrder,
  getWholesaleOrder,
  voidWholesaleOrder,
} from '#/trade/wholesale/wholesaleService';

/** Deletes a saved order, also when an earlier try had no reply. */
export const deleteBooking = (wholesaleBookFid: string): Promise<void> =>
  deleteOnce(deleteWholesaleOrder({ wholesaleBookFid }), () => getWholesaleOrder(wholesaleBookFid));

/** Makes an audited order void, also when an earlier try had no reply. */
export const voidBooking = (wholesaleBookFid: string) =>
  takeOnce(voidWholesaleOrder({ wholesaleBookFid }), async () => isVoid(await getWholesaleOrder(wholesaleBookFid)));

/** Notes that the client has paid, also when an earlier try had no reply. */
export const confirmPaid = (wholesaleBookFid: string) =>
  takeOnce(
    confirmWholesalePayment({ wholesaleBookFid }),
    async () => !!(await getWholesaleOrder(wholesaleBookFid)).wholesaleBookEnablePayConfirm,
  );
