import { MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { goodsLookups } from '#/services/goods/goodsLookups';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { getUserInfo } from '#/services/session/userInfo';
import type { SupplierAdjustmentOrder } from '#/trade/purchase/priceAdjustment/priceAdjust';

const adjustments = backOffice('/vireon-center/v2/purchase/supplierAdjustment', 'content');

export const {
  getItems: getGoodsToAdjust,
  searchItems: searchGoodsToAdjust,
  getItemByScan: getScannedGoodsToAdjust,
} = goodsLookups({
  defaults: { queryItemImage: true, queryPurchasePrice: true },
  extra: [
    'itemWholesalePrice',
    'itemWholesaleUnit',
    'itemWholesaleRate',
    'itemInventoryUnit',
    'itemInventoryRate',
    'itemPurchaseUnit',
    'itemPurchaseRate',
    'itemTransferUnit',
    'itemTransferRate',
    'itemCostPrice',
    'posImageDTOS',
    'storeItemSupplierCost',
    'itemBarcode',
  ].join(','),
  scope: () => ({ itemDepartments: getSession().user.appUserDepartment }),
});

/**
 * Returns the parameters of every goods search for the order. Some account sets only adjust prices of goods that the
 * supplier delivers.
 */
export const adjustedGoodsScope = ({
  supplierNum,
  branchNum,
}: Pick<SupplierAdjustmentOrder, 'supplierNum' | 'branchNum'>): GoodsQuery => ({
  supplierNum,
  branchNum,
  ...(getSession().setting.enableChangePriceHasRelate && { querySupplierNum: supplierNum }),
});

interface SupplierAdjustmentQuery
  extends Paging,
    Required<Pick<DocumentFilters, 'dateFrom' | 'dateTo'>>,
    Pick<DocumentFilters, 'orderFid'> {
  /** Branch numbers joined by ",". */
  branchNums: string;
  supplierNum?: number;
  /** 1 pending, 2 audited; absent for both. */
  state?: number;
}
export type ListedAdjustment = Omit<SupplierAdjustmentOrder, 'supplierAdjustmentDetails'>;
export const getSupplierAdjustments = adjustments.postList<ListedAdjustment, SupplierAdjustmentQuery>('/find');

/** Finds adjustments for the same supplier and branch around the day of the save. */
export const findAdjustmentsLike = (
  { supplierNum, branchNum }: SupplierAdjustmentOrder,
  at?: number,
): Promise<ListedAdjustment[]> =>
  getSupplierAdjustments({
    ...paging(1, MOST_A_DAY),
    ...timesAround(at),
    branchNums: String(branchNum),
    supplierNum,
  });

export const getSupplierAdjustment = adjustments.get<SupplierAdjustmentOrder, string>(
  (orderFid) => `/read/orderFid/${orderFid}`,
);

type Sent = Omit<SupplierAdjustmentOrder, 'attempt'> & {
  auditFlag: boolean;
  userDTO: ReturnType<typeof getUserInfo>;
};
const save = adjustments.post<{ orderFid: string }, Sent>('/saveOrAudit', {
  right: toSave('供应商商品调价编辑', '供应商商品调价审核'),
});
export function saveSupplierAdjustment({ attempt: _, ...order }: SupplierAdjustmentOrder, auditFlag = false) {
  const { user } = getSession();
  const orderAuditor = auditFlag ? user.userName : order.orderAuditor;
  return save({ ...order, orderAuditor, auditFlag, userDTO: getUserInfo(user) });
}
