import dayjs, { type Dayjs } from 'dayjs';
import { draftOf } from '#/documents/documentStore';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { type BookingState, bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleClientMoney } from '#/trade/wholesale/wholesaleService';

export const BOOKING_TIME = 'YYYY-MM-DD HH:mm:ss';

/** Returns the delivery day for an order placed now. */
export const bookingDeliveryDay = ({ requestTransferDay }: Pick<Setting, 'requestTransferDay'>, now = dayjs()): Dayjs =>
  now.startOf('day').add(requestTransferDay || 0, 'day');

/** Returns the delivery hours, if the account set has them. */
export function deliveryWindow(
  { enableWholesaleDay, wholesaleDay, wholesaleTime }: Setting,
  now = dayjs(),
): Pick<WholesaleOrder, 'startTime' | 'endTime'> {
  if (!enableWholesaleDay) return { startTime: undefined, endTime: undefined };
  const start = now.add(wholesaleDay || 1, 'day');
  return {
    startTime: start.format(BOOKING_TIME),
    endTime: start.add(wholesaleTime || 30, 'minute').format(BOOKING_TIME),
  };
}

type Freight = Pick<BookingState, 'fixedFreight' | 'feeType'>;

/** Returns the freight of a client's order: an amount, or a share of its money. */
export async function freightOf(client: Pick<WholesaleOrder, 'branchNum' | 'clientFid'>): Promise<Freight> {
  if (getSession().setting.mallOrderEnableLogisticsFreight) return { fixedFreight: 0, feeType: '' };
  const { branchNum, clientFid } = client;
  const money = await getWholesaleClientMoney({ branchNum, clientFid });
  return { fixedFreight: money?.fixedFreight ?? 0, feeType: money?.type ?? '' };
}

type Client = 'clientFid' | 'clientName' | 'regionNum' | 'clientRequestTimeFoodId';
type Given = Pick<WholesaleOrder, Client | 'branchNum' | 'storehouseNum' | 'storehouseName'> & Partial<WholesaleOrder>;

/** Starts a new order, which replaces the unfinished one. */
export function beginBooking(given: Given, freight: Freight): void {
  const { setting, user } = getSession();
  const { initialState } = bookingSlice;
  const order: WholesaleOrder = {
    ...initialState.order,
    orderCreator: user.userName,
    orderAuditor: user.userName,
    orderSeller: user.userName,
    deadline: bookingDeliveryDay(setting).format(BOOKING_TIME),
    ...given,
  };
  draftOf(bookingSlice).set({ ...initialState, ...freight, order });
}
