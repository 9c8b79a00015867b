import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import type { Receipt } from '#/trade/purchase/receipt/receiptDocument';

/** Goods are scanned one after the other, or looked for in the list, as the user has chosen. */
export function openReceiptGoodsEntry({ key: doc }: Receipt): void {
  if (getSession().preferences.enableScanMode) navigate('vio/purchase-receive/scan-result', { doc });
  else navigate('vio/purchase-receive/goods', { doc });
}

/** Leads to the receipt as a whole. A saved one has a screen of its own. */
export function openReceiptOrder({ key, get }: Receipt): void {
  if (key) navigate('vio/receive-orders/order', { id: key });
  else if (get().order.purchaseOrderFid) navigate('vio/purchase-receive/order', {});
  else navigate('vio/purchase-receive/without-order');
}

/** Goes on with the unfinished receipt. `stateName` says how far its purchase order had been received. */
export function continuePurchaseReceipt(receipt: Receipt, stateName?: string): void {
  const { enableScanMode } = getSession().preferences;
  if (enableScanMode) navigate('vio/purchase-receive/scan-result', { stateName });
  else if (receipt.get().order.purchaseOrderFid) navigate('vio/purchase-receive/order', { stateName });
  else navigate('vio/purchase-receive/goods');
}
