import { useState } from 'react';
import type { FooterAction } from '#/components/button/ButtonGroup';
import { useRequest } from '#/components/hooks/useRequest';
import { TabBar } from '#/components/page/TabBar';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { DeliveredBookingLine } from '#/screens/dealer/DeliveredBookingLine';
import { OrderActions } from '#/screens/dealer/OrderActions';
import { orderLists } from '#/screens/dealer/orderLists';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { checkPayer, paySavedDocument } from '#/trade/payment/openPayment';
import { BookingFooter } from '#/trade/wholesale/booking/BookingFooter';
import {
  BOOKING_PRICE,
  type Booking,
  changeBooking,
  removeBookingLine,
  useBookingOrder,
} from '#/trade/wholesale/booking/booking';
import {
  clientOrderKind,
  clientOrderOpening,
  isClientOrderPending,
  isClientOrderSettled,
  renewClientOrder,
} from '#/trade/wholesale/portal/clientOrder';
import { useIsInCart } from '#/trade/wholesale/portal/dealerCart';
import { openDealerTab } from '#/trade/wholesale/portal/dealerTabs';
import { replaceByResult } from '#/trade/wholesale/portal/orderResult';
import { orderIntoCart } from '#/trade/wholesale/portal/orderToCart';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';
import { type WholesaleLine, wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';

export interface Params {
  id: string;
}

/** Shows one of the client's own orders with its goods and their deliveries. */
function Order({ booking }: { booking: Booking }) {
  const order = useBookingOrder(booking);
  const [showsDelivery, setShowsDelivery] = useState(false);
  // Changes of the same order in the cart and here would overwrite each other.
  const isInCart = useIsInCart(order);
  const isEditable = isClientOrderPending(order) && !isInCart;
  return (
    <DocumentScreen
      lines={order.details}
      extraData={[isEditable, showsDelivery]}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) =>
        showsDelivery ? (
          <DeliveredBookingLine line={line} />
        ) : (
          <OrderedLine booking={booking} line={line} isEditable={isEditable} />
        )
      }
      bar={
        isClientOrderPending(order) ? undefined : (
          <TabBar
            tabs={[{ title: $t({ defaultMessage: '商品' }) }, { title: $t({ defaultMessage: '到货情况' }) }]}
            activeTab={showsDelivery ? 1 : 0}
            onChange={(_, index) => setShowsDelivery(index === 1)}
          />
        )
      }
      head={
        <>
          <InfoCard
            facts={[
              [$t({ defaultMessage: '订单号' }), order.orderFid],
              [$t({ defaultMessage: '单据状态' }), orderLists().orders.stateOf(order).text],
              [$t({ defaultMessage: '客户' }), order.clientName],
              [$t({ defaultMessage: '提交时间' }), order.orderCreateTime],
              !!order.deadline && [$t({ defaultMessage: '交货日期' }), order.deadline.slice(0, 10)],
            ]}
          />
          <DocumentNotes
            editable={isEditable}
            memo={order.orderMemo}
            onChangeMemo={(orderMemo) => changeBooking(booking, { orderMemo })}
          />
        </>
      }
      footer={<OrderFooter booking={booking} />}
    />
  );
}

const OrderedLine = ({ booking, line, isEditable }: { booking: Booking; line: WholesaleLine; isEditable: boolean }) => (
  <WholesaleLineCard
    line={line}
    editable={false}
    disabled={!isEditable}
    priceAuthority={BOOKING_PRICE}
    onPress={isEditable ? () => navigate('dealer/order-detail', { item: line, doc: booking.key }) : undefined}
    onRemove={() => removeBookingLine(booking, line)}
  />
);

function OrderFooter({ booking }: { booking: Booking }) {
  const order = useBookingOrder(booking);
  const submit = useDocumentSubmit(clientOrderKind, booking, replaceByResult);
  const { run: again } = useRequest(() => orderIntoCart(order), {
    toast: $t({ defaultMessage: '加载中' }),
    onSuccess: (isThere) => isThere && openDealerTab('dealer/cart'),
  });
  const { run: renew } = useRequest(renewClientOrder, { toast: false });
  const pay = () => {
    if (checkPayer('savedClientOrder')) void paySavedDocument(booking, order.orderFid, () => void renew(booking));
  };

  const isEmpty = order.details.length === 0;
  const isInCart = useIsInCart(order);
  const action = (text: string, run: () => unknown, disabled = false): FooterAction => ({
    text,
    type: 'primary',
    disabled,
    onPress: () => void run(),
  });
  const changes = isInCart
    ? [action($t({ defaultMessage: '继续修改' }), () => openDealerTab('dealer/cart'))]
    : [
        action($t({ defaultMessage: '保存' }), () => submit({ audit: false }), isEmpty),
        action($t({ defaultMessage: '审核' }), () => submit({ audit: true }), isEmpty),
      ];
  return (
    <BookingFooter
      booking={booking}
      actions={[
        !isClientOrderSettled(order) &&
          !isInCart && { text: $t({ defaultMessage: '付款' }), type: 'warning', onPress: pay },
        ...(isClientOrderPending(order) ? changes : [action($t({ defaultMessage: '再次订货' }), again)]),
      ]}
    />
  );
}

const OrderScreen = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => clientOrderOpening({ orderFid: route.params.id })}>
    {(booking) => <Order booking={booking} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'dealer/order',
  component: OrderScreen,
  options: { title: $t({ defaultMessage: '订单明细' }), headerRight: () => <OrderActions /> },
});
