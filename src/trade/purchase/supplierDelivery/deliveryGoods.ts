import { linesOfGoods } from '#/documents/matchingLine';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { goodsToday } from '#/services/goods/goodsToday';
import { figuresQuery } from '#/services/goods/layoutQuery';
import { exactUseQty } from '#/services/goods/units';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { getGoodsToPurchase } from '#/trade/purchase/order/purchaseService';
import { createPurchaseLine, type PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { DeliveryLine, SupplierDeliveryOrder } from '#/trade/purchase/supplierDelivery/supplierDelivery';

/** Look-ups that some account sets keep to what the supplier supplies. */
const BOUND = {
  list: () => false,
  found: () => hasFeature('supplierRelation'),
  received: () => getSession().user.branchRdc && hasFeature('supplierRelationRdc'),
} satisfies Record<string, () => boolean>;

/** What every look-up of goods says about the delivery. */
export const deliveryScope = (order: SupplierDeliveryOrder, lookup: keyof typeof BOUND): GoodsQuery => {
  const { user, setting } = getSession();
  return {
    supplierNum: order.supplierNum,
    branchNum: order.receiveBranchNum,
    itemDepartment: user.appUserDepartment,
    storehouseNum: order.bookStorehouseNum,
    centerBranchNum: order.branchNum,
    queryTransferPrice: true,
    taskType: '供应商直送单',
    ...(setting.enablePurchaseHasRelate && BOUND[lookup]() && { querySupplierNum: order.supplierNum }),
  };
};

/** What a list of goods for the delivery asks. Its rows show what else the user has chosen. */
export const deliveryListQuery = (order: SupplierDeliveryOrder, lookup: keyof typeof BOUND): GoodsQuery => ({
  ...deliveryScope(order, lookup),
  ...figuresQuery('supplierDelivery'),
});

/** The goods of a line as they are today, with what they cost last. */
export const readDeliveryGoods = (
  { supplierNum, branchNum }: SupplierDeliveryOrder,
  line: Pick<DeliveryLine, 'itemNum'>,
): Promise<PurchaseGoods> =>
  goodsToday(getGoodsToPurchase, line, { supplierNum, branchNum, queryAll: true, queryLatestInPrice: true });

/** Transferred at the price of the branch that receives them. */
export const newDeliveryLine = (goods: PurchaseGoods): DeliveryLine =>
  createPurchaseLine(goods, getSession().setting.enableAssistUnit, true);

/** The line of the goods. Where an order has them on several lines, the first that still expects some. */
export function deliveryLineOf(
  { details }: Pick<SupplierDeliveryOrder, 'details'>,
  goods: Pick<PurchaseGoods, 'itemNum' | 'itemGradeNum'>,
): DeliveryLine | undefined {
  const lines = linesOfGoods(details, goods);
  return lines.find((line) => exactUseQty(line) < (line.purchaseAmount ?? 0)) ?? lines[0];
}
