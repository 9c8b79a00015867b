import type { GoodsQuery } from '#/services/goods/goodsService';
import { figuresQuery } from '#/services/goods/layoutQuery';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import type { ReceiveOrder } from '#/trade/purchase/receipt/receipt';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { getScannedGoodsToReceive, searchGoodsToReceive } from '#/trade/purchase/receipt/receiveService';
import { type SuppliedHead, type SupplierRange, supplierScope } from '#/trade/purchase/supplierRange';
import { unpackKits } from '#/trade/purchase/unpackKits';

/** What every look-up of goods says about the receipt. Supermarkets receive goods however the business is done. */
export const receiptScope = (order: SuppliedHead, range?: SupplierRange): GoodsQuery => ({
  ...supplierScope(order, range),
  ...(isSupermarket() && { itemMethod: undefined }),
});

/** What a list of goods for the receipt asks. Its rows show what else the user has chosen. */
export const receiptListQuery = (order: ReceiveOrder, range?: SupplierRange): GoodsQuery => ({
  ...receiptScope(order, range),
  storehouseNum: order.storehouseNum,
  queryItemHasMatrix: true,
  ...figuresQuery('receiveOrder'),
});

interface Scan {
  /** Asked for beside the usual. */
  asked?: GoodsQuery;
  /** How far the members of a kit keep to the supplier. */
  memberRange?: SupplierRange;
}

/** The goods that a scanned code means. What a kit is made of takes its place. */
export async function scannedReceiptGoods(
  order: SuppliedHead,
  code: string,
  { asked, memberRange = 'goods' }: Scan = {},
): Promise<ReceivedGoods[]> {
  const found = await getScannedGoodsToReceive(
    checkBarCode(code, getSession().setting.barcodeParams?.preBarcode),
    { ...receiptScope(order), queryKit: true, checkWmsBarCode: true, ...asked },
    'posItemKits,itemInventoryQty',
  );
  return unpackKits(found, (itemNumString) =>
    searchGoodsToReceive('', 1, 10_000, { ...receiptScope(order, memberRange), itemNumString, checkWmsBarCode: true }),
  );
}
