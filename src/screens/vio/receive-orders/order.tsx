import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { savedAs, showDone } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { signers } from '#/documents/signatures';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { isReceiptEditable, PurchaseReceiptActions } from '#/screens/vio/receive-orders/PurchaseReceiptActions';
import { lineKey } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { PurchaseFooter } from '#/trade/purchase/PurchaseFooter';
import { PurchaseReceiptLineCard } from '#/trade/purchase/receipt/PurchaseReceiptLineCard';
import { ReceiptFields } from '#/trade/purchase/receipt/ReceiptFields';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import {
  RECEIPT_AUDIT,
  RECEIVE_PRICE,
  type Receipt,
  removeReceiptLine,
  useReceiptOrder,
} from '#/trade/purchase/receipt/receiptDocument';
import { purchaseReceiptOpening, savedReceipt } from '#/trade/purchase/receipt/receiptKind';
import { receiptTotals } from '#/trade/purchase/receipt/receiptLines';

export interface Params {
  id: string;
}

/** A receipt that the back office has, to look at, to correct and to audit. */
function SavedReceipt({ receipt }: { receipt: Receipt }) {
  const order = useReceiptOrder(receipt);
  const isEditable = isReceiptEditable(order);
  const submit = useDocumentSubmit(savedReceipt, receipt, (saved) =>
    showDone('vio/receive-orders/orders', {
      document: savedAs(receipt, saved, (id) => navigate('vio/receive-orders/order', { id })),
    }),
  );
  const openLine = (item: ReceiveOrderLine) =>
    isEditable
      ? navigate('vio/purchase-receive/detail', { item, doc: receipt.key })
      : navigate('vio/receive-orders/detail', { item, order });

  return (
    <DocumentScreen
      lines={order.details}
      extraData={order.details.length < 2}
      keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
      renderLine={(line) => (
        <PurchaseReceiptLineCard
          line={line}
          branchNum={order.branchNum ?? 0}
          editable={false}
          showAvatar={false}
          // Nothing is left of a receipt without lines.
          disabled={!isEditable || order.details.length < 2}
          onRemove={() => removeReceiptLine(receipt, line)}
          onPress={() => openLine(line)}
        />
      )}
      head={
        <>
          <InfoCard
            facts={[
              [$t({ defaultMessage: '收货单号' }), order.orderFid],
              !!order.purchaseOrderFid && [$t({ defaultMessage: '采购订单' }), order.purchaseOrderFid],
              [$t({ defaultMessage: '供应商' }), order.supplierName],
              [$t({ defaultMessage: '收货门店' }), order.branchName],
              [$t({ defaultMessage: '收货仓库' }), order.storehouseName],
              [$t({ defaultMessage: '单据状态' }), inWords(order.orderStateName)],
              ...signers(order),
            ]}
          />
          <ReceiptFields receipt={receipt} editable={isEditable} />
        </>
      }
      footer={
        <PurchaseFooter
          totals={receiptTotals(order.details)}
          priceRight={RECEIVE_PRICE}
          auditRight={RECEIPT_AUDIT}
          submit={order.orderState === 1 ? submit : undefined}
          maySave={isEditable}
        />
      }
    />
  );
}

const OpenedReceipt = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => purchaseReceiptOpening(route.params.id)}>
    {(receipt) => <SavedReceipt receipt={receipt} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/receive-orders/order',
  component: OpenedReceipt,
  options: { title: $t({ defaultMessage: '收货单明细' }), headerRight: () => <PurchaseReceiptActions /> },
});
