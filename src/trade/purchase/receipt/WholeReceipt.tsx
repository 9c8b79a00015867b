import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { signers } from '#/documents/signatures';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { lineKey } from '#/services/documents/lineKey';
import { $t } from '#/services/text/intl';
import { PurchaseFooter } from '#/trade/purchase/PurchaseFooter';
import { PurchaseReceiptLineCard } from '#/trade/purchase/receipt/PurchaseReceiptLineCard';
import { ReceiptFields } from '#/trade/purchase/receipt/ReceiptFields';
import { ReceiptHead } from '#/trade/purchase/receipt/ReceiptHead';
import {
  isReceiptEditable,
  isReceiptPending,
  RECEIPT_AUDIT,
  RECEIVE_PRICE,
  type Receipt,
  receiptState,
  useReceiptOrder,
} from '#/trade/purchase/receipt/receiptDocument';
import { showReceived } from '#/trade/purchase/receipt/receiptDone';
import { freeReceipt, savedReceipt } from '#/trade/purchase/receipt/receiptKind';
import { receiptTotals } from '#/trade/purchase/receipt/receiptLines';

function SavedHead({ receipt }: { receipt: Receipt }) {
  const order = useReceiptOrder(receipt);
  return (
    <>
      <InfoCard
        facts={[
          [$t({ defaultMessage: '收货单号' }), order.orderFid],
          !!order.purchaseOrderFid && [$t({ defaultMessage: '采购订单' }), order.purchaseOrderFid],
          [$t({ defaultMessage: '供应商' }), order.supplierName],
          [$t({ defaultMessage: '收货门店' }), order.branchName],
          [$t({ defaultMessage: '收货仓库' }), order.storehouseName],
          [$t({ defaultMessage: '单据状态' }), receiptState(order).text],
          ...signers(order),
        ]}
      />
      <ReceiptFields receipt={receipt} editable={isReceiptEditable(order)} />
    </>
  );
}

/** A receipt without lines to tick: a new one without a purchase order, or a saved one. */
export function WholeReceipt({ receipt }: { receipt: Receipt }) {
  const order = useReceiptOrder(receipt);
  const isNew = !receipt.key;
  const submit = useDocumentSubmit(isNew ? freeReceipt : savedReceipt, receipt, (saved) =>
    showReceived(receipt, saved),
  );
  return (
    <DocumentScreen
      lines={order.details}
      extraData={order.details.length < 2}
      keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
      renderLine={(line) => <PurchaseReceiptLineCard receipt={receipt} line={line} />}
      head={isNew ? <ReceiptHead receipt={receipt} /> : <SavedHead receipt={receipt} />}
      footer={
        <PurchaseFooter
          totals={receiptTotals(order.details)}
          priceRight={RECEIVE_PRICE}
          auditRight={RECEIPT_AUDIT}
          submit={isNew || isReceiptPending(order) ? submit : undefined}
          maySave={isNew || isReceiptEditable(order)}
        />
      }
    />
  );
}
