import { during } from '#/components/overlay/during';
import { mayBeStored } from '#/documents/attempt';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getPurchaseOrder } from '#/trade/purchase/order/purchaseService';
import type { ReceiveOrder } from '#/trade/purchase/receipt/receipt';
import { changeReceipt, type Receipt } from '#/trade/purchase/receipt/receiptDocument';
import { expectedNow, receiptOf } from '#/trade/purchase/receipt/receiptLines';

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

/** Reads a purchase order as the receipt that it becomes. */
export async function readPurchaseAsReceipt(orderFid: string): Promise<ReceiveOrder> {
  const { user, preferences } = getSession();
  const reads = { queryBarcode: true, queryPosItem: true, queryFilter: true, queryParentBarcode: true };
  const order = await getPurchaseOrder(orderFid, reads).catch((error) => {
    console.warn(error);
    throw new Error($t({ defaultMessage: '单据号{orderFid}查询失败' }, { orderFid }));
  });
  return receiptOf(order, user.userName, preferences.enableScanMode || preferences.enableScale);
}

/** Shows the unfinished receipt. `stateName` says how far its purchase order had been received. */
export function showPurchaseReceipt(receipt: Receipt, stateName?: string): void {
  const { enableScanMode } = getSession().preferences;
  if (enableScanMode) navigate('vio/purchase-receive/scan-result', { stateName, doc: receipt.key });
  else if (receipt.get().order.purchaseOrderFid) navigate('vio/purchase-receive/order', { stateName });
  else navigate('vio/purchase-receive/goods', { doc: receipt.key });
}

/** Goes on with the unfinished receipt. Others may have received some of its purchase order meanwhile. */
export async function continuePurchaseReceipt(receipt: Receipt): Promise<void> {
  const held = receipt.get();
  const { purchaseOrderFid } = held.order;
  if (purchaseOrderFid && !mayBeStored(held)) {
    // Without a connection it stays as it is: the question before its audit names what has come since.
    const reading = readPurchaseAsReceipt(purchaseOrderFid).catch(() => undefined);
    const now = await during($t({ defaultMessage: '加载中' }), reading);
    if (now) changeReceipt(receipt, expectedNow(held.order, now));
  }
  showPurchaseReceipt(receipt);
}
