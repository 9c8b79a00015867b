import { HeaderOrder } from '#/components/header/HeaderOrder';
import { Toast } from '#/components/overlay/Toast';
import { scanItem } from '#/devices/scanner/scanItem';
import { useDocumentState } from '#/documents/documentStore';
import { ScanEntry } from '#/documents/ScanEntry';
import type { LineChange } from '#/services/documents/lineRules';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { round, sum } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  BOOKING_PRICE,
  type Booking,
  EDIT_BOOKING_PRICE,
  removeBookingLine,
  saveBookingLine,
  useBooking,
  useBookingOrder,
} from '#/trade/wholesale/booking/booking';
import { findScannedBookingGoods } from '#/trade/wholesale/booking/bookingGoods';
import { changeBooked } from '#/trade/wholesale/booking/bookingLines';
import { isSoldOut, scannedQuantity } from '#/trade/wholesale/booking/bookingQuantityRules';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { ScannedMoney, ScannedPrice } from '#/trade/wholesale/ScannedPrice';
import {
  createWholesaleLine,
  refreshed,
  scannedWholesaleLine,
  type WholesaleGoods,
  type WholesaleLine,
} from '#/trade/wholesale/wholesaleLines';
import { adjustedTo } from '#/trade/wholesale/wholesaleQuantityRules';

/** Returns the line with the largest possible part of the wanted quantity, and shows the reason if that is less. */
function counted(line: WholesaleLine, wanted: number) {
  const { quantity, message } = scannedQuantity(wanted, line, getSession().setting);
  if (message) Toast.fail(message);
  return { ...changeBooked(line, { useQty: quantity }), message };
}

/** Adds one step of the goods. */
function addScanned(booking: Booking, goods: WholesaleGoods, itemBarcode: string): void {
  const { setting, user } = getSession();
  const known = scannedWholesaleLine(booking.get().order.details, goods, itemBarcode);
  // The line of a repeated order lacks today's limits and stock.
  const line = known ? refreshed(known, goods) : createWholesaleLine(goods, setting, user);
  const step = line.itemWholesaleMultiple || 1;
  const { line: scanedItem } = counted({ ...line, itemBarcode }, sum([line.itemUseQty, step]));
  booking.dispatch(bookingSlice.actions.setState({ scanedItem }));
  if (scanedItem.itemUseQty > 0) saveBookingLine(booking, scanedItem);
}

function BookingScan() {
  const booking = useBooking();
  const order = useBookingOrder(booking);
  const setting = useSession((state) => state.setting);
  const line = useDocumentState(
    booking,
    ({ order, scanedItem }) =>
      scanedItem && (order.details.find((each) => each.orderDetailNum === scanedItem.orderDetailNum) ?? scanedItem),
  );

  const changeQuantity = (wanted: number) => {
    if (!line) return;
    const { line: changed, message } = counted(line, wanted);
    if (!message && round(changed.itemUseQty, 3) !== round(wanted, 3))
      Toast.info(adjustedTo(changed.itemUseQty, line.itemUseUnit));
    if (changed.itemUseQty === line.itemUseQty) return;
    if (changed.itemUseQty > 0) saveBookingLine(booking, changed);
    else removeBookingLine(booking, line);
  };
  /** A line without a quantity isn't in the order yet, so its price is only stored on this screen. */
  const price = (typed: LineChange) => {
    if (!line) return;
    const { line: priced } = changeBooked(line, typed);
    if (priced.itemUseQty > 0) saveBookingLine(booking, priced);
    else booking.dispatch(bookingSlice.actions.setState({ scanedItem: priced }));
  };

  const seesPrices = may(BOOKING_PRICE);
  const priced = { line, buyer: order, mayEdit: may(EDIT_BOOKING_PRICE), onChange: price };

  return (
    <ScanEntry
      line={line}
      goods={
        line && isSoldOut(line, setting)
          ? { ...line, itemName: `${$t({ defaultMessage: '【缺货】' })}${line.itemName}` }
          : line
      }
      quantityTitle={$t({ defaultMessage: '订货数量' })}
      onChangeQuantity={changeQuantity}
      price={seesPrices && <ScannedPrice {...priced} />}
      below={seesPrices && <ScannedMoney {...priced} />}
      onScan={(code) =>
        scanItem(
          findScannedBookingGoods(booking.get().order, code),
          (goods) => addScanned(booking, goods as WholesaleGoods, code),
          code,
          { multiple: true },
        )
      }
    />
  );
}

function OpenOrder() {
  const { details } = useBookingOrder(useBooking());
  return <HeaderOrder amount={details.length} onPress={() => navigate('whs/wholesale/order')} />;
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale/scan-result',
  component: BookingScan,
  options: { title: $t({ defaultMessage: '批发订货' }), headerRight: () => <OpenOrder /> },
});
