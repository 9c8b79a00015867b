import type { FooterAction } from '#/components/button/ButtonGroup';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import { Modal } from '#/components/overlay/Modal';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { WhenOpen } from '#/documents/openDocument';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { DeliveredRequestLine } from '#/screens/vio/request-orders-new/DeliveredRequestLine';
import { OrderInfo } from '#/screens/vio/request-orders-new/OrderInfo';
import { lineMoney } from '#/services/documents/lineMoney';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round, sum } from '#/services/numbers/round';
import { APP_TYPE_FUND } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { checkPayer, paySavedDocument } from '#/trade/payment/openPayment';
import { cartSlice } from '#/trade/requisition/cart';
import { isOnItsWay } from '#/trade/requisition/dayState';
import { RequestFooter } from '#/trade/requisition/RequestFooter';
import { getRequisitionResults } from '#/trade/requisition/requestCalendarService';
import { type RequestOrderLine, requestedQty } from '#/trade/requisition/requestLine';
import {
  centreOf,
  type Requisition,
  removeRequestLine,
  requestLineKey,
  useCart,
} from '#/trade/requisition/requisition';
import { requisitionKind } from '#/trade/requisition/requisitionKind';
import { showOutcome } from '#/trade/requisition/requisitionOutcome';
import {
  isRequisitionPending,
  mayChange,
  reloadRequisition,
  requisitionOpening,
} from '#/trade/requisition/savedRequisition';

export interface Params {
  /** The number of the requisition. */
  id: string;
  /** Whether the order can still be changed, as far as the list knows. */
  isWaiting?: boolean;
  /** The times of dispatch and of the first receipt, as far as the list knows. */
  sendDate?: string;
  inDate?: string;
}

/** Returns the received part of a line, which is all that can be returned. */
function receivedLine({ itemOutReceivedUseQty: itemUseQty = 0, ...line }: RequestOrderLine) {
  const counted = { ...line, itemUseQty, itemQty: requestedQty({ ...line, count: itemUseQty }) };
  return { ...counted, itemMoney: line.itemPrice === undefined ? undefined : lineMoney(counted) };
}

const quantityOf = (counts: readonly (number | undefined)[]) => round(sum(counts), 3);

interface Props {
  requisition: Requisition;
  navigation: ScreenProps<Params>['navigation'];
}

/** Shows a requisition with its next step. */
function DayOrder({ requisition, navigation }: Props) {
  const order = useCart(requisition);
  const lines = order.details;
  const paysHere = useSession(({ unionUser }) => unionUser.app_types.includes(APP_TYPE_FUND));
  const isEditable = mayChange(order);
  const received = lines.filter(({ itemOutReceivedUseQty }) => itemOutReceivedUseQty);
  const disabled = !lines.length;
  const { run: reload } = useRequest(reloadRequisition, { toast: false });
  const isExpected = isOnItsWay(order) && !order.inDate && !received.length;
  // The goods may have been received meanwhile.
  useReturn(navigation, () => isExpected && reload(requisition));
  const submit = useDocumentSubmit(requisitionKind, requisition, ({ reply, doc, how }) =>
    showOutcome({ reply, cart: doc, audit: how.audit, goOn: true }),
  );
  const remove = (line: RequestOrderLine) =>
    line.boundGood ? Modal.error($t({ defaultMessage: '该商品为必选商品' })) : removeRequestLine(requisition, line);
  /** Begins a return of what has arrived. If no line says how much, the user adds the goods there. */
  const sendBack = () =>
    navigate('vio/internal-apply/preselect', {
      order: {
        ...order,
        outBranchName: centreOf(order)?.branchName ?? '',
        details: received.map(receivedLine),
      },
    });

  const pending: (FooterAction | false)[] = [
    isEditable && {
      text: $t({ defaultMessage: '保存' }),
      type: 'warning',
      disabled,
      onPress: () => void submit({ audit: false }),
    },
    may('要货单审核') &&
      (order.requestOrderSettlementState === 1
        ? {
            text: $t({ defaultMessage: '付款单' }),
            type: 'primary',
            disabled: disabled || !paysHere,
            onPress: () =>
              checkPayer('savedRequisition') &&
              void paySavedDocument(requisition, requisition.get().orderFid, () => void reload(requisition)),
          }
        : {
            text: $t({ defaultMessage: '审核' }),
            type: 'primary',
            disabled,
            onPress: () => void submit({ audit: true }),
          }),
  ];
  const next = (): FooterAction => {
    if (isExpected)
      return {
        text: $t({ defaultMessage: '去收货' }),
        type: 'primary',
        disabled,
        onPress: () => navigate('vio/transfer-confirm/orders'),
      };
    if (order.inDate || received.length)
      return {
        text: $t({ defaultMessage: '退货申请' }),
        type: 'primary',
        disabled,
        onPress: sendBack,
      };
    const text = order.orderState === 2 ? $t({ defaultMessage: '已审核' }) : $t({ defaultMessage: '已作废' });
    return { text, type: 'primary', disabled: true };
  };

  return (
    <DocumentScreen
      lines={lines}
      extraData={isEditable}
      keyExtractor={requestLineKey}
      renderLine={(line) => (
        <DeliveredRequestLine
          line={line}
          onPress={() =>
            navigate('vio/replenishment/detail', { item: line, doc: order.orderFid, editable: isEditable })
          }
          onRemove={isEditable && may('要货单删除') ? () => remove(line) : undefined}
        />
      )}
      head={
        <OrderInfo
          order={order}
          ordered={{ count: lines.length, amount: quantityOf(lines.map(({ count }) => count)) }}
          received={{
            count: received.length,
            amount: quantityOf(received.map(({ itemOutReceivedUseQty }) => itemOutReceivedUseQty)),
          }}
        />
      }
      footer={<RequestFooter order={order} actions={isRequisitionPending(order) ? pending : [next()]} />}
    />
  );
}

function DayOrderScreen({ route, navigation }: ScreenProps<Params>) {
  const { id, isWaiting, sendDate, inDate } = route.params;
  return (
    <SavedDocument opening={() => requisitionOpening(id, isWaiting, { sendDate, inDate })}>
      {(requisition) => <DayOrder requisition={requisition} navigation={navigation} />}
    </SavedDocument>
  );
}

function Related({ requisition }: { requisition: Requisition }) {
  const order = useCart(requisition);
  const { run } = useRequest(getRequisitionResults, {
    onSuccess: (associatedOrder) => navigate('vio/request-orders-new/relation', { order, associatedOrder }),
  });
  if (order.orderState < 2) return null;
  const action = { title: $t({ defaultMessage: '关联单据' }), onPress: () => void run(order.orderFid) };
  return <HeaderOperators collapsed actions={[action]} />;
}

const Actions = () => <WhenOpen slice={cartSlice}>{(requisition) => <Related requisition={requisition} />}</WhenOpen>;

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-orders-new/order',
  component: DayOrderScreen,
  options: { title: $t({ defaultMessage: '要货单明细' }), headerRight: () => <Actions /> },
});
