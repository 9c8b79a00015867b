import type { StateTag } from '#/documents/DocumentRow';
import { inWords } from '#/services/text/storedWords';
import type { CheckOrder } from '#/trade/stock/count/checkOrder';

/** Returns the tag for the state of the count, whose names come from the back office. */
export function missionStatusTag(status: CheckOrder['checkOrderStatus']): StateTag | undefined {
  if (!status) return undefined;
  if (status.endsWith('中')) return { type: 'warning', text: inWords(status) };
  return { type: status === '复盘完成' ? 'success' : 'process', text: inWords(status) };
}
