import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useRefusal } from '#/screens/vio/purchase-receive/refusePurchase';
import { lineKey } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ReceiptFooter } from '#/trade/purchase/receipt/ReceiptFooter';
import { ReceiptHead } from '#/trade/purchase/receipt/ReceiptHead';
import {
  RECEIVE_PRICE,
  saveReceiptLine,
  usePurchaseReceipt,
  useReceiptOrder,
} from '#/trade/purchase/receipt/receiptDocument';
import { showReceived } from '#/trade/purchase/receipt/receiptDone';
import { purchasedReceipt } from '#/trade/purchase/receipt/receiptKind';
import { isReceiptLineConfirmed } from '#/trade/purchase/receipt/receiptLines';
import { TickedLineCard } from '#/trade/purchase/TickedLineCard';

export interface Params {
  /** How far the purchase order was received when it was pressed in its list. */
  stateName?: string;
}

/** What has arrived of a purchase order. */
function PurchaseReceipt({ navigation, route }: ScreenProps<Params | (undefined & object)>) {
  const receipt = usePurchaseReceipt();
  const order = useReceiptOrder(receipt);
  const submit = useDocumentSubmit(purchasedReceipt, receipt, ({ clear }) => showReceived(clear));

  useRefusal(navigation, order, route.params?.stateName);

  return (
    <DocumentScreen
      lines={order.details}
      keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
      renderLine={(line) => (
        <TickedLineCard
          item={line}
          priceAuthority={RECEIVE_PRICE}
          onChange={(changed) => saveReceiptLine(receipt, changed)}
          onPress={(item) => navigate('vio/purchase-receive/detail', { item, doc: receipt.key })}
        />
      )}
      head={<ReceiptHead receipt={receipt} startsClosed={!!order.operator} />}
      footer={<ReceiptFooter lines={order.details.filter(isReceiptLineConfirmed)} submit={submit} explains />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-receive/order',
  component: PurchaseReceipt,
  options: { title: $t({ defaultMessage: '采购收货' }) },
});
