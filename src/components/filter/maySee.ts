import { Modal } from '#/components/overlay/Modal';
import { checkDataQuery } from '#/services/dates/earliestDate';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

/** Returns whether the user may query the day, and shows a message when not. */
export function maySee(start: string): boolean {
  try {
    checkDataQuery(start);
    return true;
  } catch (error) {
    Modal.error($t({ defaultMessage: '提示' }), messageOf(error));
    return false;
  }
}
