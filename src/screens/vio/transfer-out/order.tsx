import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderClear } from '#/components/header/HeaderClear';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { OrderNotes } from '#/documents/OrderNotes';
import { savedAs, showResult } from '#/documents/resultPage';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { TransferLineCard } from '#/screens/vio/transfer-out/TransferLineCard';
import { shownTotals } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { mayOpen } from '#/trade/tiles/screenRights';
import { changeTransfer, priceAuthority, useTransfer, useTransferOrder } from '#/trade/transfer/out/transferDocument';
import { transferKind } from '#/trade/transfer/out/transferKind';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';

const SAVED = 'vio/transfer-out-orders/order';

function TransferOutOrderScreen() {
  const transfer = useTransfer();
  const order = useTransferOrder(transfer);
  const authority = priceAuthority(order);

  const submit = useDocumentSubmit(transferKind(), transfer, (saved) =>
    showResult({
      document: savedAs(transfer, saved, mayOpen(SAVED) && ((id) => navigate(SAVED, { id }))),
      again: { text: $t({ defaultMessage: '继续调出' }), route: 'vio/transfer-out/preselect' },
      clear: saved.clear,
    }),
  );

  return (
    <DocumentScreen
      lines={order.details}
      keyExtractor={({ orderDetailNum }) => String(orderDetailNum)}
      renderLine={(line) => <TransferLineCard transfer={transfer} line={line} authority={authority} />}
      head={
        <>
          <InfoCard
            facts={[
              [$t({ defaultMessage: '调出门店' }), order.outBranchName],
              [$t({ defaultMessage: '调往门店' }), order.branchName],
              [$t({ defaultMessage: '调出仓库' }), order.storehouseName],
            ]}
          />
          <OrderNotes order={order} onChange={(changes) => changeTransfer(transfer, changes)} />
        </>
      }
      footer={
        <ActionFooter
          {...shownTotals(order.details, may(authority))}
          actions={saveAndAudit(submit, { mayAudit: may('调出单审核'), disabled: !order.details.length })}
        />
      }
    />
  );
}

function ClearLines() {
  const transfer = useTransfer();
  const { details } = useTransferOrder(transfer);
  return <HeaderClear amount={details.length} clear={() => transfer.dispatch(transferOutSlice.actions.clearItems())} />;
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-out/order',
  component: TransferOutOrderScreen,
  options: { title: $t({ defaultMessage: '调出清单' }), headerRight: () => <ClearLines /> },
});
