import type { ComponentProps } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useDocumentState } from '#/documents/documentStore';
import { orderStatistic } from '#/services/documents/statistics';
import { useMay } from '#/services/rights/may';
import { BOOKING_PRICE, type Booking, useBookingOrder } from '#/trade/wholesale/booking/booking';
import { orderTotals } from '#/trade/wholesale/portal/cartMoney';

interface Props extends Pick<ComponentProps<typeof ActionFooter>, 'actions'> {
  booking: Booking;
}

/** The totals of a wholesale order with its freight, and what can be done with it. */
export function BookingFooter({ booking, actions }: Props) {
  const { details } = useBookingOrder(booking);
  const freight = useDocumentState(booking, (state) => orderTotals(state).freight);
  const mayPrice = useMay(BOOKING_PRICE);
  const { money, count, amount, present } = orderStatistic(details);
  return (
    <ActionFooter
      money={mayPrice ? money : '***'}
      freight={freight}
      count={count}
      amount={amount}
      present={present}
      actions={actions}
    />
  );
}
