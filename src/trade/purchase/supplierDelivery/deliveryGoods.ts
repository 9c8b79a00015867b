import type { GoodsQuery } from '#/services/goods/goodsService';
import { goodsToday } from '#/services/goods/goodsToday';
import { figuresQuery } from '#/services/goods/layoutQuery';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { getGoodsToPurchase } from '#/trade/purchase/order/purchaseService';
import { createPurchaseLine, type PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { DeliveryLine, SupplierDeliveryOrder } from '#/trade/purchase/supplierDelivery/supplierDelivery';

/** Searches that some account sets limit to goods of the supplier. */
const BOUND = {
  list: () => false,
  found: () => hasFeature('supplierRelation'),
  received: () => getSession().user.branchRdc && hasFeature('supplierRelationRdc'),
} satisfies Record<string, () => boolean>;

/** Returns the parameters of every goods search for the delivery. */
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

/** Returns the query for a list of goods to deliver. It adds the figures that the user has chosen for the rows. */
export const deliveryListQuery = (order: SupplierDeliveryOrder, lookup: keyof typeof BOUND): GoodsQuery => ({
  ...deliveryScope(order, lookup),
  ...figuresQuery('supplierDelivery'),
});

/** Reads the current record of a line's goods, with their stock and their last price. */
export const readDeliveryGoods = (
  { supplierNum, branchNum }: SupplierDeliveryOrder,
  line: Pick<DeliveryLine, 'itemNum'>,
): Promise<PurchaseGoods> =>
  goodsToday(getGoodsToPurchase, line, {
    supplierNum,
    branchNum,
    queryAll: true,
    queryInventory: true,
    queryLatestInPrice: true,
  });

/** Returns a new line with the transfer price of the receiving branch. */
export const newDeliveryLine = (goods: PurchaseGoods): DeliveryLine =>
  createPurchaseLine(goods, getSession().setting.enableAssistUnit, true);
