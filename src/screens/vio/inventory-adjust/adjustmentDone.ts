import { opens, savedAs, showResult } from '#/documents/resultPage';
import type { Saved } from '#/documents/savedKind';
import { navigate } from '#/services/navigation/rootNavigation';
import type { Adjustment } from '#/trade/stock/adjustment/adjustmentDocument';
import { adjustmentOpening } from '#/trade/stock/adjustment/adjustmentKind';
import type { AdjustState } from '#/trade/stock/adjustment/inventoryAdjust';

/** Shows the result of a save. A saved adjustment leads to the list, a new one to the next. */
export function showAdjustmentDone(adjustment: Adjustment, title: string, saved?: Saved<AdjustState, unknown>): void {
  const { key } = adjustment;
  const open = opens(
    (orderFid) => adjustmentOpening({ ...saved!.doc.order, orderFid }),
    (doc) => navigate('vio/inventory-adjust/order', { doc }),
  );
  showResult({
    title,
    document: saved && savedAs(adjustment, saved, open),
    replaces: !!key,
    again: {
      ...(key ? { route: 'vio/inventory-adjust/orders' } : { route: 'vio/inventory-adjust/preselect' }),
    },
    clear: saved?.clear,
  });
}
