import { ActionFooter } from '#/components/button/ActionFooter';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentState } from '#/documents/documentStore';
import { KeepChanges } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { DeliveryActions } from '#/screens/vio/supplier-delivery/DeliveryActions';
import { DeliveryFacts } from '#/screens/vio/supplier-delivery/DeliveryFacts';
import { DeliveryLineCard } from '#/screens/vio/supplier-delivery/DeliveryLineCard';
import { showDeliverySaved, tellStored } from '#/screens/vio/supplier-delivery/deliveryDone';
import { lineKey } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  changeDelivery,
  removeDeliveryLine,
  saveDeliveryLine,
  useDelivery,
  useDeliveryOrder,
  useMayChangeLines,
} from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { deliveryOrder, freeDelivery } from '#/trade/purchase/supplierDelivery/deliveryKind';
import { deliveryTotals } from '#/trade/purchase/supplierDelivery/deliveryLines';
import {
  DELIVERY_AUDIT,
  DELIVERY_EDIT,
  DELIVERY_MAKING,
  type RoleName,
  roleNameOf,
  useRole,
} from '#/trade/purchase/supplierDelivery/deliveryRoles';
import type { DeliveryLine, DeliveryState } from '#/trade/purchase/supplierDelivery/supplierDelivery';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** The submit buttons of each side: a centre saves or audits its order, a store has already received the goods. */
const SUBMITS = (): Record<
  RoleName,
  { text: string; type: 'warning' | 'primary'; right: string; audit: boolean }[]
> => ({
  centre: [
    { text: $t({ defaultMessage: '保存' }), type: 'warning', right: DELIVERY_EDIT, audit: false },
    { text: $t({ defaultMessage: '审核' }), type: 'primary', right: DELIVERY_AUDIT, audit: true },
  ],
  store: [{ text: $t({ defaultMessage: '确认收货' }), type: 'primary', right: DELIVERY_AUDIT, audit: true }],
});

const KINDS = { centre: deliveryOrder, store: freeDelivery };
const setImages = (state: DeliveryState, images: DeliveryState['images']): DeliveryState => ({ ...state, images });

/** Shows a new delivery to a store, or a saved one for its centre. */
function DeliveryOrder() {
  const delivery = useDelivery();
  const order = useDeliveryOrder(delivery);
  const images = useDocumentState(delivery, (state) => state.images);
  const role = useRole();
  const roleName = useSession(({ user }) => roleNameOf(user));
  const mayChange = useMayChangeLines(delivery, order);
  const isNew = !delivery.key;
  const { money, count, amount } = deliveryTotals(order.details, role.priceOf);
  const submit = useDocumentSubmit(
    KINDS[roleName],
    delivery,
    (saved) => showDeliverySaved(delivery, saved),
    (error) => tellStored(delivery, error),
  );
  const openLine = (item: DeliveryLine) =>
    navigate(isNew ? 'vio/supplier-delivery/edit' : 'vio/supplier-delivery/edit-received', {
      item,
      doc: delivery.key,
    });

  return (
    <KeepChanges document={delivery}>
      <DocumentScreen
        scans={order.orderState !== DELIVERY_MAKING}
        lines={order.details}
        extraData={mayChange}
        keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
        renderLine={(line) => (
          <DeliveryLineCard
            line={line}
            editable={isNew}
            onChange={(changed) => saveDeliveryLine(delivery, changed)}
            onRemove={mayChange ? (gone) => removeDeliveryLine(delivery, gone) : undefined}
            onPress={openLine}
          />
        )}
        head={
          <>
            <DeliveryFacts order={order} />
            <DocumentNotes
              editable={mayChange}
              // The pictures show the delivered goods.
              images={roleName === 'store' || images?.length ? (images ?? []) : undefined}
              onChangeImages={(changed) => delivery.set(setImages(delivery.get(), changed))}
              memo={order.orderMemo ?? ''}
              onChangeMemo={(orderMemo) => changeDelivery(delivery, { orderMemo })}
            />
          </>
        }
        footer={
          <ActionFooter
            money={may(role.priceRight) ? money : '***'}
            count={count}
            amount={amount}
            actions={
              order.orderState === DELIVERY_MAKING
                ? SUBMITS()[roleName].map(
                    ({ right, audit, ...action }) =>
                      may(right) && {
                        ...action,
                        // Delivered and returned goods may add up to 0, so the number of lines decides.
                        disabled: !count,
                        onPress: () => void submit({ audit }),
                      },
                  )
                : []
            }
          />
        }
      />
    </KeepChanges>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-delivery/order',
  component: DeliveryOrder,
  options: { title: $t({ defaultMessage: '供应商直送单' }), headerRight: () => <DeliveryActions /> },
});
