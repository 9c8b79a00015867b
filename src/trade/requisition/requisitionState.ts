import { pendingTag } from '#/documents/auditTag';
import type { StateTag } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { Cart } from '#/trade/requisition/cart';

type States = Pick<Cart, 'orderState' | 'orderStateName' | 'requestOrderTransferState'>;

const DELIVERED: Record<string, StateTag['type']> = { 全部发货: 'success', 部分发货: 'error' };

/** Returns the state of a requisition: its delivery state, unless it is pending, void, stopped or expired. */
export function requisitionTag(order: States): StateTag | undefined {
  const { orderState, orderStateName = '', requestOrderTransferState: delivery } = order;
  const type = DELIVERED[delivery];
  if (orderState === 1) return pendingTag();
  if (orderStateName.endsWith('作废')) return { type: 'disabled', text: $t({ defaultMessage: '已作废' }) };
  if (orderStateName.endsWith('中止')) return { type: 'error', text: $t({ defaultMessage: '已中止' }) };
  if (orderStateName.endsWith('失效') && !type) return { type: 'disabled', text: $t({ defaultMessage: '已失效' }) };
  return delivery ? { type: type ?? 'process', text: inWords(delivery) } : undefined;
}
