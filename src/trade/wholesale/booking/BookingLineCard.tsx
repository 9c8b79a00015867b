import { navigate } from '#/services/navigation/rootNavigation';
import { BOOKING_PRICE, type Booking, removeBookingLine } from '#/trade/wholesale/booking/booking';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  booking: Booking;
  line: WholesaleLine;
  /** Whether a press opens the line to edit it. Otherwise the line is read-only. */
  isEditable: boolean;
}

export const BookingLineCard = ({ booking, line, isEditable }: Props) => (
  <WholesaleLineCard
    line={line}
    itemQty={line.itemQty}
    editable={false}
    disabled={!isEditable}
    priceAuthority={BOOKING_PRICE}
    barcode={line.itemBarcodes || line.itemBarcode}
    onPress={() =>
      navigate(isEditable ? 'whs/wholesale/detail' : 'whs/wholesale-orders/order-detail', {
        item: line,
        doc: booking.key,
      })
    }
    onRemove={() => removeBookingLine(booking, line)}
  />
);
