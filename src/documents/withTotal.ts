import type { DocumentStore } from '#/documents/documentStore';
import { hasUnsavedChanges } from '#/documents/openDocument';

/**
 * Returns the order for printing. The back office's total only fits the stored lines: changed ones get `money`, and so
 * does an order that was read without a total.
 */
export function withTotal<Order extends { orderTotalMoney?: number }>(
  document: DocumentStore<{ order: Order }>,
  money: number,
): Order {
  const { order } = document.get();
  const isStored = order.orderTotalMoney !== undefined && !hasUnsavedChanges(document);
  return isStored ? order : { ...order, orderTotalMoney: money };
}
