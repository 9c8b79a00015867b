import { useCallback } from 'react';
import { ListItem } from '#/components/list/ListItem';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { OrderNotes } from '#/documents/OrderNotes';
import { WhenOpen } from '#/documents/openDocument';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { Deliveries } from '#/screens/vio/request-orders/Deliveries';
import { RequisitionActions } from '#/screens/vio/request-orders/RequisitionActions';
import { usePayOrder } from '#/screens/vio/request-orders/usePayOrder';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { type Cart, cartSlice } from '#/trade/requisition/cart';
import { RequestFooter } from '#/trade/requisition/RequestFooter';
import { RequestLineCard } from '#/trade/requisition/RequestLineCard';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';
import { type Requisition, requestLineKey, useCart } from '#/trade/requisition/requisition';
import { requisitionKind } from '#/trade/requisition/requisitionKind';
import { showOutcome } from '#/trade/requisition/requisitionOutcome';
import { requisitionTag } from '#/trade/requisition/requisitionState';
import { isRequisitionPending, mayChange, requisitionOpening } from '#/trade/requisition/savedRequisition';

export interface Params {
  /** The number of the requisition. */
  id: string;
  /** Whether the order can still be changed, as far as the list knows. */
  isWaiting?: boolean;
}

/** Shows a saved requisition, which can be changed until it is audited. */
function SavedRequisition({ requisition }: { requisition: Requisition }) {
  const order = useCart(requisition);
  const isEditable = mayChange(order);
  const pay = usePayOrder(requisition);
  const change = (changes: Partial<Cart>) => requisition.set({ ...requisition.get(), ...changes });
  const submit = useDocumentSubmit(requisitionKind, requisition, ({ reply, doc, how }) =>
    showOutcome({ reply, cart: doc, audit: how.audit, goOn: true }),
  );
  // The function stays the same, so that a change only draws its own card again.
  const open = useCallback(
    (item: RequestOrderLine) =>
      navigate('vio/replenishment/detail', { item, doc: requisition.key, editable: isEditable }),
    [requisition, isEditable],
  );
  return (
    <DocumentScreen
      lines={order.details}
      extraData={isEditable}
      keyExtractor={requestLineKey}
      renderLine={(line) => (
        <RequestLineCard requisition={requisition} line={line} editable={isEditable} onPress={open} />
      )}
      head={
        <>
          <InfoCard
            facts={[
              [$t({ defaultMessage: '单号' }), order.orderFid],
              [$t({ defaultMessage: '要货门店' }), order.branchName],
              [$t({ defaultMessage: '制单人' }), joined(' ', order.orderCreator, order.requestOrderCreateTime)],
              !!order.orderAuditor &&
                !isRequisitionPending(order) && [
                  $t({ defaultMessage: '审核人' }),
                  joined(' ', order.orderAuditor, order.orderAuditTime),
                ],
              !!order.requestOrderPurchaseDate && [
                $t({ defaultMessage: '配送日期' }),
                order.requestOrderPurchaseDate.slice(0, 10),
              ],
              !!order.requestBatchName && [$t({ defaultMessage: '要货周期' }), order.requestBatchName],
              [$t({ defaultMessage: '单据状态' }), requisitionTag(order)?.text],
            ]}
          />
          {order.requestOrderSettlementState === 1 && (
            <ListItem
              title={$t({ defaultMessage: '已生成收款单' })}
              extra={$t({ defaultMessage: '前往付款' })}
              arrow
              onPress={pay}
            />
          )}
          <OrderNotes order={order} onChange={change} editable={isEditable} />
          {!isRequisitionPending(order) && <Deliveries order={order} />}
        </>
      }
      footer={<RequestFooter order={order} submit={isRequisitionPending(order) ? submit : undefined} />}
    />
  );
}

const RequestOrder = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => requisitionOpening(route.params.id, route.params.isWaiting)}>
    {(requisition) => <SavedRequisition requisition={requisition} />}
  </SavedDocument>
);

const Actions = () => (
  <WhenOpen slice={cartSlice}>{(requisition) => <RequisitionActions requisition={requisition} />}</WhenOpen>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-orders/order',
  component: RequestOrder,
  options: { title: $t({ defaultMessage: '要货单明细' }), headerRight: () => <Actions /> },
});
