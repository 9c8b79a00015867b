import { holdsSent } from '#/documents/alike';
import { MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { pick } from '#/services/http/pick';
import type { AuthoritySpec } from '#/services/rights/authority';
import { toSave } from '#/services/rights/may';

export const TRANSFER_EDIT = '现金转账编辑';
/** Auditors of transfers may also change them. */
export const TRANSFER_AUDIT: AuthoritySpec = [[TRANSFER_EDIT, '现金转账审核']];

const moves = backOffice('/vireon-center/v2/basic/accountMove', 'content');

/** Money that a branch transfers from one of its accounts to one of the head office. */
export interface AccountMove {
  /** Absent before it is saved. */
  accountMoveNum?: number;
  branchNum: number;
  /** 0 before an account is chosen. */
  outAccountBankNum: number;
  outAccountBankName: string;
  outAccountBankBalance?: number;
  inAccountBankNum: number;
  inAccountBankName: string;
  inAccountBankNo: string;
  accountMoveMoney: number;
  /** "YYYY-MM-DD" */
  accountMoveDate: string;
  /** The business day of the transfer, as "YYYYMMDD". */
  accountMoveBizday: string;
  accountMoveOperator: string;
  /** The number of another document. */
  accountMoveBillNo: string;
  accountMoveMemo: string;
  accountMoveCreator: string;
  accountMoveAuditor: string;
  /** 1 pending, 2 audited. */
  orderStateCode: number;
  orderStateName: string;
}

interface MoveQuery extends Paging {
  /** "YYYY-MM-DD HH:mm:ss" */
  dateStart: string;
  dateEnd: string;
  branchNums: number[];
  /** Finds transfers by the receiving bank or the maker. */
  queryField: string;
  /** Absent for all. */
  stateCode?: number;
}

export const findCashTransfers = moves.postList<AccountMove, MoveQuery>('/find');
export const readCashTransfer = moves.get<AccountMove, number>((accountMoveNum) => `/findDetail/${accountMoveNum}`);

const save = moves.post<AccountMove, AccountMove & { audit: boolean }>('/saveOrUpdate', {
  right: toSave(TRANSFER_EDIT, TRANSFER_AUDIT),
});
/** A record without a number becomes a new transfer. */
export const saveCashTransfer = ({ accountMoveNum, ...record }: AccountMove, audit = false): Promise<AccountMove> =>
  save({ ...(accountMoveNum && { accountMoveNum }), ...record, audit });

/** Finds transfers between the same accounts. */
export async function findTransfersLike(record: AccountMove, at?: number): Promise<AccountMove[]> {
  const { dateFrom, dateTo } = timesAround(at);
  const found = await findCashTransfers({
    ...paging(1, MOST_A_DAY),
    // The day of a transfer may lie before today.
    dateStart: [dateFrom, `${record.accountMoveDate} 00:00:00`].sort()[0]!,
    dateEnd: dateTo,
    branchNums: [record.branchNum],
    queryField: '',
  });
  const accounts = pick(record, ['outAccountBankNum', 'inAccountBankNum']);
  return found.filter((each) => holdsSent(each, accounts));
}
