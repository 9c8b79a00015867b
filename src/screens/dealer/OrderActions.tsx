import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { WhenOpen } from '#/documents/openDocument';
import type { Step } from '#/documents/steps';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { useSharePdf } from '#/documents/useSharePdf';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE, type Booking, isBookingVoid, useBookingOrder } from '#/trade/wholesale/booking/booking';
import { asksToGiveUp, deleteBooking, isUnpaid, readsAgain, voidBooking } from '#/trade/wholesale/booking/bookingSteps';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { beginClaimOfOrder } from '#/trade/wholesale/claim/openClaim';
import { isClientOrderPending } from '#/trade/wholesale/portal/clientOrder';
import { beginClientOrder, cart, useIsInCart } from '#/trade/wholesale/portal/dealerCart';
import { openDealerTab } from '#/trade/wholesale/portal/dealerTabs';
import { continueOrder } from '#/trade/wholesale/portal/orderToCart';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { shareWholesaleOrder } from '#/trade/wholesale/wholesaleService';

/** The actions of an opened order. */
export const OrderActions = () => (
  <WhenOpen slice={bookingSlice}>{(booking) => booking.key && <Actions booking={booking} />}</WhenOpen>
);

function Actions({ booking }: { booking: Booking }) {
  const order = useBookingOrder(booking);
  const { orderFid } = order;
  const isInCart = useIsInCart(order);

  // Removes a deleted order from the cart.
  const leave = () => {
    if (cart.get().order.orderFid === orderFid) void beginClientOrder();
    openDealerTab('dealer/orders');
  };
  const entryOf = useMenuSteps(booking);
  const remove: Step<WholesaleOrder> = {
    text: $t({ defaultMessage: '删除' }),
    isOffered: isClientOrderPending,
    // The order may be paid on another device while the dialog is open.
    checks: [isUnpaid, asksToGiveUp($t({ defaultMessage: '请确认是否删除当前订单?' })), readsAgain, isUnpaid],
    act: () => deleteBooking(orderFid),
    after: leave,
  };
  const makeVoid: Step<WholesaleOrder> = {
    text: $t({ defaultMessage: '作废' }),
    isOffered: (now) => !isClientOrderPending(now) && !isBookingVoid(now) && may('批发订单中止'),
    checks: [readsAgain, asksToGiveUp($t({ defaultMessage: '请确认是否作废当前订单?' }))],
    act: () => voidBooking(orderFid),
    after: leave,
  };
  const { run: goOn } = useRequest(() => continueOrder(booking), {
    toast: $t({ defaultMessage: '加载中' }),
    onSuccess: (isThere) => isThere && openDealerTab('dealer/goods'),
  });
  const share = useSharePdf(() => shareWholesaleOrder({ orderFids: [orderFid], withPosImage: true }));
  const { run: complain } = useRequest(beginClaimOfOrder);
  const hasArrived = order.details.some(({ itemSaleQty }) => !!itemSaleQty);

  const actions = [
    entryOf(remove, order),
    entryOf(makeVoid, order),
    isClientOrderPending(order) &&
      !isInCart && { title: $t({ defaultMessage: '继续添加' }), onPress: () => void goOn() },
    may(BOOKING_PRICE) && share,
    hasArrived &&
      may('售后申请') && {
        title: $t({ defaultMessage: '申请售后' }),
        onPress: () => void complain(order),
      },
  ];
  return <HeaderOperators actions={actions} />;
}
