import { StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import type { FooterAction } from '#/components/button/ButtonGroup';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Modal } from '#/components/overlay/Modal';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentIfOpen } from '#/documents/openDocument';
import { SavedDocument } from '#/documents/SavedDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { OrderInfo } from '#/screens/vio/request-orders-new/OrderInfo';
import { APP_TYPE_FUND } from '#/services/constants/appConstants';
import { useOrderStatistic } from '#/services/goods/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product, round, sum } from '#/services/numbers/round';
import { authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { mayPay, openPaymentOf } from '#/trade/payment/openPayment';
import { cartSlice } from '#/trade/request/cart';
import { isOnItsWay } from '#/trade/request/dayState';
import { getAssociatedOrders } from '#/trade/request/requestCalendarService';
import type { RequestOrderLine } from '#/trade/request/requestLine';
import { linesOf, putLines, type Requisition, requestPrice, useCart } from '#/trade/request/requisition';
import { requisition as kind } from '#/trade/request/requisitionChecks';
import { showOutcome } from '#/trade/request/requisitionOutcome';
import { isPending, requisitionOpening } from '#/trade/request/savedRequisition';

export interface Params {
  /** The number of the requisition. */
  id: string;
}

const BY_COUNT = { price: 'itemUsePrice', quantity: 'count' };

interface LineProps {
  line: RequestOrderLine;
  onPress: () => void;
  onRemove?: () => void;
}

/** A goods with what was ordered, sent and received of it. */
function DeliveredLine({ line, onPress, onRemove }: LineProps) {
  const figures: [string, number | undefined][] = [
    [$t({ defaultMessage: '订货量' }), line.count],
    [$t({ defaultMessage: '发货量' }), line.itemOutUseQty],
    [$t({ defaultMessage: '收货量' }), line.itemOutReceivedUseQty],
  ];
  return (
    <SwipeRow actions={onRemove ? [{ text: $t({ defaultMessage: '删除' }), onPress: onRemove }] : []}>
      <Card>
        <View style={styles.line}>
          <GoodsAvatar compress images={line.posImageDTOS} />
          <View style={styles.facts}>
            <Text role="button" size="h3" color="dark" fontWeight="bold" numberOfLines={2} onPress={onPress}>
              {line.itemName}
            </Text>
            <View style={styles.figures}>
              {figures.map(([title, figure]) => (
                <View key={title} style={styles.figure}>
                  <Text color="dark">{round(figure ?? 0, 3)}</Text>
                  <Text size="sm" color="grey">
                    {title}
                  </Text>
                </View>
              ))}
            </View>
          </View>
        </View>
      </Card>
    </SwipeRow>
  );
}

function DayOrder({ requisition }: { requisition: Requisition }) {
  const order = useCart(requisition);
  const lines = linesOf(order);
  const privileges = useSession(({ user }) => user.privileges);
  const may = (right: string) => authUser(privileges, right);
  const paysHere = useSession(({ unionUser }) => unionUser.app_types.includes(APP_TYPE_FUND));
  const isEditable = isPending(order) && may('要货单制单');
  const { money, count, amount } = useOrderStatistic(lines, { fields: BY_COUNT });
  const received = lines.filter(({ itemOutReceivedUseQty }) => itemOutReceivedUseQty);
  const disabled = !lines.length;
  const submit = useDocumentSubmit(kind, requisition, ({ reply, doc, how }) =>
    showOutcome({ reply, cart: doc, audit: how.audit, goOn: true }),
  );
  const remove = (line: RequestOrderLine) =>
    line.boundGood
      ? Modal.error($t({ defaultMessage: '该商品为必选商品' }))
      : putLines(requisition, { ...line, count: 0 });
  const sendBack = () =>
    navigate('vio/internal-apply/preselect', {
      order: {
        ...order,
        outBranchName: '',
        details: lines.map((line) => ({
          ...line,
          itemUseQty: line.count,
          itemQty: product(line.count, line.itemUseRate),
        })),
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
            onPress: () => mayPay('savedRequisition') && void openPaymentOf(order.orderFid),
          }
        : {
            text: $t({ defaultMessage: '审核' }),
            type: 'primary',
            disabled,
            onPress: () => void submit({ audit: true }),
          }),
  ];
  const next = (): FooterAction => {
    if (order.inDate) return { text: $t({ defaultMessage: '退货申请' }), type: 'primary', disabled, onPress: sendBack };
    if (isOnItsWay(order))
      return {
        text: $t({ defaultMessage: '去收货' }),
        type: 'primary',
        disabled,
        onPress: () => navigate('vio/transfer-confirm/orders'),
      };
    const text = order.orderState === 2 ? $t({ defaultMessage: '已审核' }) : $t({ defaultMessage: '已作废' });
    return { text, type: 'primary', disabled: true };
  };

  return (
    <DocumentScreen
      lines={lines}
      extraData={isEditable}
      keyExtractor={({ itemNum }) => String(itemNum)}
      renderLine={(line) => (
        <DeliveredLine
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
          ordered={{ count, amount: round(amount, 3) }}
          received={{
            count: received.length,
            amount: round(sum(received.map(({ itemOutReceivedUseQty }) => itemOutReceivedUseQty)), 3),
          }}
        />
      }
      footer={
        <ActionFooter
          money={may(requestPrice(order)) ? money : '***'}
          count={count}
          amount={round(amount, 3)}
          actions={isPending(order) ? pending : [next()]}
        />
      }
    />
  );
}

const DayOrderScreen = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => requisitionOpening(route.params.id)}>
    {(requisition) => <DayOrder requisition={requisition} />}
  </SavedDocument>
);

function Related({ requisition }: { requisition: Requisition }) {
  const order = useCart(requisition);
  const { run } = useRequest(getAssociatedOrders, {
    onSuccess: (associatedOrder) => navigate('vio/request-orders-new/relation', { order, associatedOrder }),
  });
  if (isPending(order)) return null;
  const action = { title: $t({ defaultMessage: '关联单据' }), onPress: () => void run(order.orderFid) };
  return <HeaderOperators collapsed actions={[action]} />;
}

function Actions() {
  const requisition = useDocumentIfOpen(cartSlice);
  return requisition && <Related requisition={requisition} />;
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: whitespace },
  facts: { flex: 1, justifyContent: 'space-between' },
  figures: { flexDirection: 'row' },
  figure: { flex: 1, alignItems: 'center' },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-orders-new/order',
  component: DayOrderScreen,
  options: { title: $t({ defaultMessage: '要货单明细' }), headerRight: () => <Actions /> },
});
