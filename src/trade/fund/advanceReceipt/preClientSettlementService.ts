import { isGone, once } from '#/documents/takeOnce';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { backOffice } from '#/services/http/calls';
import type { PreSettlement, PreSettlementQuery } from '#/trade/fund/preSettlement';

export const EDIT_CLIENT_RECEIPTS = '客户预收编辑';

const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

/** An audited order of a wholesale client that can be paid in advance. */
export interface AdvancedBooking {
  wholesaleBookFid: string;
  wholesaleBookCreator: string;
  wholesaleBookCreateTime: string;
  wholesaleBookTotalMoney: number;
  /** The money that was paid in advance so far. */
  wholesaleBookPreMoney: number;
}

/** Money that a branch has received from a wholesale client in advance. */
export interface ClientReceipt extends PreSettlement {
  clientFid: string;
  clientCode?: string;
  preSettlementClientName: string;
  accountBankName?: string;
  /** The bank of the account, and the account's number there. */
  preSettlementBank?: string;
  preSettlementBankAccount?: string;
  preSettlementCreateTime?: string;
  wholesaleBooks?: AdvancedBooking[];
}

interface ClientReceiptQuery extends PreSettlementQuery {
  branchNums: number[];
  /** Empty for all. */
  preSettlementNo: string;
  /** Absent for all. */
  clientFids?: string[];
  sortField: 'preSettlementCreateTime';
}

export const preClientSettlementFind = whs.postList<ClientReceipt, ClientReceiptQuery>('clientpresettlement.find', {
  defaults: { state: UNKNOWN_STATE },
});
export const preClientSettlementRead = whs.get<ClientReceipt, string>('clientpresettlement.read', {
  write: (preSettlementNo) => ({ preSettlementNo }),
  defaults: { state: UNKNOWN_STATE },
});
export const preClientSettlementSaveOrAudit = whs.post<
  { preSettlementNo?: string } | undefined,
  ClientReceipt & { auditFlag: boolean }
>('clientpresettlement.saveOrUpdate', { right: EDIT_CLIENT_RECEIPTS });
export const preClientSettlementDelete = once(
  whs.post<unknown, { preSettlementNo: string }>('clientpresettlement.delete', {
    right: EDIT_CLIENT_RECEIPTS,
    payload: 'envelope',
  }),
  isGone(({ preSettlementNo }) => preClientSettlementRead(preSettlementNo)),
);

interface BookingsToPay {
  clientFids: string[];
  branchNum: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  dateStart: string;
  dateEnd: string;
  dateType: '审核时间';
  limit: number;
}
export const wholesaleOrderFind = whs.postList<AdvancedBooking, BookingsToPay>('wholesalebook.find2');
