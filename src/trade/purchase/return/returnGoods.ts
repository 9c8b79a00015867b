import type { GoodsQuery } from '#/services/goods/goodsService';
import { goodsToday } from '#/services/goods/goodsToday';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { ReturnOrder, ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { getScannedGoodsToReturn, searchGoodsToReturn } from '#/trade/purchase/return/returnService';
import { type SupplierRange, suppliedBy } from '#/trade/purchase/supplierRange';
import { unpackKits } from '#/trade/purchase/unpackKits';

type Head = Pick<ReturnOrder, 'branchNum' | 'supplierNum' | 'supplierAgreementNo' | 'supplierMethod'>;

/** What every look-up of goods says about the return. */
export const purchaseReturnScope = (order: Head, range: SupplierRange = 'goods'): GoodsQuery => ({
  branchNum: order.branchNum,
  supplierNum: order.supplierNum,
  supplierAgreementNo: order.supplierAgreementNo,
  itemMethod: order.supplierMethod,
  itemDepartment: getSession().user.appUserDepartment,
  ...suppliedBy(order.supplierNum, range),
});

/** The goods that a scanned code means. */
export async function scannedToReturn(order: Head, code: string, range?: SupplierRange): Promise<PurchaseGoods[]> {
  const scope = purchaseReturnScope(order, range);
  return unpackKits(await getScannedGoodsToReturn(code, scope, 'posItemKits'), (itemNumString) =>
    searchGoodsToReturn('', 1, 1000, { ...scope, itemNumString, ignoreItemTypes: '4' }),
  );
}

/** The goods of a line as they are today. */
export const readGoodsToReturn = (
  { supplierNum, branchNum, supplierAgreementNo }: Head,
  line: Pick<ReturnOrderLine, 'itemNum'>,
): Promise<PurchaseGoods> =>
  goodsToday(
    searchGoodsToReturn,
    line,
    { supplierNum, branchNum, supplierAgreementNo, itemDepartment: getSession().user.appUserDepartment },
    $t({ defaultMessage: '商品信息无法获取' }),
  );
