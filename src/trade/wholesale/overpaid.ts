import { confirm } from '#/components/overlay/ask';
import { $t } from '#/services/text/intl';

/** Whoever audits an order that is paid with more than it costs is asked about that first. */
export const isOverpaid = (money: number, paid: number | undefined, audit: boolean): boolean =>
  audit && money !== 0 && (paid ?? 0) > money;

export const askOverpaid = (): Promise<boolean> =>
  confirm($t({ defaultMessage: '付款金额超过单据金额，超出部分金额将转为客户预收，是否继续审核' }));
