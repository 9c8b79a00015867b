import { webAddress } from '#/services/platform/webAddress';

/** The site's policy forbids forms. This empty page has a policy of its own. */
const ADDRESS = '/foreign/form.html';

/** Returns a copy of a form, without the scripts and handlers of its page. */
function copyInto(page: Document, given: HTMLFormElement, action: URL): HTMLFormElement {
  const form = page.createElement('form');
  // A field of the form may be named like one of these properties.
  form.setAttribute('method', given.getAttribute('method') ?? 'get');
  form.setAttribute('action', action.href);
  form.setAttribute('accept-charset', given.getAttribute('accept-charset') ?? '');
  form.hidden = true;
  for (const [name, value] of new FormData(given)) {
    const field = page.createElement('input');
    Object.assign(field, { type: 'hidden', name, value: String(value) });
    form.append(field);
  }
  page.body.append(form);
  return form;
}

/**
 * Sends the first form of a page to its address, such as that of a bank, in a new browser window. Call it during a
 * press, or the browser blocks the window. Returns false without such a form or window.
 */
export function openForm(html: string): boolean {
  const given = new DOMParser().parseFromString(html, 'text/html').querySelector('form');
  const address = given?.getAttribute('action') ?? '';
  const action = /^https?:/i.test(address) ? webAddress(address) : undefined;
  const opened = given && action ? window.open(ADDRESS) : null;
  if (!given || !action || !opened) return false;
  opened.addEventListener('load', () =>
    HTMLFormElement.prototype.submit.call(copyInto(opened.document, given, action)),
  );
  return true;
}
