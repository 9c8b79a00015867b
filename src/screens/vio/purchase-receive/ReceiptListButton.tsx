import { HeaderOrder } from '#/components/header/HeaderOrder';
import { openReceiptOrder } from '#/trade/purchase/receipt/openReceipt';
import { usePurchaseReceipt, useReceiptOrder } from '#/trade/purchase/receipt/receiptDocument';

/** The way from the goods to the receipt as a whole. */
export function ReceiptListButton() {
  const receipt = usePurchaseReceipt();
  const { details } = useReceiptOrder(receipt);
  return <HeaderOrder amount={details.length} onPress={() => openReceiptOrder(receipt)} />;
}
