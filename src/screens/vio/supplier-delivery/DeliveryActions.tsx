import { HeaderClear } from '#/components/header/HeaderClear';
import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { markStored, useDocumentIfOpen } from '#/documents/openDocument';
import { showDeliveryDone } from '#/screens/vio/supplier-delivery/deliveryDone';
import { navigate } from '#/services/navigation/rootNavigation';
import { authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { cancelSupplierOrder } from '#/trade/purchase/order/purchaseService';
import { type Delivery, useDeliveryOrder, useMayChangeLines } from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { DELIVERY_MAKING, DELIVERY_VOID, DELIVERY_VOIDED } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import { supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';

/** What can be done with a delivery as a whole, once it is open. */
export function DeliveryActions() {
  const delivery = useDocumentIfOpen(supplierDeliverySlice);
  if (!delivery) return null;
  return delivery.key ? <SavedActions delivery={delivery} /> : <ClearLines delivery={delivery} />;
}

function ClearLines({ delivery }: { delivery: Delivery }) {
  const { details } = useDeliveryOrder(delivery);
  const clear = () => delivery.dispatch(supplierDeliverySlice.actions.clearOrderItems());
  return <HeaderClear amount={details.length} clear={clear} />;
}

function SavedActions({ delivery }: { delivery: Delivery }) {
  const order = useDeliveryOrder(delivery);
  const { orderFid, orderState } = order;
  const mayAdd = useMayChangeLines(delivery, order);
  const mayVoid = useSession(({ user }) => authUser(user.privileges, DELIVERY_VOID));
  const { run: cancel } = useRequest(cancelSupplierOrder, {
    onSuccess: () => {
      markStored(delivery);
      showDeliveryDone(delivery, $t({ defaultMessage: '作废成功' }));
    },
  });
  const askAndCancel = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否作废单据?' }))) void cancel(orderFid);
  };

  const actions: (HeaderAction | false)[] = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    orderState === DELIVERY_MAKING &&
      mayAdd && {
        title: $t({ defaultMessage: '添加商品' }),
        onPress: () => navigate('vio/supplier-delivery/goods', { doc: delivery.key }),
      },
    mayVoid &&
      orderState > DELIVERY_MAKING &&
      orderState !== DELIVERY_VOIDED && { title: $t({ defaultMessage: '作废' }), onPress: () => void askAndCancel() },
  ];
  return <HeaderOperators actions={actions.filter((action) => action !== false)} />;
}
