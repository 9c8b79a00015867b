import type { DocumentStore } from '#/documents/documentStore';
import { hasUnsavedChanges } from '#/documents/openDocument';

/** Returns the order for printing. The back office's total only fits the stored lines: changed ones get `money`. */
export function withTotal<Order extends object>(
  document: DocumentStore<{ order: Order }>,
  money: number,
): Order & { orderTotalMoney?: number } {
  const { order } = document.get();
  return hasUnsavedChanges(document) ? { ...order, orderTotalMoney: money } : order;
}
