import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { getBarCodeParam } from '#/services/user/settings';
import type { Adjustment } from '#/trade/stock/adjustment/adjustmentDocument';

/** Goods are scanned one after the other, or looked for in the list, as the user has chosen. */
export async function openAdjustmentGoodsEntry({ key: doc }: Adjustment): Promise<void> {
  if (!getSession().preferences.enableScanMode) return navigate('vio/inventory-adjust/goods', { doc });
  navigate('vio/inventory-adjust/scan-result', { doc, posConfig: await getBarCodeParam() });
}
