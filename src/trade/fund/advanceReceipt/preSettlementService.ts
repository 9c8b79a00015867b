import { isGone, once } from '#/documents/takeOnce';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { settlementServer } from '#/services/fund/fundServers';
import type { PreSettlement, PreSettlementQuery } from '#/trade/fund/preSettlement';

export const EDIT_STORE_RECEIPTS = '门店预收编辑';

/** An audited requisition that can be paid in advance. */
export interface AdvancedRequest {
  requestOrderFid: string;
  requestOrderCreator: string;
  requestOrderCreateTime: string;
  requestOrderTotalMoney: number;
  /** The money that was paid in advance so far. */
  requestOrderPreMoney: number;
}

/** Money that a centre has received from a franchise branch in advance. */
export interface StoreReceipt extends PreSettlement {
  branchCode: string;
  centerBranchNum: number;
  centerBranchName: string;
  centerBranchCode: string;
  preSettlementPaymentType: string;
  /** The settled part of the money. */
  preSettlementMoney?: number;
  preSettlementCreateTime?: string;
  requestOrders?: AdvancedRequest[];
}

interface StoreReceiptQuery extends PreSettlementQuery {
  /** The branch of the user. */
  branchNum: number;
  /** The franchise branches; all if absent. */
  branchNums?: number[];
  /** Empty for all. */
  orderFid: string;
  sortField: 'preSettlementCreateTime';
}

export const preSettlementFind = settlementServer.postList<StoreReceipt, StoreReceiptQuery>(
  '/innerPreSettlement/find',
  {
    defaults: { state: UNKNOWN_STATE },
  },
);
export const preSettlementRead = settlementServer.get<StoreReceipt, string>('/innerPreSettlement/read', {
  write: (preSettlementNo) => ({ preSettlementNo }),
  defaults: { state: UNKNOWN_STATE },
});
export const preSettlementSaveOrAudit = settlementServer.post<
  { preSettlementNo?: string } | undefined,
  StoreReceipt & { auditFlag: boolean }
>('/innerPreSettlement/saveAndAudit', { right: EDIT_STORE_RECEIPTS });
export const preSettlementDelete = once(
  settlementServer.post<unknown, { preSettlementNo: string }>('/innerPreSettlement/delete', {
    right: EDIT_STORE_RECEIPTS,
    payload: 'envelope',
    headers: { 'content-type': 'application/json' },
  }),
  isGone(({ preSettlementNo }) => preSettlementRead(preSettlementNo)),
);

interface RequestsToPay {
  inBranchNums: number[];
  centerBranchNum: number;
}
const findRequests = settlementServer.post<{ data?: AdvancedRequest[] | null } | undefined, RequestsToPay>(
  '/requestOrder/findAudit',
);
/** The audited requisitions of a branch to a centre. */
export const requestOrderFind = async (query: RequestsToPay): Promise<AdvancedRequest[]> =>
  (await findRequests(query))?.data ?? [];
