import dayjs from 'dayjs';
import { Modal } from '#/components/overlay/Modal';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import { findBatchOf, type RequestBatch } from '#/trade/requisition/requestOrderService';

const hour = (time: string | undefined) => (time && dayjs(time).isValid() ? dayjs(time).format('HH:mm') : (time ?? ''));

/** Returns the rules of an ordering cycle for a shop. */
function cycleFacts(batch: RequestBatch): string[] {
  const { requestBatchMinCount: kinds, requestBatchMinUseQty: least, requestBatchMaxUseQty: most } = batch;
  const days = $t({ defaultMessage: '{days}天' }, { days: batch.requestBatchDay ?? '' });
  return [
    $t({ defaultMessage: '模版名称：{name}' }, { name: batch.name }),
    $t(
      { defaultMessage: '订货周期：{cycle}' },
      { cycle: batch.requestBatch === '按天' ? days : (batch.requestBatchWeek ?? '') },
    ),
    kinds !== undefined && $t({ defaultMessage: '最低订购样数：{kinds}' }, { kinds }),
    $t({ defaultMessage: '开始结束时间：{from}～{to}' }, { from: hour(batch.startTime), to: hour(batch.deadTime) }),
    !!least && $t({ defaultMessage: '最低订购件数：{least}' }, { least }),
    !!most && $t({ defaultMessage: '最高订购件数：{most}' }, { most }),
    !!most && most > 0 && $t({ defaultMessage: '本次可订货件数：{left}' }, { left: batch.requestQty ?? 0 }),
  ].filter((fact) => fact !== false);
}

/** Shows the rules of the requisition's ordering cycle. */
export async function showCycle(cart: Cart): Promise<void> {
  const batch = await findBatchOf(cart);
  if (batch)
    Modal.alert($t({ defaultMessage: '要货周期' }), cycleFacts(batch).join('\n'), [
      { text: $t({ defaultMessage: '确认' }) },
    ]);
}
