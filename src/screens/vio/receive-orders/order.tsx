import { SavedDocument } from '#/documents/SavedDocument';
import { PurchaseReceiptActions } from '#/screens/vio/receive-orders/PurchaseReceiptActions';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { purchaseReceiptOpening } from '#/trade/purchase/receipt/receiptKind';
import { WholeReceipt } from '#/trade/purchase/receipt/WholeReceipt';

export interface Params {
  id: string;
  /** The state of the receipt in the list that opens it. */
  state?: number;
}

/** Shows a saved receipt, which can be corrected and audited. */
const SavedReceipt = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => purchaseReceiptOpening(route.params.id, route.params.state)}>
    {(receipt) => <WholeReceipt receipt={receipt} />}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/receive-orders/order',
  component: SavedReceipt,
  options: { title: $t({ defaultMessage: '收货单明细' }), headerRight: () => <PurchaseReceiptActions /> },
});
