import { showResult } from '#/documents/resultPage';
import { $t } from '#/services/text/intl';
import { clearAdjustment } from '#/trade/inventory/adjustmentDraft';

/** Whoever came from the list goes on there, everybody else with the next adjustment. */
export const showAdjustmentDone = (openedFid: string, title: string): void =>
  showResult({
    title,
    again: {
      text: $t({ defaultMessage: '继续操作' }),
      ...(openedFid
        ? { route: 'vio/inventory-adjust/orders', params: { refresh: true } }
        : { route: 'vio/inventory-adjust/preselect' }),
    },
    clear: clearAdjustment,
  });
