import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { FreeReceiptActions } from '#/screens/vio/purchase-receive/FreeReceiptActions';
import { lineKey } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PurchaseFooter } from '#/trade/purchase/PurchaseFooter';
import { PurchaseReceiptLineCard } from '#/trade/purchase/receipt/PurchaseReceiptLineCard';
import { ReceiptHead } from '#/trade/purchase/receipt/ReceiptHead';
import {
  RECEIPT_AUDIT,
  RECEIVE_PRICE,
  removeReceiptLine,
  saveReceiptLine,
  usePurchaseReceipt,
  useReceiptOrder,
} from '#/trade/purchase/receipt/receiptDocument';
import { showReceived } from '#/trade/purchase/receipt/receiptDone';
import { freeReceipt } from '#/trade/purchase/receipt/receiptKind';
import { isReceiptLineConfirmed, receiptTotals } from '#/trade/purchase/receipt/receiptLines';

/** Goods that have come without a purchase order, as a whole. */
function FreeReceipt() {
  const receipt = usePurchaseReceipt();
  const order = useReceiptOrder(receipt);
  const submit = useDocumentSubmit(freeReceipt, receipt, (saved) => showReceived(receipt, saved));

  return (
    <DocumentScreen
      lines={order.details}
      keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
      renderLine={(line) => (
        <PurchaseReceiptLineCard
          line={line}
          branchNum={order.branchNum ?? 0}
          onChange={(changed) => saveReceiptLine(receipt, changed)}
          onRemove={() => removeReceiptLine(receipt, line)}
          onPress={() => navigate('vio/purchase-receive/detail', { item: line, doc: receipt.key })}
        />
      )}
      head={<ReceiptHead receipt={receipt} />}
      footer={
        <PurchaseFooter
          totals={receiptTotals(order.details.filter(isReceiptLineConfirmed))}
          priceRight={RECEIVE_PRICE}
          auditRight={RECEIPT_AUDIT}
          submit={submit}
        />
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/purchase-receive/without-order',
  component: FreeReceipt,
  options: { title: $t({ defaultMessage: '收货明细' }), headerRight: () => <FreeReceiptActions /> },
});
