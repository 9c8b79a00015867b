import { goodsToday } from '#/services/goods/goodsToday';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { getScannedGoodsToReturn, searchGoodsToReturn } from '#/trade/purchase/return/returnService';
import { type SuppliedHead, type SupplierRange, supplierScope } from '#/trade/purchase/supplierRange';
import { unpackKits } from '#/trade/purchase/unpackKits';

/** Returns the goods of a scanned code. */
export async function scannedToReturn(
  order: SuppliedHead,
  code: string,
  range?: SupplierRange,
): Promise<PurchaseGoods[]> {
  const scope = supplierScope(order, range);
  return unpackKits(await getScannedGoodsToReturn(code, scope, 'posItemKits'), (itemNumString) =>
    searchGoodsToReturn('', 1, 1000, { ...scope, itemNumString, ignoreItemTypes: '4' }),
  );
}

/** Reads the current record of a line's goods, with their grades. */
export const readGoodsToReturn = (
  { supplierNum, branchNum, supplierAgreementNo }: SuppliedHead,
  line: Pick<ReturnOrderLine, 'itemNum'>,
): Promise<PurchaseGoods> =>
  goodsToday(
    searchGoodsToReturn,
    line,
    {
      supplierNum,
      branchNum,
      supplierAgreementNo,
      itemDepartment: getSession().user.appUserDepartment,
      findItemGrade: true,
    },
    $t({ defaultMessage: '商品信息无法获取' }),
  );
