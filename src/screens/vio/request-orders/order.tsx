import { ActionFooter } from '#/components/button/ActionFooter';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { useDocumentIfOpen } from '#/documents/openDocument';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { Deliveries } from '#/screens/vio/request-orders/Deliveries';
import { OrderActions } from '#/screens/vio/request-orders/OrderActions';
import { useOrderStatistic } from '#/services/goods/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round } from '#/services/numbers/round';
import { authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Cart, cartSlice } from '#/trade/request/cart';
import { RequestLineCard } from '#/trade/request/RequestLineCard';
import { linesOf, type Requisition, requestPrice, useCart } from '#/trade/request/requisition';
import { requisition as kind } from '#/trade/request/requisitionChecks';
import { showOutcome } from '#/trade/request/requisitionOutcome';
import { isPending, requisitionOpening } from '#/trade/request/savedRequisition';

export interface Params {
  /** The number of the requisition. */
  id: string;
}

const BY_COUNT = { price: 'itemUsePrice', quantity: 'count' };

/** A saved requisition, which can be changed until it is audited. */
function SavedRequisition({ requisition }: { requisition: Requisition }) {
  const order = useCart(requisition);
  const lines = linesOf(order);
  const privileges = useSession(({ user }) => user.privileges);
  const may = (right: string) => authUser(privileges, right);
  const isEditable = isPending(order) && may('要货单制单');
  const { money, count, amount } = useOrderStatistic(lines, { fields: BY_COUNT });
  const change = (changes: Partial<Cart>) => requisition.set({ ...requisition.get(), ...changes });
  const submit = useDocumentSubmit(kind, requisition, ({ reply, doc, how }) =>
    showOutcome({ reply, cart: doc, audit: how.audit, goOn: true }),
  );
  return (
    <DocumentScreen
      lines={lines}
      extraData={isEditable}
      keyExtractor={({ itemNum }) => String(itemNum)}
      renderLine={(line) => (
        <RequestLineCard
          requisition={requisition}
          line={line}
          editable={isEditable}
          onPress={(item) => navigate('vio/replenishment/detail', { item, doc: order.orderFid, editable: isEditable })}
        />
      )}
      head={
        <>
          <InfoCard
            facts={[
              [$t({ defaultMessage: '单号' }), order.orderFid],
              [$t({ defaultMessage: '要货门店' }), order.branchName],
              [$t({ defaultMessage: '制单人' }), `${order.orderCreator} ${order.requestOrderCreateTime}`],
              !!order.orderAuditor &&
                !isPending(order) && [
                  $t({ defaultMessage: '审核人' }),
                  `${order.orderAuditor} ${order.orderAuditTime}`,
                ],
              !!order.requestOrderPurchaseDate && [
                $t({ defaultMessage: '配送日期' }),
                order.requestOrderPurchaseDate.slice(0, 10),
              ],
              !!order.requestOrderTransferState && [
                $t({ defaultMessage: '配送状态' }),
                order.requestOrderTransferState,
              ],
            ]}
          />
          <DocumentNotes
            editable={isEditable}
            images={order.images ?? []}
            onChangeImages={(images) => change({ images })}
            memo={order.orderMemo}
            onChangeMemo={(orderMemo) => change({ orderMemo })}
          />
          {!isPending(order) && <Deliveries order={order} />}
        </>
      }
      footer={
        <ActionFooter
          money={may(requestPrice(order)) ? money : '***'}
          count={count}
          amount={round(amount, 3)}
          actions={
            isPending(order)
              ? [
                  may('要货单制单') && {
                    text: $t({ defaultMessage: '保存' }),
                    type: 'warning',
                    disabled: !lines.length,
                    onPress: () => void submit({ audit: false }),
                  },
                  may('要货单审核') && {
                    text: $t({ defaultMessage: '审核' }),
                    type: 'primary',
                    disabled: !lines.length,
                    onPress: () => void submit({ audit: true }),
                  },
                ]
              : []
          }
        />
      }
    />
  );
}

const RequestOrder = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => requisitionOpening(route.params.id)}>
    {(requisition) => <SavedRequisition requisition={requisition} />}
  </SavedDocument>
);

function Actions() {
  const requisition = useDocumentIfOpen(cartSlice);
  return requisition && <OrderActions requisition={requisition} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-orders/order',
  component: RequestOrder,
  options: { title: $t({ defaultMessage: '要货单明细' }), headerRight: () => <Actions /> },
});
