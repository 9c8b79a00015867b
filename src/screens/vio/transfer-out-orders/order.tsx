import { useEffect } from 'react';
import { ActionFooter } from '#/components/ActionFooter';
import { confirm } from '#/components/ask';
import { type HeaderAction, HeaderOperators } from '#/components/HeaderOperators';
import { OrderLineCard } from '#/components/OrderLineCard';
import { useRequest } from '#/components/useRequest';
import { usePrintOrder } from '#/devices/printing/usePrintOrder';
import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { showResult } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import type { Check } from '#/documents/useDocumentSubmit';
import { useTransferSubmit } from '#/screens/vio/transfer-out/submitTransfer';
import { BasketRow } from '#/screens/vio/transfer-out-orders/BasketRow';
import { openTransfer } from '#/screens/vio/transfer-out-orders/openTransfer';
import { useOrderStatistic } from '#/services/goods/statistics';
import { $t } from '#/services/intl';
import { navigate } from '#/services/rootNavigation';
import { round } from '#/services/round';
import { authUser } from '#/services/rules/authority';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/screenDefinition';
import { useSession } from '#/services/session/session';
import {
  clearTransfer,
  keepTransfer,
  priceAuthority,
  removeTransferLine,
  transferDraft,
  useTransferDraft,
} from '#/store/transferOut/transferDraft';
import type { TransferOutLine, TransferOutOrder } from '#/store/transferOut/transferOut';
import {
  checkTransferOutFee,
  deleteTransferOutOrder,
  saveTransferOutOrder,
  shareTransferOutOrderPrint,
} from '#/store/transferOut/transferOutService';

interface Params {
  id: string;
}

/** The shop would be charged twice for one transfer. */
const chargesOnce: Check<TransferOutOrder> = async ({ orderFid }, { audit }) => {
  if (!audit || !(await checkTransferOutFee({ orderFid }))) return true;
  return confirm(
    $t({
      defaultMessage: '当前调出单已经生成了门店费用单，请检查对应门店费用单，确定将再次生成门店费用单，是否继续？',
    }),
  );
};

const finished = (title = $t({ defaultMessage: '操作成功' })): void =>
  showResult({
    title,
    again: {
      text: $t({ defaultMessage: '继续操作' }),
      route: 'vio/transfer-out-orders/orders',
      params: { refresh: true },
    },
    clear: clearTransfer,
  });

/** What can be done with the document as a whole, by its state and the user's rights. */
function useActions(order: TransferOutOrder, isEditable: boolean): HeaderAction[] {
  const privileges = useSession(({ user }) => user.privileges);
  const { orderFid } = order;
  const mayPrice = authUser(privileges, priceAuthority(order));
  const print = usePrintOrder('TRANSFER_OUT');
  const { run: remove } = useRequest(deleteTransferOutOrder, {
    onSuccess: () => finished($t({ defaultMessage: '删除成功' })),
  });
  const { run: share } = useRequest(
    () => shareTransferOutOrderPrint({ order_fids: [orderFid], show_price: mayPrice }),
    { onSuccess: (url) => url && navigate('common/order-pdf', { url }) },
  );
  const { run: auditSale } = useRequest(() => saveTransferOutOrder(transferDraft(), true, true), {
    onSuccess: () => finished(),
  });

  const askAndRemove = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否删除当前调出单?' }))) void remove(orderFid);
  };
  const askAndAuditSale = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否车销审核当前调出单?' }))) void auditSale();
  };
  const actions: (HeaderAction | false)[] = [
    isEditable && { title: $t({ defaultMessage: '继续添加' }), onPress: () => navigate('vio/transfer-out/goods') },
    isEditable &&
      authUser(privileges, '调出单删除') && { title: $t({ defaultMessage: '删除' }), onPress: askAndRemove },
    { title: $t({ defaultMessage: '打印' }), onPress: () => void print(order, mayPrice) },
    { title: $t({ defaultMessage: '下载分享' }), onPress: () => void share() },
    isEditable &&
      authUser(privileges, '车销审核') && { title: $t({ defaultMessage: '车销审核' }), onPress: askAndAuditSale },
  ];
  return actions.filter((action) => action !== false);
}

function SavedTransfer({ navigation }: { navigation: ScreenNavigation }) {
  const order = useTransferDraft();
  const privileges = useSession(({ user }) => user.privileges);
  const authority = priceAuthority(order);
  const isEditable = order.orderState === 1 && authUser(privileges, '调出单编辑');
  const { money, amount, count } = useOrderStatistic(order.details);
  const actions = useActions(order, isEditable);
  useEffect(() => {
    navigation.setOptions({ headerRight: () => <HeaderOperators collapsed actions={actions} /> });
  }, [navigation, actions]);

  const submit = useTransferSubmit(() => finished(), [chargesOnce]);
  const openLine = (item: TransferOutLine) =>
    isEditable
      ? navigate('vio/transfer-out/detail', { item })
      : navigate('vio/transfer-out-orders/detail', { item, order });

  return (
    <DocumentScreen
      lines={order.details}
      keyExtractor={({ orderDetailNum }) => String(orderDetailNum)}
      renderLine={(line) => (
        <OrderLineCard
          item={line}
          authority={authority}
          editable={isEditable}
          onPress={openLine}
          onRemove={removeTransferLine}
        >
          <BasketRow line={line} authority={authority} />
        </OrderLineCard>
      )}
      head={
        <>
          <InfoCard
            facts={[
              [$t({ defaultMessage: '调出单号' }), order.orderFid],
              [$t({ defaultMessage: '调出门店' }), order.outBranchName],
              [$t({ defaultMessage: '调往门店' }), order.branchName],
              [$t({ defaultMessage: '调出仓库' }), order.storehouseName],
              [$t({ defaultMessage: '单据状态' }), order.orderStateName],
              [$t({ defaultMessage: '制单人' }), `${order.orderCreator} ${order.orderCreateTime}`],
              !!order.orderAuditor && [
                $t({ defaultMessage: '审核人' }),
                `${order.orderAuditor} ${order.orderAuditTime}`,
              ],
            ]}
          />
          <DocumentNotes
            editable={isEditable}
            images={order.images}
            onChangeImages={(images) => keepTransfer({ ...transferDraft(), images })}
            memo={order.orderMemo}
            onChangeMemo={(orderMemo) => keepTransfer({ ...transferDraft(), orderMemo })}
          />
        </>
      }
      footer={
        <ActionFooter
          money={authUser(privileges, authority) ? round(money, 2) : '***'}
          count={count}
          amount={round(amount, 3)}
          actions={[
            isEditable && {
              text: $t({ defaultMessage: '保存' }),
              type: 'warning',
              disabled: !count,
              onPress: () => void submit(order, { audit: false }),
            },
            order.orderState === 1 &&
              authUser(privileges, '调出单审核') && {
                text: $t({ defaultMessage: '审核' }),
                type: 'primary',
                disabled: !count,
                onPress: () => void submit(order, { audit: true }),
              },
          ]}
        />
      }
    />
  );
}

const SpinedOrder = ({ navigation, route }: ScreenProps<Params>) => (
  <SavedDocument open={() => openTransfer(route.params.id)}>
    {() => <SavedTransfer navigation={navigation} />}
  </SavedDocument>
);

export const StackScreen = defineScreen({
  name: 'vio/transfer-out-orders/order',
  component: SpinedOrder,
  options: { title: $t({ defaultMessage: '调出明细' }) },
});
