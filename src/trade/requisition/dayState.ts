import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';

interface DayOrder {
  orderState: number;
  requestOrderTransferState?: string;
  /** Set after the first receipt of goods. */
  inDate?: string;
}

export const isOnItsWay = ({ requestOrderTransferState }: DayOrder): boolean =>
  ['部分发货', '全部发货'].includes(requestOrderTransferState ?? '');

/** Returns the state of an order as a word. */
export function dayState(order: DayOrder): string {
  if (order.inDate) return $t({ defaultMessage: '已收货' });
  if (isOnItsWay(order)) return $t({ defaultMessage: '配送中' });
  if (order.orderState === 1) return $t({ defaultMessage: '待审核' });
  if (order.orderState === 3) return $t({ defaultMessage: '已作废' });
  return inWords(order.requestOrderTransferState);
}

type DayStep = 'decide' | 'return' | 'receive' | 'revoke';

/** Returns the next step of the shop for an order. */
export function nextRequestStep(order: DayOrder): DayStep | undefined {
  if (order.orderState === 1) return 'decide';
  if (order.inDate) return 'return';
  if (isOnItsWay(order)) return 'receive';
  return order.orderState === 2 && order.requestOrderTransferState === '待处理' ? 'revoke' : undefined;
}
