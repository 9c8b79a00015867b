import { HeaderClear } from '#/components/header/HeaderClear';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { scanByCamera } from '#/components/media/CameraScanner';
import { confirm } from '#/components/overlay/ask';
import { WhenOpen } from '#/documents/openDocument';
import type { Step } from '#/documents/steps';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { showDeliveryVoided } from '#/screens/vio/supplier-delivery/deliveryDone';
import { navigate } from '#/services/navigation/rootNavigation';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { cancelSupplierOrder } from '#/trade/purchase/order/purchaseService';
import { type Delivery, useDeliveryOrder, useMayChangeLines } from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { DELIVERY_MAKING, DELIVERY_VOID, DELIVERY_VOIDED } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import { type SupplierDeliveryOrder, supplierDeliverySlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';

/** The actions of an opened delivery. */
export const DeliveryActions = () => (
  <WhenOpen slice={supplierDeliverySlice}>
    {(delivery) => (delivery.key ? <SavedActions delivery={delivery} /> : <ClearLines delivery={delivery} />)}
  </WhenOpen>
);

function ClearLines({ delivery }: { delivery: Delivery }) {
  const { details } = useDeliveryOrder(delivery);
  const clear = () => delivery.dispatch(supplierDeliverySlice.actions.clearOrderItems());
  return <HeaderClear amount={details.length} clear={clear} />;
}

function SavedActions({ delivery }: { delivery: Delivery }) {
  const order = useDeliveryOrder(delivery);
  const mayAdd = useMayChangeLines(delivery, order);
  const mayVoid = useMay(DELIVERY_VOID);
  const cancel: Step<SupplierDeliveryOrder> = {
    text: $t({ defaultMessage: '作废' }),
    isOffered: ({ orderState }) => mayVoid && orderState > DELIVERY_MAKING && orderState !== DELIVERY_VOIDED,
    checks: [() => confirm($t({ defaultMessage: '请确认是否作废单据?' }))],
    act: ({ orderFid }) => cancelSupplierOrder(orderFid),
    after: showDeliveryVoided,
  };
  const entryOf = useMenuSteps(delivery);

  const actions = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    order.orderState === DELIVERY_MAKING
      ? mayAdd && {
          title: $t({ defaultMessage: '添加商品' }),
          onPress: () => navigate('vio/supplier-delivery/goods', { doc: delivery.key }),
        }
      : { title: $t({ defaultMessage: '扫一扫' }), onPress: () => void scanByCamera() },
    entryOf(cancel, order),
  ];
  return <HeaderOperators actions={actions} />;
}
