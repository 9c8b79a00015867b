import { HeaderOrder } from '#/components/header/HeaderOrder';
import { openReceiptOrder } from '#/trade/purchase/receipt/openReceipt';
import { usePurchaseReceipt, useReceiptOrder } from '#/trade/purchase/receipt/receiptDocument';

/** The button that opens the whole receipt from its goods. */
export function ReceiptListButton() {
  const receipt = usePurchaseReceipt();
  const { details } = useReceiptOrder(receipt);
  return <HeaderOrder amount={details.length} onPress={() => openReceiptOrder(receipt)} />;
}
