import { $t } from '#/services/text/intl';

// The refund states of a mall order

const FULL_APPLY = 'REFUNDING';
const FULL_REJECT = 'REJECTED';
const FULL_AGREE = 'REFUNDED';
const FULL_CANCELED = 'REVERSED';
const HALF_AGREE = 'PARTIAL_REFUNDED';

const texts = (): Record<string, string> => ({
  [FULL_APPLY]: $t({ defaultMessage: '维权处理中' }),
  [FULL_REJECT]: $t({ defaultMessage: '退款已拒绝' }),
  [FULL_AGREE]: $t({ defaultMessage: '退款成功' }),
  [FULL_CANCELED]: $t({ defaultMessage: '退款已撤销' }),
  [HALF_AGREE]: $t({ defaultMessage: '部分退款成功' }),
});

/** Words the state of a refund. @public */
export const getRefundState = (state?: string): string => texts()[state ?? ''] ?? $t({ defaultMessage: '正常非退款' });
