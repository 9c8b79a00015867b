import { Modal } from '#/components/overlay/Modal';
import { linesOfGoods } from '#/documents/matchingLine';
import { countedSoFar, NOTHING, tellCountedAnew } from '#/documents/ticks';
import { changeLine } from '#/services/documents/changeLine';
import type { LineChange } from '#/services/documents/lineRules';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { product, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { ifSeen, type Receipt, removeReceiptLine, saveReceiptLine } from '#/trade/purchase/receipt/receiptDocument';
import { scannedReceiptGoods } from '#/trade/purchase/receipt/receiptGoods';
import { exemptCategories, receiptLimits } from '#/trade/purchase/receipt/receiptLimits';
import { newReceiptLine, type ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';

/** A label from the scales names goods by its beginning. */
function carries(code: string): (line: ReceiveOrderLine) => boolean {
  const codes = new Set([code, checkBarCode(code, getSession().setting.barcodeParams?.preBarcode)]);
  return ({ itemBarcodes, wmsBarcode, parentItemBarcodes }) =>
    [itemBarcodes, wmsBarcode, parentItemBarcodes].some((known) =>
      known?.split(',').some((each) => codes.has(each.trim())),
    );
}

export const notOrdered = (code: string): Error => new Error($t({ defaultMessage: '商品{code}不在清单中' }, { code }));

/** What a code means while goods are scanned one after the other. A purchase order holds all that may arrive. */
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

/** A quantity that is only expected leaves room for all that comes. */
const isFull = ({ isCounted, confirmed, itemQty, orderDetailPurchaseQty }: ReceiveOrderLine): boolean =>
  (isCounted !== false || !!confirmed) && orderDetailPurchaseQty !== undefined && itemQty >= orderDetailPurchaseQty;

/**
 * The line that the scanned goods go to. Where an order has them on several lines, the first that still expects some;
 * a part of ordered goods goes to the line that carries its code. Without an order the goods get a line of their own.
 */
export function lineToReceive(
  { details, purchaseOrderFid }: ReceiveOrder,
  goods: ReceivedGoods,
  code: string,
): ReceiveOrderLine | undefined {
  const own = linesOfGoods(details, goods);
  if (!purchaseOrderFid) return own[0] ?? newReceiptLine(goods, true);
  const isMeant = carries(code);
  // Products may share a barcode. Who chooses one of them doesn't mean the line of another.
  const lines = own.length
    ? own
    : details.filter((line) => isMeant(line.itemNum === goods.itemNum ? line : { ...line, itemBarcodes: undefined }));
  return lines.find((line) => !isFull(line)) ?? lines.at(-1);
}

/** Stores a line with what was counted of it, within the limits of quantity and price, or says which one it breaks. */
export async function receiveLine(
  receipt: Receipt,
  held: ReceiveOrderLine,
  change: Pick<LineChange, 'useQty' | 'more'>,
  goods: ReceivedGoods,
  exempt: Promise<ReadonlySet<string>>,
): Promise<void> {
  const { order } = receipt.get();
  const counted = change.more ? countedSoFar(held, 'receipt') : held;
  const { line, problem } = changeLine(counted, change, { kind: 'receipt', goods });
  if (problem) throw new Error(problem);
  const isExempt = (await exempt).has(goods.itemCategoryCode ?? '');
  const { quantity, price } = receiptLimits(order, line, goods, isExempt, getSession().setting);
  if (line.itemQty > quantity) return Modal.error($t({ defaultMessage: '不可超量收货' }));
  if (line.itemPrice > price) {
    const most = ifSeen(round(product(price, line.itemUseRate), 4));
    return Modal.error($t({ defaultMessage: '收货单价不可以超过{price}' }, { price: most }));
  }
  saveReceiptLine(receipt, { ...line, isCounted: true, confirmed: true });
  if (change.more) tellCountedAnew(held, held.confirmed);
}

/** The line as if nothing of it had come. */
export const uncounted = (line: ReceiveOrderLine): ReceiveOrderLine =>
  changeLine(line, NOTHING, { kind: 'receipt' }).line;

/** Nothing has come after all. A line of a purchase order stays, as its goods may still be scanned. */
export function uncountLine(receipt: Receipt, line: ReceiveOrderLine): void {
  if (receipt.get().order.purchaseOrderFid)
    saveReceiptLine(receipt, { ...uncounted(line), isCounted: true, confirmed: false });
  else removeReceiptLine(receipt, line);
}

/** The categories without a price limit, read once for many scans. */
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
