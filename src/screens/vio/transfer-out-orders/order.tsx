import { ActionFooter } from '#/components/button/ActionFooter';
import { OrderLineCard } from '#/components/goods/OrderLineCard';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { whitespace } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { OrderNotes } from '#/documents/OrderNotes';
import { savedAs, showDone } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { signers } from '#/documents/signatures';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { TransferActions } from '#/screens/vio/transfer-out-orders/TransferActions';
import { shownTotals } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { BasketRow } from '#/trade/transfer/out/BasketRow';
import { chargesOnce } from '#/trade/transfer/out/chargesOnce';
import { MissingGoods } from '#/trade/transfer/out/MissingGoods';
import {
  arrivalText,
  changeTransfer,
  priceAuthority,
  priceScannedLines,
  removeTransferLine,
  type Transfer,
  transferState,
  useTransferOrder,
} from '#/trade/transfer/out/transferDocument';
import { transferKind, transferOpening } from '#/trade/transfer/out/transferKind';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';

export interface Params {
  id: string;
  /** The order is pending in the list that it was opened from. */
  isWaiting?: boolean;
}

function SavedTransfer({ transfer, navigation }: { transfer: Transfer } & Pick<ScreenProps, 'navigation'>) {
  const order = useTransferOrder(transfer);
  const authority = priceAuthority(order);
  const isPending = order.orderState === 1;

  // Reads the prices of scanned lines after a return from the scan screen. Its list button reads them, its back button
  // doesn't.
  const { run: priceScanned } = useRequest(() => priceScannedLines(transfer), { toast: false });
  useReturn(navigation, () => void (isPending && priceScanned()));

  const submit = useDocumentSubmit(transferKind(chargesOnce), transfer, (saved) =>
    showDone('vio/transfer-out-orders/orders', {
      document: savedAs(transfer, saved, (id) => navigate('vio/transfer-out-orders/order', { id })),
    }),
  );
  const openLine = (item: TransferOutLine) =>
    isPending
      ? navigate('vio/transfer-out/detail', { item, doc: transfer.key })
      : navigate('vio/transfer-out-orders/detail', { item, order });

  return (
    <DocumentScreen
      lines={order.details}
      keyExtractor={({ orderDetailNum }) => String(orderDetailNum)}
      renderLine={(line) => (
        <OrderLineCard
          item={line}
          authority={authority}
          editable={isPending}
          onPress={openLine}
          onRemove={(removed) => removeTransferLine(transfer, removed)}
        >
          <BasketRow line={line} authority={authority} />
          <MissingGoods line={line} />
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
              [$t({ defaultMessage: '单据状态' }), transferState(order).text],
              !isPending && [$t({ defaultMessage: '调入状态' }), arrivalText(order)],
              ...signers(order),
            ]}
          />
          <OrderNotes order={order} onChange={(changes) => changeTransfer(transfer, changes)} editable={isPending} />
          {!isPending && (
            // The receiving branch has documents of its own for its counts and remarks.
            <List style={{ marginBottom: whitespace }}>
              <ListItem
                arrow
                title={$t({ defaultMessage: '关联单据' })}
                onPress={() => navigate('vio/transfer-confirm/associated-order', { orderFid: order.orderFid })}
              />
            </List>
          )}
        </>
      }
      footer={
        <ActionFooter
          {...shownTotals(order.details, may(authority))}
          actions={saveAndAudit(submit, {
            maySave: isPending,
            mayAudit: isPending && may('调出单审核'),
            disabled: !order.details.length,
          })}
        />
      }
    />
  );
}

const TransferOutOrderScreen = ({ route, navigation }: ScreenProps<Params>) => (
  <SavedDocument opening={() => transferOpening(route.params.id, route.params.isWaiting)}>
    {(transfer) => <SavedTransfer transfer={transfer} navigation={navigation} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-out-orders/order',
  component: TransferOutOrderScreen,
  options: {
    title: $t({ defaultMessage: '调出明细' }),
    headerRight: () => <TransferActions />,
  },
});
