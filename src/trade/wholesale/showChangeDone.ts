import { showResult, type WayOn } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

/** The lists of saved documents, and how the way back to each is called. */
const LISTS = {
  booking: (): WayOn => ({ text: $t({ defaultMessage: '继续操作' }), route: 'whs/wholesale-orders/orders' }),
  sale: (): WayOn => ({ text: $t({ defaultMessage: '继续操作' }), route: 'whs/wholesale-out-orders/orders' }),
  return: (): WayOn => ({ text: $t({ defaultMessage: '继续退货' }), route: 'whs/wholesale-back-orders/orders' }),
};

type Done = Partial<Pick<Parameters<typeof showResult>[0], 'title' | 'document' | 'message' | 'aside'>>;

/** Something was done with a saved document. The page takes the place of its screen, and leads back to the list. */
export const showChangeDone = (kind: keyof typeof LISTS, done: Done = {}): void =>
  showResult({ title: $t({ defaultMessage: '操作成功' }), ...done, replaces: true, again: LISTS[kind]() });
