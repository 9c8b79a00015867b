import { showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';
import type { Adjustment } from '#/trade/stock/adjustment/adjustmentDocument';

/** After a saved adjustment the way on leads to the list, after a new one to the next. */
export const showAdjustmentDone = ({ key }: Adjustment, title: string, clear?: () => void): void =>
  showResult({
    title,
    replaces: !!key,
    again: {
      text: $t({ defaultMessage: '继续操作' }),
      ...(key ? { route: 'vio/inventory-adjust/orders' } : { route: 'vio/inventory-adjust/preselect' }),
    },
    clear,
  });
