import { navigate } from '#/services/navigation/rootNavigation';
import { BOOKING_PRICE, type Booking, removeBookingLine } from '#/trade/wholesale/booking/booking';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  booking: Booking;
  line: WholesaleLine;
  /** Without it the line is only shown. */
  isEditable: boolean;
}

/** A line of a wholesale order. A press opens it. */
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
