import { isGone, once } from '#/documents/takeOnce';
import { formatOrderDetailNum } from '#/services/documents/lineNumber';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { COMMON_USES, type FieldUses, LINE_USES, type SentFields, sentFields } from '#/services/documents/sentFields';
import { rateOf } from '#/services/goods/units';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { pick } from '#/services/http/pick';
import { product, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { getUserInfo, type UserInfo } from '#/services/session/userInfo';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import { purchaseLookups } from '#/trade/purchase/purchaseLookups';
import { emptyReturn, type ReturnOrder, type ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { appliedLine, returnMoney, withPresents } from '#/trade/purchase/return/returnLines';

const returns = backOffice('/vireon-center/v2/purchase/returnOrder', 'content');
const chain = backOffice('/vireon-center/v2/chain', 'content');

// Goods

export const {
  getItems: getGoodsToReturn,
  searchItems: searchGoodsToReturn,
  getItemByScan: getScannedGoodsToReturn,
} = purchaseLookups<PurchaseGoods>({
  defaults: { orderType: '退货单' },
  extra: [
    'itemTransferRate',
    'itemTransferUnit',
    'itemInventoryRate',
    'itemInventoryUnit',
    'itemWholesaleRate',
    'itemWholesaleUnit',
    'itemPurchaseUnit',
    'itemPurchaseRate',
    'orderBase',
  ],
  scanScope: { ignoreItemTypes: '4' },
  scanned: { queryKit: true },
});

// Returns

/** Several branches or suppliers are joined by ",". */
interface PurchaseReturnQuery extends DocumentFilters {
  branchNums: string;
  supplierNums?: number;
}

export type ReturnRow = Omit<ReturnOrder, 'details' | 'images'>;

const find = returns.getList<ReturnRow, PurchaseReturnQuery & Paging>(
  ({ branchNums }) => `/find/branchNum/${branchNums}`,
  {
    write: ({ branchNums: _, ...filters }) => ({
      ...filters,
      sortField: 'returnOrderCreateTime',
      sortType: 'desc',
    }),
    headers: ({ branchNums }): Record<string, string> => ({ 'x-branch-nums': branchNums }),
  },
);
/** Returns the newest returns first. */
export const getPurchaseReturns = (page: number, limit: number, query: PurchaseReturnQuery) =>
  find({ ...query, ...paging(page, limit) });

export const getBackOrderDetails = returns.get<ReturnOrder, string>((orderFid) => `/read/${orderFid}`, {
  read: ({ details, orderMemo, ...order }: ReturnOrder) => ({
    ...order,
    orderMemo: orderMemo ?? '',
    details: (details ?? []).map((line) => withPresents(line)),
  }),
});

const LINE = {
  ...LINE_USES,
  itemName: 'sent',
  itemNum: 'sent',
  itemPrice: 'sent',
  itemQty: 'sent',
  itemUseQty: 'sent',
  itemUseRate: 'sent',
  itemUseUnit: 'sent',
  itemAssistUnit: 'sent',
  itemMemo: 'sent',
  itemLotNumber: 'sent',
  itemSalePrice: 'sent',
  orderDetailBatchId: 'sent',
  itemProductDate: 'sent',
  itemGradeNum: 'sent',
  itemCode: 'sent',
  itemSpec: 'sent',
  returnOrderDetailStdPrice: 'sent',
  confirmed: 'shown',
  returnOrderDetailInventoryQty: 'shown',
} satisfies FieldUses<ReturnOrderLine>;

/** Returns the line for sending. */
export const savedPurchaseReturnLine = (line: ReturnOrderLine) => ({
  ...sentFields(line, LINE),
  ...(line.itemAssistUnit && line.itemUseUnit === line.itemAssistUnit && { itemAssistQty: line.itemUseQty }),
  ...(line.itemPresentUseQty && pick(line, ['itemPresentUseQty', 'itemPresentUnit', 'itemPresentUseRate'])),
  itemMoney: returnMoney(line),
  itemUsePrice: product(line.itemPrice || 0, rateOf(line)),
  orderDetailNum: formatOrderDetailNum(line.orderDetailNum),
});

const HEAD = {
  ...COMMON_USES,
  orderUuid: 'sent',
  orderFid: 'sent',
  branchNum: 'sent',
  orderCreator: 'sent',
  storehouseNum: 'sent',
  supplierNum: 'sent',
  orderMemo: 'sent',
  supplierAgreementNo: 'sent',
  receiveOrderFid: 'sent',
  orderTotalMoney: 'made',
  supplierName: 'shown',
  supplierMethod: 'shown',
  supplierMinOrderMoney: 'shown',
  supplierMinMoneyType: 'shown',
  orderSource: 'shown',
} satisfies FieldUses<ReturnOrder>;

interface SavedReturn extends SentFields<ReturnOrder, typeof HEAD> {
  user: UserInfo;
  orderAuditor: string;
  splitGoods: true;
  orderTotalMoney: number;
  details: ReturnType<typeof savedPurchaseReturnLine>[];
}
type Answer = Pick<ReturnOrder, 'orderFid'>;
const save = returns.post<Answer, SavedReturn>('/saveOrUpdate');
const audit = returns.post<Answer, SavedReturn>('/audit', { right: '退货单审核' });

export function saveBackOrder(order: ReturnOrder, isAudit = false): Promise<Answer> {
  const { user } = getSession();
  const send = isAudit ? audit : save;
  return send({
    ...sentFields(order, HEAD),
    user: getUserInfo(user),
    orderAuditor: isAudit ? user.userName : '',
    splitGoods: true,
    orderTotalMoney: sum(order.details.map(returnMoney)),
    details: order.details.map(savedPurchaseReturnLine),
  });
}

export const deleteBackOrder = once(
  returns.post<void, { orderFid: string }>('/delete'),
  isGone(({ orderFid }) => getBackOrderDetails(orderFid)),
);

// Checks

const checkPrices = chain.post<
  { receiveOrderCheckItems?: { itemName: string }[] } | undefined,
  Pick<ReturnOrder, 'branchNum' | 'supplierNum' | 'receiveOrderFid'> & {
    receiveOrderCheckItems: Pick<ReturnOrderLine, 'itemNum' | 'itemPrice'>[];
  }
>('/returnOrder/checkOrder');

/** Returns the goods with a price above the one agreed with the supplier. */
export async function checkReturnPrices({ branchNum, supplierNum, receiveOrderFid, details }: ReturnOrder) {
  const receiveOrderCheckItems = details.map(({ itemNum, itemPrice }) => ({ itemNum, itemPrice }));
  const answer = await checkPrices({ branchNum, supplierNum, receiveOrderFid, receiveOrderCheckItems });
  return answer?.receiveOrderCheckItems ?? [];
}

/** Returns the numbers of earlier returns of a receipt. */
export const checkReceiveOrder = returns.getList<string, { receiveOrderFid: string }>('/checkReceiveOrder', {
  headers: { 'Content-Type': 'application/json' },
});

// Applications

interface AppliedLine {
  itemNum: number;
  innerOrderDetailQty: number;
}
interface SupplierGroup {
  supplierNum: number;
  supplierName: string;
  innerOrderDetails?: AppliedLine[];
}
const splitApplication = chain.getList<SupplierGroup, { orderFid: string }>('/innerOrder/splitRead', {
  headers: { 'Content-Type': 'application/json' },
});

async function returnTo({ supplierNum, supplierName }: SupplierGroup, lines: AppliedLine[]): Promise<ReturnOrder> {
  const { branchNum, branchName, userName } = getSession().user;
  const itemNumString = lines.map(({ itemNum }) => itemNum).join(',');
  const found = await searchGoodsToReturn('', 1, 100_000, { itemNumString, supplierNum, branchNum });
  const goods = new Map(found.map((each) => [each.itemNum, each]));
  return {
    ...emptyReturn,
    branchNum,
    branchName,
    orderCreator: userName,
    supplierNum,
    supplierName,
    details: lines.flatMap(({ itemNum, innerOrderDetailQty }) => {
      const each = goods.get(itemNum);
      return each ? appliedLine(each, innerOrderDetailQty) : [];
    }),
  };
}

/** Splits an application into one return for each supplier. */
export async function splitInternalOrder(orderFid: string): Promise<ReturnOrder[]> {
  const orders: ReturnOrder[] = [];
  for (const group of await splitApplication({ orderFid }))
    if (group.innerOrderDetails?.length) orders.push(await returnTo(group, group.innerOrderDetails));
  return orders;
}
