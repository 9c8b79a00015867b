import { isGone, once } from '#/documents/takeOnce';
import { assistQuantity } from '#/services/documents/assistQuantity';
import { bookedMoney } from '#/services/documents/lineMoney';
import { formatOrderDetailNum } from '#/services/documents/lineNumber';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { COMMON_USES, type FieldUses, LINE_USES, type SentFields, sentFields } from '#/services/documents/sentFields';
import { fieldsToAsk } from '#/services/goods/goodsFields';
import { goodsLookups } from '#/services/goods/goodsLookups';
import { scannedByGrade } from '#/services/goods/gradeOver';
import { pricedLot } from '#/services/goods/pricedLot';
import type { LotRecord } from '#/services/goods/records';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { toSave } from '#/services/rights/may';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { getUserInfo, type UserInfo } from '#/services/session/userInfo';
import type { TransferOutLine, TransferOutOrder } from '#/trade/transfer/out/transferOut';

const orders = backOffice('/vireon-center/v2/chain/transferOutOrder', 'content');
const JSON_TYPE = { 'Content-Type': 'application/json' };

/** Returns which goods the supplying branch may send: 0 all, 1 all but direct sale, 2 direct sale only. */
function directItemType({ outBranchNum, orderFid, orderSource }: TransferOutOrder): 0 | 1 | 2 {
  if (orderSource === '直销') return 2;
  const supplier = getSession().user.branchs.find(({ branchNum }) => branchNum === outBranchNum);
  return supplier?.branchRdc && !orderFid ? 0 : 1;
}

/** Returns the searches for a transfer's goods. */
export function transferGoods(order: TransferOutOrder) {
  const scope = {
    centerBranchNum: order.outBranchNum,
    branchNum: order.branchNum,
    itemDepartment: getSession().user.appUserDepartment,
    filterDirectItemType: directItemType(order),
  };
  return goodsLookups({
    defaults: {
      filterType: '连锁',
      orderType: '调出单',
      filterItemTypeQuery: '5,11',
      queryItemImage: true,
      queryTransferPrice: true,
    },
    extra: ['posImageDTOS', 'posItemGrades', 'posItemMatrix', 'itemMethod', ...fieldsToAsk('transferOut')].join(','),
    fixed: { ...scope, storehouseNum: order.storehouseNum },
    scanScope: { ignoreItemTypes: '4', ...scope, findPosItemKit: isSupermarket() },
    scanFixed: {},
    prepareScanned: scannedByGrade,
  });
}

/** Returns the lot with its transfer price for the receiving branch. */
export const getLotTransferPrice = (
  lot: LotRecord,
  { storehouseNum, outBranchNum, branchNum }: TransferOutOrder,
): Promise<LotRecord> => pricedLot(lot, { storehouseNum, centerBranchNum: outBranchNum, branchNum });

const LINE = {
  ...LINE_USES,
  itemName: 'sent',
  itemNum: 'sent',
  itemQty: 'sent',
  itemUseQty: 'sent',
  itemPrice: 'sent',
  itemUsePrice: 'sent',
  itemMemo: 'sent',
  itemUseUnit: 'sent',
  itemUseRate: 'sent',
  itemAssistUnit: 'sent',
  policyNo: 'sent',
  itemStdPrice: 'sent',
  itemLotNumber: 'sent',
  otherFee: 'sent',
  itemPresentUseQty: 'sent',
  itemPresentQty: 'sent',
  itemPresentUseRate: 'sent',
  itemPresentUnit: 'sent',
  orderDetailBatchId: 'sent',
  itemTare: 'sent',
  itemCode: 'sent',
  itemGradeNum: 'sent',
  preItemUseRate: 'sent',
  itemProductDate: 'sent',
  outOrderDetailInQty: 'shown',
  checkUseQty: 'shown',
  packPrice: 'shown',
  awaitsPrice: 'shown',
  itemExtend9: 'shown',
  container: 'shown',
  containerQty: 'shown',
  containerPrice: 'shown',
  containerMoney: 'shown',
} satisfies FieldUses<TransferOutLine>;

const savedLine = (line: TransferOutLine) => ({
  ...sentFields(line, LINE),
  itemStdTare: line.itemTare,
  ...assistQuantity(line),
  itemMoney: bookedMoney(line),
  orderDetailNum: formatOrderDetailNum(line.orderDetailNum),
});

const HEAD = {
  ...COMMON_USES,
  orderFid: 'sent',
  outBranchNum: 'sent',
  branchNum: 'sent',
  storehouseNum: 'sent',
  orderCreateTime: 'sent',
  orderMemo: 'sent',
  orderUuid: 'sent',
  orderCreator: 'made',
  orderTotalMoney: 'shown',
  orderSource: 'shown',
  outBranchName: 'shown',
  unitType: 'shown',
  outOrderInState: 'shown',
  repealFlag: 'shown',
  antiFlag: 'shown',
} satisfies FieldUses<TransferOutOrder>;

interface SavedTransfer extends SentFields<TransferOutOrder, typeof HEAD> {
  orderCreator: string;
  orderAuditor: string;
  user: UserInfo;
  splitGoods: true;
  isAudit: boolean;
  /** Audits a sale from the van. */
  wtnAudit: boolean;
  details: ReturnType<typeof savedLine>[];
}
const save = orders.post<string, SavedTransfer>('/saveOrUpdate', { right: toSave(undefined, '调出单审核') });

/** Returns the number of the saved order. */
export function saveTransferOutOrder(order: TransferOutOrder, isAudit = false, wtnAudit = false): Promise<string> {
  const { user } = getSession();
  return save({
    ...sentFields(order, HEAD),
    orderCreator: order.orderCreator || user.userName,
    orderAuditor: isAudit ? user.userName : '',
    user: getUserInfo(user),
    splitGoods: true,
    isAudit,
    wtnAudit,
    details: order.details.map(savedLine),
  });
}

export interface CheckedItem {
  itemNum: number;
  itemName: string;
  /** The available quantity, in base units. Absent if there is none. */
  itemCenterQty?: number;
}
interface StockQuestion {
  /** Absent for a new order. */
  orderFid?: string;
  /** The sending branch. */
  branchNum: number;
  storehouseNum: number;
  itemDepartment?: string;
  requestOrderCheckItems: { itemNum: number; itemRate: number; itemQty: number }[];
  audit?: boolean;
}
/** An order that passes has no `checkType`. */
interface StockAnswer {
  checkType?: string;
  itemNums?: CheckedItem[];
}
/** Checks the available stock. An empty reply means that the order passes. */
export const checkTransferStock = orders.post<StockAnswer, StockQuestion>('/checkOrder', {
  read: (answer: StockAnswer = {}) => answer,
});
/** Returns whether the order's fees were charged before. */
export const checkTransferOutFee = orders.get<boolean, { orderFid: string }>('/checkOtherFeeOrder');
export const getTransferOutOrder = orders.get<TransferOutOrder, string>((orderFid) => `/read/${orderFid}`, {
  defaults: { details: [{ itemUseQty: 0, itemQty: 0 }] },
  write: () => ({ queryBarcode: true, queryItem: true }),
  headers: JSON_TYPE,
});
export const deleteTransferOutOrder = once(
  orders.post<void, string>((orderFid) => `/delete/${orderFid}`),
  isGone(getTransferOutOrder),
);

/** Several branches or goods are joined by ",". */
interface TransferOutQuery extends DocumentFilters {
  outBranchNum?: number | string;
  /** The receiving branches. */
  branchNums?: number | string;
  /** The receipt state of the goods. */
  outInState?: number;
  /** False leaves out orders that wait for picking or for sending. */
  queryUnPick?: false;
  queryUnSend?: false;
  filterRedOrder?: boolean;
  itemNums?: string;
  storehouseNums?: number[];
  /** Filters of the receiving branch: its number, the sender, and the goods that are still to arrive. */
  branchNum?: number;
  outBranchName?: string;
  outBranchNotRdc?: boolean;
  queryFilterCenterBranch?: boolean;
  unIn?: boolean;
  unInType?: number;
  queryWarehouseOrder?: boolean;
}
const find = orders.postList<TransferOutOrder & { totalMoney?: number }, TransferOutQuery & Paging>('/find');
/** The first row of the list holds the total money of the whole query. */
export const getTransferOutOrders = (page: number, limit: number, filters: TransferOutQuery = {}) =>
  find({ ...filters, ...paging(page, limit) });

interface StorehouseReview {
  orderFid: string;
  /** Lines with their `checkUseQty`. */
  details: TransferOutLine[];
  audit?: boolean;
}
/** Stores the counts of the storehouse. `flag` in the reply allows the audit. */
export const saveStorehouseReview = orders.post<{ flag?: boolean }, StorehouseReview>('/saveOrUpdateCheckQty');
export const shareTransferOutOrderPrint = backOffice('/vireon-center/center/transfer/quorix.vio.', 'data').post<
  string,
  { order_fids: string[]; show_price: boolean }
>('transferoutorder.batchprint');
