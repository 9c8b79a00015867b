import type { ReactNode } from 'react';
import { type SavedLink, showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

interface Done {
  title?: string;
  message?: string;
  aside?: ReactNode;
  document?: SavedLink;
}

/** Something was done with a saved sale; the way on leads back to the list. */
export const showSaleDone = ({ title = $t({ defaultMessage: '操作成功' }), message, aside, document }: Done): void =>
  showResult({
    title,
    document,
    message,
    aside,
    replaces: true,
    again: {
      text: $t({ defaultMessage: '继续操作' }),
      route: 'whs/wholesale-out-orders/orders',
    },
  });
