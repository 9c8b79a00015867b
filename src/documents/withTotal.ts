import type { DocumentStore } from '#/documents/documentStore';
import { hasUnsavedChanges } from '#/documents/openDocument';

/** The order as it is printed. The total of the back office belongs to the stored lines: after changes it is `money`. */
export function withTotal<Order extends object>(
  document: DocumentStore<{ order: Order }>,
  money: number,
): Order & { orderTotalMoney?: number } {
  const { order } = document.get();
  return hasUnsavedChanges(document) ? { ...order, orderTotalMoney: money } : order;
}
