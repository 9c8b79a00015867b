import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { getSession } from '#/services/session/session';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

/** Continues the unfinished sale with the scanner, the ordered lines or the catalogue. */
export function resumeSale({ wholesaleBookFid }: Pick<WholesaleSaleOrder, 'wholesaleBookFid'>): void {
  if (getSession().preferences.enableScanMode) navigate('whs/wholesale-out/scan-result');
  else navigate(wholesaleBookFid ? 'whs/wholesale-out/order' : 'whs/wholesale-out/goods', THE_DRAFT);
}
