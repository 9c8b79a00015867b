import { Modal } from '#/components/overlay/Modal';
import { linesOfGoods } from '#/documents/matchingLine';
import type { LineChange } from '#/services/documents/lineRules';
import { bearsCode } from '#/services/goods/barcode';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { surplusOf } from '#/services/goods/units';
import { product, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { ifSeen, type Receipt, removeReceiptLine, saveReceiptLine } from '#/trade/purchase/receipt/receiptDocument';
import { scannedReceiptGoods } from '#/trade/purchase/receipt/receiptGoods';
import { exemptCategories, receiptLimits } from '#/trade/purchase/receipt/receiptLimits';
import { arrivingPurchases, newReceiptLine, type ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { tellCountedAnew } from '#/trade/receiving/ticking';

/**
 * Returns a function that finds lines by a scanned code. Labels of scales hold the code of the goods at their
 * beginning.
 */
function carries(code: string): (line: ReceiveOrderLine) => boolean {
  const codes = [code, checkBarCode(code, getSession().setting.barcodeParams?.preBarcode)];
  return ({ itemBarcodes, wmsBarcode, parentItemBarcodes }) =>
    [itemBarcodes, wmsBarcode, parentItemBarcodes].some((known) => codes.some((each) => bearsCode(known, each)));
}

export const notOrdered = (code: string): Error => new Error($t({ defaultMessage: '商品{code}不在清单中' }, { code }));

/** Returns the goods of a code in scan mode. Throws if a purchase order doesn't contain them. */
export async function goodsToReceive(order: ReceiveOrder, code: string): Promise<ReceivedGoods[]> {
  const isOrdered = !!order.purchaseOrderFid;
  const found = await scannedReceiptGoods(order, code, {
    memberRange: 'scanMode',
    asked: {
      queryLatestInPrice: true,
      queryInventory: true,
      lastPriceType: '收货单',
      ...(isOrdered && { filterType: '', filterItemTypeQuery: '' }),
    },
  });
  if (found.length && isOrdered && !order.details.some(carries(code))) {
    throw notOrdered(code);
  }
  return found;
}

/**
 * Returns the line for scanned goods. If an order has several lines for them, it is the first one that isn't full.
 * Parts of ordered goods are counted on the line with their code. Without an order it is the existing
 * line of the goods, or a new one.
 */
export function lineToReceive(
  { details, purchaseOrderFid }: ReceiveOrder,
  goods: ReceivedGoods,
  code: string,
): ReceiveOrderLine | undefined {
  const own = linesOfGoods(details, goods);
  if (!purchaseOrderFid) return own[0] ?? newReceiptLine(goods, true);
  const isMeant = carries(code);
  // Products may share a barcode. The chosen one isn't counted on the line of another.
  const lines = own.length
    ? own
    : details.filter((line) => isMeant(line.itemNum === goods.itemNum ? line : { ...line, itemBarcodes: undefined }));
  return arrivingPurchases.toScan(lines);
}

/** Stores a counted line, or shows which limit of quantity or price it exceeds. */
export async function receiveLine(
  receipt: Receipt,
  held: ReceiveOrderLine,
  change: Pick<LineChange, 'useQty' | 'more'>,
  goods: ReceivedGoods,
  exempt: Promise<ReadonlySet<string>>,
): Promise<void> {
  const { order } = receipt.get();
  const { line, problem } = arrivingPurchases.count(held, change, { goods });
  if (problem) throw new Error(problem);
  const isExempt = (await exempt).has(goods.itemCategoryCode ?? '');
  const { quantity, price } = receiptLimits(order, line, goods, isExempt, getSession().setting);
  if (surplusOf(line, quantity) > 0) return Modal.error($t({ defaultMessage: '不可超量收货' }));
  if (line.itemPrice > price) {
    const most = ifSeen(round(product(price, line.itemUseRate), 4));
    return Modal.error($t({ defaultMessage: '收货单价不可以超过{price}' }, { price: most }));
  }
  saveReceiptLine(receipt, line);
  if (change.more) tellCountedAnew(held, held.confirmed);
}

/** Removes the count of a line. A line of a purchase order stays, as its goods may still be scanned. */
export function uncountLine(receipt: Receipt, line: ReceiveOrderLine): void {
  if (receipt.get().order.purchaseOrderFid)
    saveReceiptLine(receipt, { ...arrivingPurchases.emptied(line), isCounted: true, confirmed: false });
  else removeReceiptLine(receipt, line);
}

/** Returns a function that reads the categories without a price limit, and only sends one request for many scans. */
export function exemptOnce(order: ReceiveOrder): () => Promise<ReadonlySet<string>> {
  let reading: Promise<ReadonlySet<string>> | undefined;
  return () => {
    reading ??= exemptCategories(order, getSession().setting).catch((error) => {
      reading = undefined;
      throw error;
    });
    return reading;
  };
}
