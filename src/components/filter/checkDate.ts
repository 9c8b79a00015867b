import { Modal } from '#/components/overlay/Modal';
import { tooLong } from '#/services/dates/duration';
import type { DateRange } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';

/** Returns whether a report may cover so many branches and days, and shows a message when not. */
export function checkDate(range: DateRange, branches: readonly unknown[]): boolean {
  if (!tooLong(range, branches.length)) return true;
  Modal.error($t({ defaultMessage: '门店数超过最大可查询数量 50 家，请修改' }));
  return false;
}
