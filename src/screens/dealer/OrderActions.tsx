import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { markStored, useDocumentIfOpen } from '#/documents/openDocument';
import { useSharePdf } from '#/documents/useSharePdf';
import { authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE, type Booking, isBookingVoid, useBookingOrder } from '#/trade/wholesale/booking/booking';
import { deleteBooking, voidBooking } from '#/trade/wholesale/booking/bookingSteps';
import { wholesaleSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { CLAIM_EDIT } from '#/trade/wholesale/claim/claim';
import { beginClaimOfOrder } from '#/trade/wholesale/claim/openClaim';
import { isClientOrderPending } from '#/trade/wholesale/portal/clientOrder';
import { beginClientOrder, cart, useIsInCart } from '#/trade/wholesale/portal/dealerCart';
import { openDealerTab } from '#/trade/wholesale/portal/dealerTabs';
import { continueOrder } from '#/trade/wholesale/portal/orderToCart';
import { shareWholesaleOrder } from '#/trade/wholesale/wholesaleService';

/** What can be done with the order as a whole, once it is open. */
export function OrderActions() {
  const booking = useDocumentIfOpen(wholesaleSlice);
  return booking?.key ? <Actions booking={booking} /> : null;
}

function Actions({ booking }: { booking: Booking }) {
  const order = useBookingOrder(booking);
  const privileges = useSession(({ user }) => user.privileges);
  const { orderFid } = order;
  const isInCart = useIsInCart(order);

  const leave = () => {
    markStored(booking);
    // The cart can't go on with an order that isn't there any more.
    if (cart.get().order.orderFid === orderFid) void beginClientOrder();
    openDealerTab('dealer/orders');
  };
  const { run: remove } = useRequest(deleteBooking, { onSuccess: leave });
  const { run: makeVoid } = useRequest(voidBooking, { onSuccess: leave });
  const { run: goOn } = useRequest(() => continueOrder(booking), {
    toast: $t({ defaultMessage: '加载中' }),
    onSuccess: (isThere) => isThere && openDealerTab('dealer/goods'),
  });
  const share = useSharePdf(() => shareWholesaleOrder({ orderFids: [orderFid], withPosImage: true }));
  const { run: complain } = useRequest(beginClaimOfOrder);
  const hasArrived = order.details.some(({ itemSaleQty }) => !!itemSaleQty);
  const asking = (question: string, act: (orderFid: string) => unknown) => async () => {
    if (await confirm(question)) act(orderFid);
  };

  const actions = [
    isClientOrderPending(order) && {
      title: $t({ defaultMessage: '删除' }),
      onPress: asking($t({ defaultMessage: '请确认是否删除当前订单?' }), remove),
    },
    !isClientOrderPending(order) &&
      !isBookingVoid(order) &&
      authUser(privileges, '批发订单中止') && {
        title: $t({ defaultMessage: '作废' }),
        onPress: asking($t({ defaultMessage: '请确认是否作废当前订单?' }), makeVoid),
      },
    isClientOrderPending(order) &&
      !isInCart && { title: $t({ defaultMessage: '继续添加' }), onPress: () => void goOn() },
    authUser(privileges, BOOKING_PRICE) && { title: $t({ defaultMessage: '下载分享' }), onPress: share },
    hasArrived &&
      authUser(privileges, CLAIM_EDIT) && {
        title: $t({ defaultMessage: '申请售后' }),
        onPress: () => void complain(order),
      },
  ];
  return <HeaderOperators actions={actions.filter((action) => action !== false)} />;
}
