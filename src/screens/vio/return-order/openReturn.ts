import { linesOfGoods } from '#/documents/matchingLine';
import { openLine } from '#/documents/openLine';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { PurchaseReturn } from '#/trade/purchase/return/returnDocument';
import { newPurchaseReturnLine } from '#/trade/purchase/return/returnLines';

/** Goods are scanned one after the other, or looked for in the list, as the user has chosen. */
export function openReturnGoodsEntry({ key: doc }: PurchaseReturn): void {
  if (getSession().preferences.enableScanMode) navigate('vio/return-order/scan-result', { doc });
  else navigate('vio/return-order/goods', { doc });
}

/** Goes on with an unfinished return where its lines are chosen. */
export function continueReturn(document: PurchaseReturn): void {
  if (document.get().order.receiveOrderFid) navigate('vio/return-order/select-order');
  else openReturnGoodsEntry(document);
}

/** Opens the editor with the line of the goods, or with a new one, which is stored only once it is confirmed. */
export function openReturnGoods(document: PurchaseReturn, goods: PurchaseGoods): void {
  const item = linesOfGoods(document.get().order.details, goods)[0] ?? newPurchaseReturnLine(goods);
  openLine('vio/return-order/edit', { item, goods, doc: document.key });
}
