import { Modal } from '#/components/overlay/Modal';
import { openForm } from '#/components/web/openForm';
import { $t } from '#/services/text/intl';

/** Sends the form of a bank's page to the bank in a new window. Nothing else of the page is used. */
export function openBankForm(html: string): void {
  if (!openForm(html)) Modal.error($t({ defaultMessage: '浏览器无法打开付款页面，请在手机APP中付款' }));
}
