import { Modal } from '#/components/overlay/Modal';
import { $t } from '#/services/text/intl';

/** Sends the form of a bank's page to the bank, in a window of its own. Nothing else of the page is used. */
export function openBankForm(html: string): void {
  const given = new DOMParser().parseFromString(html, 'text/html').querySelector('form');
  const action = given?.getAttribute('action') ?? '';
  if (!given || !/^https?:/i.test(action)) {
    Modal.error($t({ defaultMessage: '浏览器无法打开该银行的付款页面，请在手机APP中付款' }));
    return;
  }
  const form = document.createElement('form');
  Object.assign(form, { method: given.method, action, target: '_blank', rel: 'noopener', hidden: true });
  form.acceptCharset = given.acceptCharset;
  for (const [name, value] of new FormData(given)) {
    const field = document.createElement('input');
    Object.assign(field, { type: 'hidden', name, value: String(value) });
    form.append(field);
  }
  document.body.append(form);
  form.submit();
  form.remove();
}
