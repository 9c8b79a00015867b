import type { GoodsQuery } from '#/services/goods/goodsService';
import { GRADED } from '#/services/goods/gradeOver';
import type { GoodsGrade } from '#/services/goods/records';
import { isSupermarket } from '#/services/session/productLine';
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
export async function readGoodsToReturn(
  { supplierNum, branchNum, supplierAgreementNo }: Head,
  { itemNum }: Pick<ReturnOrderLine, 'itemNum'>,
): Promise<PurchaseGoods> {
  const itemDepartment = getSession().user.appUserDepartment;
  const query = { supplierNum, branchNum, supplierAgreementNo, itemDepartment, itemNumString: String(itemNum) };
  const [goods] = await searchGoodsToReturn(' ', 1, 1, query);
  if (!goods) throw new Error($t({ defaultMessage: '商品信息无法获取' }));
  return goods;
}

/** The grade that a line is about, where a supermarket sells the goods by grades. */
export const gradeOfReturn = (
  { itemCode, itemGradeNum }: Pick<ReturnOrderLine, 'itemCode' | 'itemGradeNum'>,
  { itemType, posItemGrades = [] }: PurchaseGoods,
): GoodsGrade | undefined =>
  isSupermarket() && (itemGradeNum || itemType === GRADED)
    ? posItemGrades.find(({ itemGradeCode }) => itemGradeCode === itemCode)
    : undefined;
