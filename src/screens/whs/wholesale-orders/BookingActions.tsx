import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { confirmKnowing } from '#/documents/auditQuestion';
import { markStored, WhenOpen } from '#/documents/openDocument';
import { showDone } from '#/documents/resultPage';
import type { Step } from '#/documents/steps';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { useSharePdf } from '#/documents/useSharePdf';
import { bookAgain } from '#/screens/whs/wholesale-orders/orderAgain';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  BOOKING_PRICE,
  type Booking,
  changeBooking,
  mayEditBooking,
  useBookingOrder,
} from '#/trade/wholesale/booking/booking';
import {
  asksToGiveUp,
  confirmPaid,
  deleteBooking,
  readsAgain,
  voidBooking,
} from '#/trade/wholesale/booking/bookingSteps';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { cartAmountText } from '#/trade/wholesale/portal/cartMoney';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { shareWholesaleOrder } from '#/trade/wholesale/wholesaleService';

const VOID = 7;
const isAudited = ({ state }: WholesaleOrder): boolean => state.stateCode !== 1 && state.stateCode !== VOID;

/** The actions of an opened order. */
export const BookingActions = () => (
  <WhenOpen slice={bookingSlice}>{(booking) => <Actions booking={booking} />}</WhenOpen>
);

const backToList = () => navigate('whs/wholesale-orders/orders');

/**
 * Shows which document charges the client for a voided order. Only its button closes the dialog, so that it is read.
 */
const tellCharge = (number: string) =>
  Modal.alert(
    $t({ defaultMessage: '提示' }),
    $t({ defaultMessage: '作废成功，自动生成费用单{number}' }, { number }),
    [{ text: $t({ defaultMessage: '确定' }), onPress: backToList }],
    'error',
    { maskClosable: false },
  );

/** Shows the actions by the state of the order and the user's rights. */
function Actions({ booking }: { booking: Booking }) {
  const order = useBookingOrder(booking);
  const needsPayment = useSession(({ setting }) => setting.wholesaleBookEnablePayConfirm);
  const { orderFid: wholesaleBookFid } = order;
  const mayEdit = mayEditBooking(order);

  const { run: again } = useRequest(() => bookAgain(order), {
    onSuccess: (isBegun) => isBegun && navigate('whs/wholesale/goods'),
  });
  const share = useSharePdf(() => shareWholesaleOrder({ orderFids: [wholesaleBookFid], withPosImage: true }));
  const entryOf = useMenuSteps(booking);
  const mayVoid = may('批发订单中止');
  const makeVoid: Step<WholesaleOrder, Awaited<ReturnType<typeof voidBooking>>> = {
    text: $t({ defaultMessage: '作废' }),
    isOffered: (now) => isAudited(now) && mayVoid,
    checks: [readsAgain, asksToGiveUp($t({ defaultMessage: '请确认是否作废当前订单?' }))],
    act: ({ orderFid }) => voidBooking(orderFid),
    after: (_, charged) => (charged?.otherInoutRefBillNo ? tellCharge(charged.otherInoutRefBillNo) : backToList()),
  };
  const remove: Step<WholesaleOrder> = {
    text: $t({ defaultMessage: '删除' }),
    isOffered: mayEditBooking,
    checks: [readsAgain, asksToGiveUp($t({ defaultMessage: '请确认是否删除当前订单?' }))],
    act: ({ orderFid }) => deleteBooking(orderFid),
    after: () => showDone('whs/wholesale-orders/orders', { title: $t({ defaultMessage: '删除成功' }) }),
  };
  const confirmPayment: Step<WholesaleOrder> = {
    text: $t({ defaultMessage: '付款确认' }),
    isOffered: (now) => needsPayment && isAudited(now),
    checks: [
      () =>
        confirmKnowing($t({ defaultMessage: '请确认客户是否已付款?' }), {
          facts: [cartAmountText(booking.get())],
        }),
      readsAgain,
      // A second confirmation would replace the name below the payment.
      (now) => !now.wholesaleBookEnablePayConfirm || $t({ defaultMessage: '状态已改变，请核对后再操作' }),
    ],
    act: async ({ orderFid }) => {
      await confirmPaid(orderFid);
      changeBooking(booking, { wholesaleBookEnablePayConfirm: true });
      markStored(booking);
    },
  };
  const paying = entryOf(confirmPayment, order);

  const actions = [
    { title: $t({ defaultMessage: '再次订货' }), onPress: () => void again() },
    may(BOOKING_PRICE) && share,
    entryOf(makeVoid, order),
    mayEdit && {
      title: $t({ defaultMessage: '继续添加' }),
      onPress: () => navigate('whs/wholesale-orders/goods', { doc: booking.key }),
    },
    {
      title: $t({ defaultMessage: '附加备注' }),
      onPress: () => navigate('common/order-memo', { id: wholesaleBookFid, branchNum: order.branchNum }),
    },
    entryOf(remove, order),
    paying && { ...paying, disabled: order.wholesaleBookEnablePayConfirm },
  ];
  return <HeaderOperators collapsed actions={actions} />;
}
