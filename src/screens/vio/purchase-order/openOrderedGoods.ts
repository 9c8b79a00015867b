import { openLine } from '#/documents/openLine';
import { getSession } from '#/services/session/session';
import { type Purchase, purchaseLineOf } from '#/trade/purchase/order/purchaseDocument';
import { createPurchaseLine, type PurchaseGoods } from '#/trade/purchase/purchaseLines';

/** Opens the editor with the line of the goods, or with a new one, which is stored only once it is confirmed. */
export function openOrderedGoods({ key: doc, get }: Purchase, goods: PurchaseGoods): void {
  const item = purchaseLineOf(get().order, goods) ?? createPurchaseLine(goods, getSession().setting.enableAssistUnit);
  openLine('vio/purchase-order/edit', { item, goods, doc });
}
