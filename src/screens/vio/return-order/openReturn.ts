import { linesOfGoods } from '#/documents/matchingLine';
import { openLine } from '#/documents/openLine';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { PurchaseReturn } from '#/trade/purchase/return/returnDocument';
import { newPurchaseReturnLine } from '#/trade/purchase/return/returnLines';

/** Opens the scan or the list of goods, as the user has chosen. */
export function openReturnGoodsEntry({ key: doc }: PurchaseReturn): void {
  if (getSession().preferences.enableScanMode) navigate('vio/return-order/scan-result', { doc });
  else navigate('vio/return-order/goods', { doc });
}

/** Opens the screen where the lines of an unfinished return are chosen. */
export function continueReturn(document: PurchaseReturn): void {
  if (document.get().order.receiveOrderFid) navigate('vio/return-order/select-order');
  else openReturnGoodsEntry(document);
}

/** Opens the editor on the line of the goods. A new line is only stored when it is confirmed. */
export function openReturnGoods(document: PurchaseReturn, goods: PurchaseGoods): void {
  const item = linesOfGoods(document.get().order.details, goods)[0] ?? newPurchaseReturnLine(goods);
  openLine('vio/return-order/edit', { item, goods, doc: document.key });
}
