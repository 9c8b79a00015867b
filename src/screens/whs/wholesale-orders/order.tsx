import { DocumentScreen } from '#/documents/DocumentScreen';
import { savedAs, showDone } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import type { SavedKind } from '#/documents/savedKind';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { BookingActions } from '#/screens/whs/wholesale-orders/BookingActions';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { BookingFooter } from '#/trade/wholesale/booking/BookingFooter';
import { BookingHead } from '#/trade/wholesale/booking/BookingHead';
import { BookingLineCard } from '#/trade/wholesale/booking/BookingLineCard';
import {
  BOOKING_RIGHTS,
  type Booking,
  bookingState,
  mayEditBooking,
  useBookingOrder,
} from '#/trade/wholesale/booking/booking';
import { arrivesInTime, asksPlainly, hasBookingPrices } from '#/trade/wholesale/booking/bookingChecks';
import type { BookingState } from '#/trade/wholesale/booking/wholesaleDrafts';
import { bookingKind, bookingOpening } from '#/trade/wholesale/booking/wholesaleKinds';
import { saveActions } from '#/trade/wholesale/saveActions';
import { wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';
import type { SavedWholesaleOrder } from '#/trade/wholesale/wholesaleService';

export interface Params {
  id: string;
}

const savedBookingKind: SavedKind<BookingState, SavedWholesaleOrder> = {
  ...bookingKind,
  checks: [arrivesInTime, hasBookingPrices, asksPlainly],
};

function SavedBooking({ booking }: { booking: Booking }) {
  const order = useBookingOrder(booking);
  const { details } = order;
  const isPending = order.state.stateCode === 1;
  const isEditable = mayEditBooking(order);
  const submit = useDocumentSubmit(savedBookingKind, booking, (saved) =>
    showDone('whs/wholesale-orders/orders', {
      document: savedAs(booking, saved, (id) => navigate('whs/wholesale-orders/order', { id })),
    }),
  );
  return (
    <DocumentScreen
      lines={details}
      extraData={isEditable}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) => <BookingLineCard booking={booking} line={line} isEditable={isEditable} />}
      head={
        <BookingHead
          booking={booking}
          isEditable={isEditable}
          facts={[
            [$t({ defaultMessage: '订单号' }), order.orderFid],
            [$t({ defaultMessage: '单据状态' }), bookingState(order).text],
            [$t({ defaultMessage: '制单人' }), joined(' ', order.orderCreator, order.orderCreateTime)],
            !isPending &&
              !!order.orderAuditor && [
                $t({ defaultMessage: '审核人' }),
                joined(' ', order.orderAuditor, order.orderAuditTime),
              ],
          ]}
        />
      }
      footer={
        <BookingFooter
          booking={booking}
          actions={isPending ? saveActions({ rights: BOOKING_RIGHTS, submit, isEmpty: details.length === 0 }) : []}
        />
      }
    />
  );
}

const BookingReview = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => bookingOpening({ orderFid: route.params.id })}>
    {(booking) => <SavedBooking booking={booking} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-orders/order',
  component: BookingReview,
  options: { title: $t({ defaultMessage: '订单明细' }), headerRight: () => <BookingActions /> },
});
