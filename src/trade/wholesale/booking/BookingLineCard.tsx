import { OrderItem } from '#/components/goods/OrderItem';
import { getBarcode } from '#/services/goods/barcode';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE, type Booking, removeBookingLine } from '#/trade/wholesale/booking/booking';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

interface Props {
  booking: Booking;
  line: WholesaleLine;
  /** Without it the line is only shown. */
  isEditable: boolean;
}

/** A line of a wholesale order. A press opens it. */
export const BookingLineCard = ({ booking, line, isEditable }: Props) => (
  <OrderItem
    editable={false}
    disabled={!isEditable}
    showAvatar={false}
    itemName={line.itemName}
    numberOfLines={2}
    itemUsePrice={line.itemUsePrice}
    itemMoney={line.itemMoney}
    itemUseUnit={line.itemUseUnit}
    itemUseQty={line.itemUseQty}
    itemQty={line.itemQty}
    itemUnit={line.itemUnit}
    itemPresentUseQty={line.itemPresentUseQty}
    itemPresentUseUnit={line.itemPresentUnit}
    itemMemo={line.itemMemo}
    priceAuthority={BOOKING_PRICE}
    extra={[
      $t({ defaultMessage: '条码：{barcode}' }, { barcode: getBarcode(line.itemBarcodes) || (line.itemBarcode ?? '') }),
    ]}
    onPress={() =>
      navigate(isEditable ? 'whs/wholesale/detail' : 'whs/wholesale-orders/order-detail', {
        item: line,
        doc: booking.key,
      })
    }
    onRemove={() => removeBookingLine(booking, line)}
  />
);
