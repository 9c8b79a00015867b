import { confirm } from '#/components/overlay/ask';
import { type LastPayAttempt, receiptorderLastpay, receiptorderPrepay } from '#/services/fund/fundPaymentService';
import { isUnanswered } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

/**
 * Returns the result of the last payment on another device. The server may refuse the request for an order without one.
 */
export const readLastAttempt = (order_id: string): Promise<LastPayAttempt | undefined> =>
  receiptorderLastpay({ order_id }).catch((error) => {
    if (isUnanswered(error)) throw error;
    return undefined;
  });

/** Whether the money has arrived. While a code can still be scanned, it hasn't. */
export const hasArrived = ({ scan_state_code, state }: LastPayAttempt = {}): boolean =>
  scan_state_code == null && state === 'SUCCESS';

interface Scanned {
  id: string;
  cash: number;
  /** The last code, if it is known. */
  last?: string;
}

/**
 * Returns the code with which another phone pays an order. An open code is used again, as two codes could both be paid.
 * Returns "paid" if the last code was paid, and undefined if the payer cancels.
 */
export async function codeToScan({ id, cash, last }: Scanned): Promise<{ code: string } | 'paid' | undefined> {
  const attempt = await readLastAttempt(id);
  if (hasArrived(attempt)) return 'paid';
  const isOpen = attempt?.scan_state_code === 0;
  if (isOpen && last) return { code: last };
  // A refusal tells nothing about a code that is known.
  if (isOpen || (last && !attempt)) {
    const question = $t({ defaultMessage: '上一个付款码还可以扫码付款，请勿重复付款。是否生成新的付款码？' });
    if (!(await confirm(question))) return undefined;
  }
  const code = await receiptorderPrepay({ order_id: id, cash });
  if (!code) throw new Error($t({ defaultMessage: '接口未返回码牌信息' }));
  return { code };
}
