import { getAllBranches } from '#/services/branch/branches';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type Cart, cartSlice } from '#/trade/requisition/cart';
import { batchDeliveryDay } from '#/trade/requisition/deliveryDay';
import { getTransferPolicy } from '#/trade/requisition/requestGoodsService';
import {
  findOutRequestItem,
  getPurchasingTemplate,
  type RequestBatch,
  type ShortageItem,
} from '#/trade/requisition/requestOrderService';
import { DIRECT_SALE, FORCED } from '#/trade/requisition/requestQuantity';

interface NewRequisition {
  branchNum?: number;
  /** 1 add-on, 3 forced allocation; other values are replenishments. */
  requestOrderType?: number;
  batch?: RequestBatch;
  /** The way of sending, if the account set asks for it. */
  requestOrderSendType?: number;
  /** The number of days to search for goods that were short. */
  requestShortage?: number;
}

/** One of these rights is enough to create a requisition. */
export const REQUEST_RIGHTS = ['要货单制单', '要货单审核'];

/** Forced allocations have no limits, so only centres and head office may create them. */
export const mayForce = (): boolean => {
  const { branchRdc, branchNum } = getSession().user;
  return branchRdc || branchNum === HEAD_OFFICE;
};

/** Returns the batches that the user may order in for the branch. */
export async function readBatches(branchNum: number): Promise<RequestBatch[]> {
  const { user, unionUser } = getSession();
  const batches = await getPurchasingTemplate(branchNum);
  const seesAll = ['ADMIN', 'OWNER'].includes(unionUser.type ?? '');
  return batches.filter(
    ({ requestBatchRoles }) =>
      seesAll ||
      !requestBatchRoles?.length ||
      requestBatchRoles.some(({ roleId }) => user.roleIds?.some((own) => String(own) === String(roleId))),
  );
}

/** Returns the fees of the branch for each order. */
export function feesOf(branchNum: number): Partial<Cart> {
  const { user } = getSession();
  const { fixedFee, feeType, billingFee } = user.branchs.find((branch) => branch.branchNum === branchNum) ?? {};
  return {
    requestOrderFeeMoney: fixedFee || 0,
    requestOrderFeeFeeType: fixedFee ? feeType : undefined,
    billingFee: (hasFeature('billingFee') && billingFee) || 0,
  };
}

const batchFields = (batch: RequestBatch): Partial<Cart> => {
  const { requestBatchItemCategory: categories, requestBatchDetails: goods = [] } = batch;
  const codes = categories ? categories.split(',') : goods.map(({ itemCategoryCode }) => itemCategoryCode);
  return {
    requestBatchId: batch.id,
    ...(batch.sendBranchNum && { outBranchNum: batch.sendBranchNum }),
    ...(batch.requestBatchType === 2 && { requestOrderType: DIRECT_SALE }),
    transferDay: batchDeliveryDay(batch),
    ...(!batch.transferBatchWeek &&
      !batch.transferBatchDate && { requestBatchBookingDelivery: batch.requestBatchBookingDelivery }),
    categoryItems: [...new Set(codes)],
    isCategory: !!categories,
  };
};

/** Returns a requisition with the price policies and without lines, and the goods that were short lately. */
export async function createRequisition(wanted: NewRequisition): Promise<{ cart: Cart; items: ShortageItem[] }> {
  const { branchNum, requestOrderType, batch, requestOrderSendType, requestShortage } = wanted;
  const { user, setting } = getSession();
  if (requestOrderType === FORCED && !mayForce())
    throw new Error($t({ defaultMessage: '门店强配由配送中心或总部制单' }));
  if (!branchNum) throw new Error($t({ defaultMessage: '请先选择门店' }));
  const [branch] = await getAllBranches({ branchNums: String(branchNum) });
  if (!branch) throw new Error($t({ defaultMessage: '门店信息查询错误' }));
  if (branch.branchNum === branch.centerBranchNum)
    throw new Error($t({ defaultMessage: '收货门店和发货门店不能相同' }));
  const order: Cart = {
    ...cartSlice.initialState,
    orderAuditor: user.userName,
    orderCreator: user.userName,
    branchNum: branch.branchNum,
    branchName: branch.branchName,
    outBranchNum: branch.centerBranchNum,
    requestOrderType,
    ...feesOf(branchNum),
    ...(batch && batchFields(batch)),
    ...(hasFeature('sendType') && { requestOrderSendType }),
    ...(requestShortage && { requestShortage }),
  };
  const [policy, items] = await Promise.all([
    getTransferPolicy(order),
    setting.inItemNoCheckCenterInventory && requestShortage
      ? findOutRequestItem({ day: requestShortage, branchNum, requestBatchId: order.requestBatchId })
      : [],
  ]);
  return { cart: { ...order, policy }, items };
}
