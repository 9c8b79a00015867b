import dayjs, { type Dayjs } from 'dayjs';
import { draftOf } from '#/documents/documentStore';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import { type BookingState, bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleClientMoney } from '#/trade/wholesale/wholesaleService';

export const BOOKING_TIME = 'YYYY-MM-DD HH:mm:ss';

/** The day on which goods that are ordered now are delivered. */
export const bookingDeliveryDay = ({ requestTransferDay }: Pick<Setting, 'requestTransferDay'>, now = dayjs()): Dayjs =>
  now.startOf('day').add(requestTransferDay || 0, 'day');

/** The time in which they are, where the account set delivers in windows. */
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

/** What a client pays for the delivery of one order: an amount, or a share of its money. */
export async function freightOf(client: Pick<WholesaleOrder, 'branchNum' | 'clientFid'>): Promise<Freight> {
  if (getSession().setting.mallOrderEnableLogisticsFreight) return { fixedFreight: 0, feeType: '' };
  const { branchNum, clientFid } = client;
  const money = await getWholesaleClientMoney({ branchNum, clientFid });
  return { fixedFreight: money?.fixedFreight ?? 0, feeType: money?.type ?? '' };
}

type Client = 'clientFid' | 'clientName' | 'regionNum' | 'clientRequestTimeFoodId';
type Given = Pick<WholesaleOrder, Client | 'branchNum' | 'storehouseNum' | 'storehouseName'> & Partial<WholesaleOrder>;

/** A new order takes the place of the unfinished one. */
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
