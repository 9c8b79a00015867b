import { getOriginCategories } from '#/services/goods/categoryService';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { GRADED } from '#/services/goods/gradeOver';
import { figuresQuery } from '#/services/goods/layoutQuery';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { PurchaseOrder, PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';
import { getGoodsToPurchase } from '#/trade/purchase/order/purchaseService';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import { suppliedBy } from '#/trade/purchase/supplierRange';

/** What every look-up of goods says about the order. Usual goods are always those of its supplier. */
export function orderScope(order: PurchaseOrder, isUsual = false): GoodsQuery {
  const { setting, user } = getSession();
  return {
    supplierNum: order.supplierNum,
    branchNum: order.branchNum,
    supplierAgreementNo: order.supplierAgreementNo,
    itemMethod: order.supplierMethod,
    itemDepartment: user.appUserDepartment,
    defaultSupplier: setting.onlyAddDefaultSupplierItem || undefined,
    ...suppliedBy(order.supplierNum, isUsual ? 'usualGoods' : 'orderedGoods'),
    ...(isUsual && { purchaseUsual: true }),
  };
}

/** The same for lists, whose rows show the stock and what else the user has chosen. */
export const orderListQuery = (order: PurchaseOrder, isUsual = false): GoodsQuery => ({
  ...orderScope(order, isUsual),
  queryInventory: true,
  storehouseNum: order.storehouseNum,
  ...figuresQuery('purchaseOrder'),
});

/** The goods of a line as they are today. Of graded goods, with the unit and the specification of the line's grade. */
export async function readOrderedGoods(
  { supplierNum, branchNum }: Pick<PurchaseOrder, 'supplierNum' | 'branchNum'>,
  { itemNum, itemCode }: PurchaseOrderLine,
): Promise<PurchaseGoods> {
  const query = { supplierNum, branchNum, itemNumString: String(itemNum), queryAll: true, findItemGrade: true };
  const [goods] = await getGoodsToPurchase(' ', 1, 1, query);
  if (!goods) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
  const grade =
    isSupermarket() && goods.itemType === GRADED
      ? goods.posItemGrades?.find(({ itemGradeCode }) => itemGradeCode === itemCode)
      : undefined;
  if (!grade) return goods;
  const { itemGradeNum, itemGradeRate, itemGradeUnit, itemGradeSpec, itemGradeRegularPrice } = grade;
  return { ...goods, itemGradeNum, itemGradeRate, itemGradeUnit, itemGradeRegularPrice, itemSpec: itemGradeSpec };
}

/**
 * The highest price per base unit: the one agreed with the supplier, where the account set keeps to it. Goods, and
 * whole categories, may be exempt.
 */
export async function highestPrice(goods: PurchaseGoods): Promise<number | undefined> {
  const keepsToAgreement = getSession().setting.enableLowPriceThanSupplierPrice;
  if (!keepsToAgreement || goods.enableHighPriceThanSupplierPrice || !goods.storeItemSupplierCost) return undefined;
  const { data } = await getOriginCategories();
  const category = data.find(({ categoryCode }) => categoryCode === goods.itemCategoryCode);
  return category?.enableExceedPrice ? undefined : goods.storeItemSupplierCost;
}
