import { HeaderClear } from '#/components/header/HeaderClear';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { savedAs, showResult } from '#/documents/resultPage';
import type { SavedKind } from '#/documents/savedKind';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BookingFooter } from '#/trade/wholesale/booking/BookingFooter';
import { BookingHead } from '#/trade/wholesale/booking/BookingHead';
import { BookingLineCard } from '#/trade/wholesale/booking/BookingLineCard';
import { BOOKING_RIGHTS, useBooking, useBookingOrder } from '#/trade/wholesale/booking/booking';
import {
  arrivesInTimeWhenAudited,
  asksWithBookingMoney,
  fitsCentre,
  hasBookingPrices,
} from '#/trade/wholesale/booking/bookingChecks';
import { type BookingState, bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { bookingKind } from '#/trade/wholesale/booking/wholesaleKinds';
import { cartAmountText } from '#/trade/wholesale/portal/cartMoney';
import { saveActions } from '#/trade/wholesale/saveActions';
import { wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';
import type { SavedWholesaleOrder } from '#/trade/wholesale/wholesaleService';

const newBookingKind: SavedKind<BookingState, SavedWholesaleOrder> = {
  ...bookingKind,
  checks: [arrivesInTimeWhenAudited, hasBookingPrices, asksWithBookingMoney, fitsCentre],
};

function BookingOrder() {
  const booking = useBooking();
  const { details } = useBookingOrder(booking);
  const submit = useDocumentSubmit(newBookingKind, booking, (saved) =>
    showResult({
      title: $t({ defaultMessage: '提交成功' }),
      document: savedAs(booking, saved, (id) => navigate('whs/wholesale-orders/order', { id })),
      message: cartAmountText(saved.doc),
      again: { text: $t({ defaultMessage: '继续批发' }), route: 'whs/wholesale/preselect' },
      clear: saved.clear,
    }),
  );
  return (
    <DocumentScreen
      lines={details}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) => <BookingLineCard isEditable booking={booking} line={line} />}
      head={<BookingHead isEditable booking={booking} />}
      footer={
        <BookingFooter
          booking={booking}
          actions={saveActions({ rights: BOOKING_RIGHTS, submit, isEmpty: details.length === 0 })}
        />
      }
    />
  );
}

function ClearLines() {
  const booking = useBooking();
  const { details } = useBookingOrder(booking);
  return <HeaderClear amount={details.length} clear={() => booking.dispatch(bookingSlice.actions.clearItems())} />;
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale/order',
  component: BookingOrder,
  options: { title: $t({ defaultMessage: '订货清单' }), headerRight: () => <ClearLines /> },
});
