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

/** Returns the parameters of every goods search for the order. Usual goods are always those of its supplier. */
export const orderScope = (order: PurchaseOrder, isUsual = false): GoodsQuery => ({
  ...supplierScope(order, isUsual ? 'usualGoods' : 'orderedGoods'),
  defaultSupplier: getSession().setting.onlyAddDefaultSupplierItem || undefined,
  ...(isUsual && { purchaseUsual: true }),
});

/**
 * Returns the query for a list of goods to order. It adds the stock and the figures that the user has chosen for the
 * rows.
 */
export const orderListQuery = (order: PurchaseOrder, isUsual = false): GoodsQuery => ({
  ...orderScope(order, isUsual),
  queryInventory: true,
  storehouseNum: order.storehouseNum,
  ...figuresQuery('purchaseOrder'),
});

/** Reads the current record of a line's goods. Graded goods get the unit and the specification of the line's grade. */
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
 * Returns the highest price per base unit if the account set limits it to the one agreed with the supplier. Goods and
 * whole categories may be exempt.
 */
export async function highestPrice(goods: PurchaseGoods): Promise<number | undefined> {
  const keepsToAgreement = getSession().setting.enableLowPriceThanSupplierPrice;
  if (!keepsToAgreement || goods.enableHighPriceThanSupplierPrice || !goods.storeItemSupplierCost) return undefined;
  const { data } = await getOriginCategories();
  const category = data.find(({ categoryCode }) => categoryCode === goods.itemCategoryCode);
  return category?.enableExceedPrice ? undefined : goods.storeItemSupplierCost;
}
