import { showDone } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';

/** Shows the result of a step, and leads back to the list. */
export const showCarryDone = (title: string, message?: string): void =>
  showDone(
    {
      text: $t({ defaultMessage: '继续结转' }),
      route: 'vio/inventory-business/list',
    },
    { title, message },
  );
