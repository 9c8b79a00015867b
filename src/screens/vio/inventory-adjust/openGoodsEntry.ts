import { getBarCodeParam } from '#/services/commonService/settings';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';

/** Goods are scanned one after the other, or looked for in the list, as the user has chosen. */
export async function openGoodsEntry(): Promise<void> {
  if (!getSession().preferences.enableScanMode) return navigate('vio/inventory-adjust/goods');
  navigate('vio/inventory-adjust/scan-result', { posConfig: await getBarCodeParam() });
}
