import { HeaderOrder } from '#/components/header/HeaderOrder';
import { openReceiptOrder } from '#/trade/purchase/openReceipt';
import { useReceipt, useReceiptOrder } from '#/trade/purchase/receiptDocument';

/** The way from the goods to the receipt as a whole. */
export function ReceiptListButton() {
  const receipt = useReceipt();
  const { details } = useReceiptOrder(receipt);
  return <HeaderOrder amount={details.length} onPress={() => openReceiptOrder(receipt)} />;
}
