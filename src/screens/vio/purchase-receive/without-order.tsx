import { FreeReceiptActions } from '#/screens/vio/purchase-receive/FreeReceiptActions';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { usePurchaseReceipt } from '#/trade/purchase/receipt/receiptDocument';
import { WholeReceipt } from '#/trade/purchase/receipt/WholeReceipt';

/** Shows a receipt without a purchase order. */
const FreeReceipt = () => <WholeReceipt receipt={usePurchaseReceipt()} />;

export const StackScreen = defineScreen({
  name: 'vio/purchase-receive/without-order',
  component: FreeReceipt,
  options: { title: $t({ defaultMessage: '收货明细' }), headerRight: () => <FreeReceiptActions /> },
});
