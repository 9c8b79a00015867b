import { ActionFooter } from '#/components/button/ActionFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { CheckAll } from '#/components/input/CheckAll';
import { List } from '#/components/list/List';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { changeOrder } from '#/documents/documentHandle';
import { useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { OrderNotes } from '#/documents/OrderNotes';
import { markStored } from '#/documents/openDocument';
import { savedAs, showDone } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { signers } from '#/documents/signatures';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useStorehouses } from '#/documents/useStorehouses';
import { type LineOrder, sortedLines } from '#/screens/vio/transfer-in-orders/lineOrder';
import { TransferInActions } from '#/screens/vio/transfer-in-orders/TransferInActions';
import { TransferInLineCard } from '#/screens/vio/transfer-in-orders/TransferInLineCard';
import { getImages } from '#/services/documents/images';
import { shownTotals } from '#/services/documents/statistics';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isGenerated } from '#/trade/transfer/in/chainTransferService';
import { receiptPriceAuthority } from '#/trade/transfer/in/receiptDocument';
import { receivingRules, withReceived } from '#/trade/transfer/in/receiptLines';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';
import { type OpenedTransferIn, transferInSlice } from '#/trade/transfer/in/transferIn';
import {
  type TransferIn,
  transferInKind,
  transferInOpening,
  transferInRights,
} from '#/trade/transfer/in/transferInKind';

export interface Params {
  id: string;
  /** The order is pending in the list that it was opened from. */
  isWaiting?: boolean;
  /** The sort order that was chosen in the header. */
  sort?: LineOrder;
}

interface Props {
  transfer: TransferIn;
  sort?: LineOrder;
}

function SavedTransferIn({ transfer, sort }: Props) {
  const order = useDocumentState(transfer, (state) => state.order);
  const { inOrderFromOutNotAllowEdit: isFixed, appInOrderElectronicSign: isSignedFor } = useSession(
    ({ setting }) => setting,
  );
  const { isPending, mayChange, mayAudit } = transferInRights(order);
  const authority = receiptPriceAuthority(order);
  const { details } = order;
  const storehouses = useStorehouses(mayChange ? order.branchNum : undefined, order.storehouseNum);

  const { setItem, setItems } = transferInSlice.actions;
  const change = (changes: Partial<OpenedTransferIn>) => changeOrder(transfer, changes);
  /** Selects goods for a return, which doesn't change the order. */
  const chooseLines = (lines: ReceivedLine[]) => {
    transfer.dispatch(setItems(lines));
    markStored(transfer);
  };
  const choosesLines = !isPending;
  const hasAll = details.length > 0 && details.every(({ confirmed }) => confirmed);

  const signing = { orderFid: order.orderFid, branchNum: order.branchNum };
  // The user who audits an order also signs for it, at once or later on this screen.
  const maySign = isSignedFor && !isPending && may('调入单审核');
  const signatures = useLoad(
    async () => (maySign ? getImages('in_order_sign_image', order.orderFid) : undefined),
    [maySign, order.orderFid],
  );
  const submit = useDocumentSubmit(transferInKind, transfer, (saved) => {
    if (!saved.how.audit || !isSignedFor) {
      const open = (id: string) => navigate('vio/transfer-in-orders/order', { id });
      return showDone('vio/transfer-in-orders/orders', { document: savedAs(transfer, saved, open) });
    }
    replace('vio/transfer-in-orders/sign', signing);
  });
  const openLine = (item: ReceivedLine) =>
    navigate('vio/transfer-in-orders/detail', {
      item,
      order,
      editable: mayChange && !(isFixed && isGenerated(order)),
      onConfirm: (line) => transfer.dispatch(setItem(withReceived(line, item, receivingRules()))),
    });

  return (
    <DocumentScreen
      scans
      lines={sortedLines(details, sort)}
      keyExtractor={({ orderDetailNum }) => String(orderDetailNum)}
      renderLine={(line) => (
        <TransferInLineCard
          line={line}
          authority={authority}
          onPress={openLine}
          onCheck={
            choosesLines
              ? (checked, confirmed) =>
                  chooseLines(details.map((each) => (each === checked ? { ...each, confirmed } : each)))
              : undefined
          }
        />
      )}
      head={
        <>
          <InfoCard
            facts={[
              [$t({ defaultMessage: '调入单号' }), order.orderFid],
              [$t({ defaultMessage: '调出门店' }), order.outBranchName],
              [$t({ defaultMessage: '调入门店' }), order.branchName],
              !mayChange && [$t({ defaultMessage: '调入仓库' }), order.storehouseName],
              !!order.outOrderFid && [$t({ defaultMessage: '调出单号' }), order.outOrderFid],
              ...signers(order),
            ]}
          />
          {mayChange && (
            <List>
              <SelectStorehouses
                title={$t({ defaultMessage: '调入仓库' })}
                {...storehouses.picker}
                value={order.storehouseNum}
                onChange={(storehouseNum) => change({ storehouseNum })}
              />
            </List>
          )}
          <OrderNotes order={order} onChange={change} editable={mayChange} />
        </>
      }
      footer={
        <ActionFooter
          above={
            choosesLines ? (
              <CheckAll
                checked={hasAll}
                onPress={() => chooseLines(details.map((line) => ({ ...line, confirmed: !hasAll })))}
              />
            ) : undefined
          }
          {...shownTotals(details, may(authority))}
          actions={[
            ...saveAndAudit(submit, { maySave: mayChange, mayAudit, disabled: !details.length }),
            signatures.data?.length === 0 && {
              text: $t({ defaultMessage: '电子签名' }),
              type: 'primary',
              onPress: () => navigate('vio/transfer-in-orders/sign', signing),
            },
          ]}
        />
      }
    />
  );
}

const TransferInOrderScreen = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => transferInOpening(route.params.id, route.params.isWaiting)}>
    {(transfer) => <SavedTransferIn transfer={transfer} sort={route.params.sort} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/transfer-in-orders/order',
  component: TransferInOrderScreen,
  options: ({ navigation }) => ({
    title: $t({ defaultMessage: '调入明细' }),
    headerRight: () => <TransferInActions onSort={(sort) => navigation.setParams({ sort })} />,
  }),
});
