import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { Loaded } from '#/components/page/Loaded';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor } from '#/documents/LineEditor';
import { LineMemo } from '#/documents/LineMemo';
import { giftField, lineFields, unitChoice } from '#/documents/lineFields';
import { useLineEdit } from '#/services/documents/useLineEdit';
import type { DocumentParams } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  BOOKING_PRICE,
  type Booking,
  EDIT_BOOKING_PRICE,
  removeBookingLine,
  saveBookingLine,
  savedQtyOf,
  useBooking,
} from '#/trade/wholesale/booking/booking';
import { goodsOf } from '#/trade/wholesale/booking/bookingGoods';
import { bookedAs } from '#/trade/wholesale/booking/bookingLines';
import { bookingProblem } from '#/trade/wholesale/booking/bookingQuantityRules';
import { wholesaleGoodsFacts } from '#/trade/wholesale/goodsFacts';
import { isPriceAllowed } from '#/trade/wholesale/lowestPrice';
import {
  createWholesaleLine,
  orderedUnits,
  refreshed,
  type WholesaleGoods,
  type WholesaleLine,
} from '#/trade/wholesale/wholesaleLines';
import { atWholesalePolicyPrice } from '#/trade/wholesale/wholesalePrices';

/** Pressed or scanned goods, or a line of the order. */
export type Params = DocumentParams &
  ({ goods: WholesaleGoods; item?: WholesaleLine } | { item: WholesaleLine; goods?: undefined });

interface Props extends ScreenProps<Params> {
  booking: Booking;
  line: WholesaleLine;
  goods: WholesaleGoods;
}

/** Edits one line of a booking. */
function BookingLine({ navigation, booking, line: opened, goods }: Props) {
  const setting = useSession((state) => state.setting);
  const user = useSession((state) => state.user);
  const { line, setLine, change, problem: quantityProblem } = useLineEdit(opened, bookedAs(goods));
  const units = orderedUnits(goods, setting, user);

  const { run: confirmLine } = useRequest(async () => {
    const isTyped = line.hasOwnPrice && line.itemPrice !== opened.itemPrice;
    if (isTyped && !(await isPriceAllowed(line, booking.get().order, change.price))) return;
    const isNothing = !line.itemUseQty && !line.itemPresentUseQty;
    const before = { ...opened, savedQty: savedQtyOf(opened, booking.get()) };
    const problem = quantityProblem ?? (isNothing ? undefined : bookingProblem(line, goods, setting, before));
    if (problem) return Modal.error(problem);
    if (isNothing) removeBookingLine(booking, opened);
    else saveBookingLine(booking, line);
    navigation.goBack();
  });

  return (
    <LineEditor
      head={
        <GoodsHead
          line={line}
          goods={goods}
          numberOfLines={2}
          extra={wholesaleGoodsFacts(
            { goods: { ...goods, itemBarcode: line.itemBarcode || goods.itemBarcode }, line, setting, user },
            [['itemBarcode']],
          )}
        />
      }
      fields={[
        ...lineFields(line, change, {
          quantityTitle: $t({ defaultMessage: '订货数量' }),
          unit: unitChoice(line, change, units),
          hidden: !may(BOOKING_PRICE),
          pricesEditable: may(EDIT_BOOKING_PRICE),
        }),
        giftField(line, change, units),
      ]}
      entered={refreshed(line, goods)}
      onConfirm={() => confirmLine()}
    >
      <LineMemo line={line} onChange={setLine} />
    </LineEditor>
  );
}

/** Returns the given line, or a new one, which is only stored when it is confirmed. */
async function load(booking: Booking, { goods: given, item }: Params) {
  const { order } = booking.get();
  const goods = given ?? (await goodsOf(order, item.itemNum));
  if (!goods) throw new Error($t({ defaultMessage: '未查询到相关商品, 请稍后再试' }));
  const { setting, user } = getSession();
  const line = item ?? atWholesalePolicyPrice(createWholesaleLine(goods, setting, user));
  return { goods, line: { itemPresentUnit: '', ...line } };
}

function BookingLineScreen(props: ScreenProps<Params>) {
  const booking = useBooking();
  const { params } = props.route;
  const line = useLoad(() => load(booking, params), [booking, params]);
  return <Loaded from={line}>{(loaded) => <BookingLine {...props} {...loaded} booking={booking} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale/detail',
  component: BookingLineScreen,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
