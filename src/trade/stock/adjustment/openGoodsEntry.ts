import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { getBarCodeParam } from '#/services/user/settings';
import type { Adjustment } from '#/trade/stock/adjustment/adjustmentDocument';

/** Opens the scanner or the list of goods, as set in the user's preferences. */
export async function openAdjustmentGoodsEntry({ key: doc }: Adjustment): Promise<void> {
  if (!getSession().preferences.enableScanMode) return navigate('vio/inventory-adjust/goods', { doc });
  navigate('vio/inventory-adjust/scan-result', { doc, posConfig: await getBarCodeParam() });
}
