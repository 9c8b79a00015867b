import { during } from '#/components/overlay/during';
import { mayBeStored } from '#/documents/attempt';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getPurchaseOrder } from '#/trade/purchase/order/purchaseService';
import type { ReceiveOrder } from '#/trade/purchase/receipt/receipt';
import { changeReceipt, type Receipt } from '#/trade/purchase/receipt/receiptDocument';
import { expectedNow, receiptOf } from '#/trade/purchase/receipt/receiptLines';

/** Opens the scan page or the list of goods, by the user's preference. */
export function openReceiptGoodsEntry({ key: doc }: Receipt): void {
  if (getSession().preferences.enableScanMode) navigate('vio/purchase-receive/scan-result', { doc });
  else navigate('vio/purchase-receive/goods', { doc });
}

/** Opens the whole receipt. A saved one has its own screen. */
export function openReceiptOrder({ key, get }: Receipt): void {
  if (key) navigate('vio/receive-orders/order', { id: key });
  else if (get().order.purchaseOrderFid) navigate('vio/purchase-receive/order', {});
  else navigate('vio/purchase-receive/without-order');
}

/** Reads a purchase order and returns it as a receipt. */
export async function readPurchaseAsReceipt(orderFid: string): Promise<ReceiveOrder> {
  const { user, preferences } = getSession();
  const reads = { queryBarcode: true, queryPosItem: true, queryFilter: true, queryParentBarcode: true };
  const order = await getPurchaseOrder(orderFid, reads).catch((error) => {
    console.warn(error);
    throw new Error($t({ defaultMessage: '单据号{orderFid}查询失败' }, { orderFid }));
  });
  return receiptOf(order, user.userName, preferences.enableScanMode || preferences.enableScale);
}

/** Shows the unfinished receipt. `stateName` is the receipt state of its purchase order. */
export function showPurchaseReceipt(receipt: Receipt, stateName?: string): void {
  const { enableScanMode } = getSession().preferences;
  if (enableScanMode) navigate('vio/purchase-receive/scan-result', { stateName, doc: receipt.key });
  else if (receipt.get().order.purchaseOrderFid) navigate('vio/purchase-receive/order', { stateName });
  else navigate('vio/purchase-receive/goods', { doc: receipt.key });
}

/** Continues the unfinished receipt, with changes that others made to its purchase order. */
export async function continuePurchaseReceipt(receipt: Receipt): Promise<void> {
  const held = receipt.get();
  const { purchaseOrderFid } = held.order;
  if (purchaseOrderFid && !mayBeStored(held)) {
    // Without a connection the receipt stays as it is. The question before its audit names later changes.
    const reading = readPurchaseAsReceipt(purchaseOrderFid).catch(() => undefined);
    const now = await during($t({ defaultMessage: '加载中' }), reading);
    if (now) changeReceipt(receipt, expectedNow(held.order, now));
  }
  showPurchaseReceipt(receipt);
}
