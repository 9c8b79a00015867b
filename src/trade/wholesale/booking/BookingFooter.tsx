import type { ComponentProps } from 'react';
import { useDocumentState } from '#/documents/documentStore';
import { BOOKING_PRICE, type Booking, useBookingOrder } from '#/trade/wholesale/booking/booking';
import { orderTotals } from '#/trade/wholesale/portal/cartMoney';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';

interface Props extends Pick<ComponentProps<typeof WholesaleFooter>, 'actions' | 'hidable'> {
  booking: Booking;
}

/** The totals of a wholesale order including freight, with its actions. */
export function BookingFooter({ booking, ...more }: Props) {
  const { details } = useBookingOrder(booking);
  const freight = useDocumentState(booking, (state) => orderTotals(state).freight);
  return <WholesaleFooter {...more} lines={details} priceRight={BOOKING_PRICE} freight={freight} />;
}
