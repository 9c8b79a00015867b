import { getOriginCategories } from '#/services/goods/categoryService';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { goodsToday } from '#/services/goods/goodsToday';
import { gradeOfLine } from '#/services/goods/gradeOver';
import { figuresQuery } from '#/services/goods/layoutQuery';
import { getSession } from '#/services/session/session';
import type { PurchaseOrder, PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';
import { getGoodsToPurchase } from '#/trade/purchase/order/purchaseService';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import { supplierScope } from '#/trade/purchase/supplierRange';

/** What every look-up of goods says about the order. Usual goods are always those of its supplier. */
export const orderScope = (order: PurchaseOrder, isUsual = false): GoodsQuery => ({
  ...supplierScope(order, isUsual ? 'usualGoods' : 'orderedGoods'),
  defaultSupplier: getSession().setting.onlyAddDefaultSupplierItem || undefined,
  ...(isUsual && { purchaseUsual: true }),
});

/** What a list of goods for the order asks. Its rows show the stock and what else the user has chosen. */
export const orderListQuery = (order: PurchaseOrder, isUsual = false): GoodsQuery => ({
  ...orderScope(order, isUsual),
  queryInventory: true,
  storehouseNum: order.storehouseNum,
  ...figuresQuery('purchaseOrder'),
});

/** The goods of a line as they are today. Of graded goods, with the unit and the specification of the line's grade. */
export async function readOrderedGoods(
  { supplierNum, branchNum }: Pick<PurchaseOrder, 'supplierNum' | 'branchNum'>,
  line: PurchaseOrderLine,
): Promise<PurchaseGoods> {
  const asked = { supplierNum, branchNum, queryAll: true, findItemGrade: true };
  const goods = await goodsToday(getGoodsToPurchase, line, asked);
  const grade = gradeOfLine(line, goods);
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
