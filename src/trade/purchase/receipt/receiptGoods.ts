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

/**
 * Returns the parameters of every goods search for the receipt. Supermarkets receive goods of every form of business.
 */
export const receiptScope = (order: SuppliedHead, range?: SupplierRange): GoodsQuery => ({
  ...supplierScope(order, range),
  ...(isSupermarket() && { itemMethod: undefined }),
});

/** Returns the query for a list of goods to receive. It adds the figures that the user has chosen for the rows. */
export const receiptListQuery = (order: ReceiveOrder, range?: SupplierRange): GoodsQuery => ({
  ...receiptScope(order, range),
  storehouseNum: order.storehouseNum,
  ...figuresQuery('receiveOrder'),
});

interface Scan {
  /** Additional parameters of the search. */
  asked?: GoodsQuery;
  /** Limits the members of a kit to goods of the supplier. */
  memberRange?: SupplierRange;
}

/** Returns the goods of a scanned code. Kits are replaced by their members. */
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
