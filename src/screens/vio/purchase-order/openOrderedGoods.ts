import { openLine } from '#/documents/openLine';
import { getSession } from '#/services/session/session';
import { type Purchase, purchaseLineOf } from '#/trade/purchase/order/purchaseDocument';
import { createPurchaseLine, type PurchaseGoods } from '#/trade/purchase/purchaseLines';

/** Opens the editor on the line of the goods. A new line is only stored when it is confirmed. */
export function openOrderedGoods({ key: doc, get }: Purchase, goods: PurchaseGoods): void {
  const item = purchaseLineOf(get().order, goods) ?? createPurchaseLine(goods, getSession().setting.enableAssistUnit);
  openLine('vio/purchase-order/edit', { item, goods, doc });
}
