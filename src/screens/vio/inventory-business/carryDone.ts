import { showDone } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

/** Something was done with a carry-forward; the way on leads back to the list. */
export const showCarryDone = (title: string, message?: string): void =>
  showDone(
    {
      text: $t({ defaultMessage: '继续结转' }),
      route: 'vio/inventory-business/list',
    },
    { title, message },
  );
