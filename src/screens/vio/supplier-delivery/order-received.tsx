import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { CheckAll } from '#/components/input/CheckAll';
import { scanByCamera } from '#/components/media/CameraScanner';
import { ChosenCount } from '#/components/text/ChosenCount';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentState } from '#/documents/documentStore';
import { WhenOpen } from '#/documents/openDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { BatchPanel } from '#/screens/vio/supplier-delivery/BatchPanel';
import { DeliveryFacts } from '#/screens/vio/supplier-delivery/DeliveryFacts';
import { DeliveryLineCard } from '#/screens/vio/supplier-delivery/DeliveryLineCard';
import { showDeliverySaved, tellStored } from '#/screens/vio/supplier-delivery/deliveryDone';
import { lineKey } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  changeDelivery,
  type Delivery,
  saveDeliveryLine,
  useDeliveryOrder,
  useIsReceiving,
  useSavedDelivery,
} from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { orderedDelivery } from '#/trade/purchase/supplierDelivery/deliveryKind';
import { arrivingDeliveries, deliveryLineNeedsLot } from '#/trade/purchase/supplierDelivery/deliveryLines';
import { DELIVERY_AUDIT, DELIVERY_RECEIVED } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import { deliveryReceiptSlice } from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { askToTickAll, countedByTicks } from '#/trade/receiving/ticking';

export interface Params {
  doc: string | undefined;
  /** Asks for a lot for all lines without one. */
  createLot?: boolean;
}

/** Shows a delivery to the store, which can be ticked off and corrected. */
function DeliveryReceipt({ navigation, route }: ScreenProps<Params>) {
  const delivery = useSavedDelivery();
  const order = useDeliveryOrder(delivery);
  const images = useDocumentState(delivery, (state) => state.images ?? []);
  const isReceiving = useIsReceiving(order);
  const mayConfirm = useMay(DELIVERY_AUDIT);
  const submit = useDocumentSubmit(
    orderedDelivery,
    delivery,
    (saved) => showDeliverySaved(delivery, saved),
    (error) => tellStored(delivery, error),
  );
  const beginsEmpty = useDocumentState(delivery, (state) => !!state.beginsEmpty);
  const { details } = order;
  const ticked = details.filter(({ checkFlag }) => checkFlag).length;
  const hasAll = details.length > 0 && ticked === details.length;

  const tickAll = async () => {
    const lines = details.map((line) => arrivingDeliveries.tick(line, !hasAll, beginsEmpty));
    if (hasAll || (await askToTickAll(countedByTicks(details, lines)))) changeDelivery(delivery, { details: lines });
  };

  return (
    <>
      <DocumentScreen
        scans
        lines={details}
        extraData={isReceiving}
        keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
        renderLine={(line) => (
          <DeliveryLineCard
            line={line}
            isReceived={order.orderState === DELIVERY_RECEIVED}
            onChange={(changed) => saveDeliveryLine(delivery, changed)}
            onTick={
              isReceiving
                ? (item, isTicked) => saveDeliveryLine(delivery, arrivingDeliveries.tick(item, isTicked, beginsEmpty))
                : undefined
            }
            onPress={(item) => navigate('vio/supplier-delivery/edit-received', { item, doc: delivery.key })}
          />
        )}
        head={
          <>
            <DeliveryFacts order={order} />
            <DocumentNotes
              editable={isReceiving}
              images={images}
              onChangeImages={(changed) => delivery.set({ ...delivery.get(), images: changed })}
              memo={order.orderMemo ?? ''}
              onChangeMemo={(orderMemo) => changeDelivery(delivery, { orderMemo })}
            />
          </>
        }
        footer={
          isReceiving && (
            <ActionFooter
              left={
                <>
                  <CheckAll checked={hasAll} onPress={() => void tickAll()} />
                  <ChosenCount count={ticked} />
                </>
              }
              actions={[
                mayConfirm && {
                  text: $t({ defaultMessage: '确认收货' }),
                  type: 'primary',
                  disabled: !ticked,
                  onPress: () => void submit({ audit: true }),
                },
              ]}
            />
          )
        }
      />
      <BatchPanel
        delivery={delivery}
        visible={!!route.params?.createLot}
        onClose={() => navigation.setParams({ createLot: false })}
      />
    </>
  );
}

const ReceiptActions = ({ navigation }: ScreenProps<Params>) => (
  <WhenOpen slice={deliveryReceiptSlice}>
    {(delivery) => <Actions delivery={delivery} onLot={() => navigation.setParams({ createLot: true })} />}
  </WhenOpen>
);

function Actions({ delivery, onLot }: { delivery: Delivery; onLot: () => void }) {
  const order = useDeliveryOrder(delivery);
  const offersLots = useIsReceiving(order) && order.details.some((line) => deliveryLineNeedsLot(line, order));
  return (
    <HeaderOperators
      actions={[
        { title: $t({ defaultMessage: '扫一扫' }), onPress: () => void scanByCamera() },
        offersLots && { title: $t({ defaultMessage: '一键生成批次' }), onPress: onLot },
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-delivery/order-received',
  component: DeliveryReceipt,
  options: (screen) => ({
    title: $t({ defaultMessage: '供应商直送单' }),
    headerRight: () => <ReceiptActions {...screen} />,
  }),
});
