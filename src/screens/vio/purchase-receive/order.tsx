import { CheckAll } from '#/components/input/CheckAll';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useRefusal } from '#/screens/vio/purchase-receive/refusePurchase';
import { lineKey } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PurchaseFooter } from '#/trade/purchase/PurchaseFooter';
import { ReceiptHead } from '#/trade/purchase/receipt/ReceiptHead';
import {
  changeReceipt,
  RECEIPT_AUDIT,
  RECEIVE_PRICE,
  saveReceiptLine,
  usePurchaseReceipt,
  useReceiptOrder,
} from '#/trade/purchase/receipt/receiptDocument';
import { showReceived } from '#/trade/purchase/receipt/receiptDone';
import { purchasedReceipt } from '#/trade/purchase/receipt/receiptKind';
import { arrivingPurchases, isReceiptLineConfirmed, receiptTotals } from '#/trade/purchase/receipt/receiptLines';
import { TickedLineCard } from '#/trade/purchase/TickedLineCard';
import { askToTickAll, countedByTicks } from '#/trade/receiving/ticking';

export interface Params {
  /** The state of the purchase order in the list. */
  stateName?: string;
}

/** Edits the receipt of a purchase order. */
function PurchaseReceipt({ navigation, route }: ScreenProps<Params | (undefined & object)>) {
  const receipt = usePurchaseReceipt();
  const order = useReceiptOrder(receipt);
  const submit = useDocumentSubmit(purchasedReceipt, receipt, (saved) => showReceived(receipt, saved));

  useRefusal(navigation, order, route.params?.stateName);

  const { details } = order;
  const hasAll = details.length > 0 && details.every(isReceiptLineConfirmed);
  const tickAll = async () => {
    const ticked = details.map((line) => arrivingPurchases.tick(line, !hasAll, order.beginsEmpty));
    const uncounted = hasAll ? 0 : countedByTicks(details, ticked);
    if (!uncounted || (await askToTickAll(uncounted))) changeReceipt(receipt, { details: ticked });
  };

  return (
    <DocumentScreen
      lines={details}
      keyExtractor={(line) => `${lineKey(line)},${line.orderDetailNum}`}
      renderLine={(line) => (
        <TickedLineCard
          item={line}
          priceAuthority={RECEIVE_PRICE}
          onTick={(item, confirmed) =>
            saveReceiptLine(receipt, arrivingPurchases.tick(item, confirmed, order.beginsEmpty))
          }
          onPress={(item) => navigate('vio/purchase-receive/detail', { item, doc: receipt.key })}
        />
      )}
      head={<ReceiptHead receipt={receipt} startsClosed={!!order.operator} />}
      footer={
        <PurchaseFooter
          totals={receiptTotals(details.filter(isReceiptLineConfirmed))}
          priceRight={RECEIVE_PRICE}
          auditRight={RECEIPT_AUDIT}
          submit={submit}
          disabled={false}
          above={<CheckAll checked={hasAll} disabled={!details.length} onPress={() => void tickAll()} />}
        />
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-receive/order',
  component: PurchaseReceipt,
  options: { title: $t({ defaultMessage: '采购收货' }) },
});
