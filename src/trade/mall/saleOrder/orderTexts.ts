import dayjs from 'dayjs';
import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { isGathering } from '#/trade/mall/saleOrder/saleOrder';
import type { ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

/** The state of an order, in the mall's words. */
export function mallOrderState(order: ZorvaneSaleOrder): string {
  if (isGathering(order)) return $t({ defaultMessage: '拼团中' });
  const { sale_order_state_desc: state = '', process_literal_map } = order;
  const isLate = process_literal_map?.DeliveryState === '超期核销' && ['已核销', '已完成'].includes(state);
  return isLate ? `${inWords(state)} ${$t({ defaultMessage: '(超期核销)' })}` : inWords(state);
}

/** Names the store that sends the goods, or where they were ordered. */
export function storeFact({ pick_type, branch_name, pick_branch_name }: ZorvaneSaleOrder): Fact {
  if (pick_type === 'EXPRESS') return [$t({ defaultMessage: '发货仓库：' }), pick_branch_name || '-'];
  const label = pick_type === 'DELIVERY' ? $t({ defaultMessage: '发货门店：' }) : $t({ defaultMessage: '下单门店：' });
  return [label, branch_name || '-'];
}

const SHOWN = 6;
/** The number of an order on its card. A masked number keeps its end, which tells orders apart. */
export const showOrderNum = (id = '', isMasked = false): string =>
  isMasked && id.length > SHOWN ? `${id.slice(0, 2)}****${id.slice(-SHOWN)}` : id;

/** Returns a text such as "2026-12-24 09:30~10:30". An end on another day includes that day. */
export function promisedTime({ promise_start, promise_end }: ZorvaneSaleOrder): string {
  const [start, end] = [promise_start, promise_end].map((time) => (time ? dayjs(time) : undefined));
  if (!start || !end) return (start ?? end)?.format('YYYY-MM-DD HH:mm') ?? '';
  return `${start.format('YYYY-MM-DD HH:mm')}~${end.format(end.isSame(start, 'day') ? 'HH:mm' : 'YYYY-MM-DD HH:mm')}`;
}

/** Whether the buyer has been told to fetch the goods. */
export const noticeText = ({ state }: NonNullable<ZorvaneSaleOrder['delivery_notice_record_dto']>): string =>
  state === 'PROCESSING' ? $t({ defaultMessage: '通知中' }) : $t({ defaultMessage: '已通知' });
