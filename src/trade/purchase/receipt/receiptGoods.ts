import type { GoodsQuery } from '#/services/goods/goodsService';
import { checkBarCode } from '#/services/goods/scaleLabel';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import type { ReceiveOrder } from '#/trade/purchase/receipt/receipt';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { getScannedGoodsToReceive, searchGoodsToReceive } from '#/trade/purchase/receipt/receiveService';
import { type SupplierRange, suppliedBy } from '#/trade/purchase/supplierRange';
import { unpackKits } from '#/trade/purchase/unpackKits';

type Head = Pick<ReceiveOrder, 'branchNum' | 'supplierNum' | 'supplierAgreementNo' | 'supplierMethod'>;

/** What every look-up of goods says about the receipt. */
export const receiptScope = (order: Head, range: SupplierRange = 'goods'): GoodsQuery => ({
  branchNum: order.branchNum,
  supplierNum: order.supplierNum,
  supplierAgreementNo: order.supplierAgreementNo,
  itemMethod: isSupermarket() ? undefined : order.supplierMethod,
  ...suppliedBy(order.supplierNum, range),
});

interface Scan {
  /** Asked for beside the usual. */
  asked?: GoodsQuery;
  /** How far the members of a kit keep to the supplier. */
  memberRange?: SupplierRange;
}

/** The goods that a scanned code means. What a kit is made of takes its place. */
export async function scannedReceiptGoods(
  order: Head,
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
