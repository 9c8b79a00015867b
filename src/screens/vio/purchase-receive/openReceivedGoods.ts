import { linesOfGoods } from '#/documents/matchingLine';
import { openLine } from '#/documents/openLine';
import type { Receipt } from '#/trade/purchase/receipt/receiptDocument';
import { newReceiptLine, type ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';

/** Opens the editor on the line of the goods. A new line is only stored when it is confirmed. */
export function openReceivedGoods(receipt: Receipt, goods: ReceivedGoods): void {
  const item = linesOfGoods(receipt.get().order.details, goods)[0] ?? newReceiptLine(goods, false);
  openLine('vio/purchase-receive/detail', { item, doc: receipt.key });
}
