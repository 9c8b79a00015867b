import { difference } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import type { ReportTable } from '#/trade/report/reportService';

/** One means of payment in a shift: what the tills have recorded, and what the cashier hands in. */
export interface CashierDepositLine {
  shiftTablePaymentType: string;
  shiftTablePaymentOriMoney: number;
  shiftTablePaymentMoney: number;
  shiftTablePaymentDiffMoney: number;
}

/** What names a shift. */
export interface ShiftKey {
  /** "YYYYMMDD" */
  shiftTableBizday: string;
  branchNum: number;
  shiftTableNum: number;
}

/** The shift of a cashier, with what was handed in for it. */
export interface CashierDepositOrder extends ShiftKey {
  branchName: string;
  shiftTableUserName: string;
  shiftTableStart?: string;
  /** Missing while the shift goes on. */
  shiftTableEnd?: string;
  /** 0 pending, 1 audited. */
  shiftTableStatus: number;
  details?: CashierDepositLine[];
}

export const shiftKey = ({ shiftTableBizday, branchNum, shiftTableNum }: ShiftKey): string =>
  [shiftTableBizday, branchNum, shiftTableNum].join();

/** The back office writes it without dashes. */
export const businessDay = ({ shiftTableBizday }: Pick<ShiftKey, 'shiftTableBizday'>): string =>
  (shiftTableBizday ?? '').replace(/^(\d{4})(\d{2})(\d{2})$/, '$1-$2-$3');

export const isDepositPending = ({ shiftTableStatus }: CashierDepositOrder): boolean => !(shiftTableStatus >= 1);

export const AUDIT_DEPOSITS = '审核收银缴款单(零售)';
export const mayAuditDeposits = (): boolean => may(AUDIT_DEPOSITS);
export const seesSystemMoney = (): boolean => may('查看缴款单系统金额(零售)');
/** Others see their own shifts only. */
export const seesAllCashiers = (): boolean => mayAuditDeposits() || seesSystemMoney();

/** The tills settle coupons by themselves. */
const COUPON = '消费券';
/** The lines that are stored. */
export const storedLines = ({ details }: CashierDepositOrder): CashierDepositLine[] =>
  (details ?? []).filter(({ shiftTablePaymentType }) => shiftTablePaymentType !== COUPON);

/** Whether the same was handed in. */
export function isSameDeposit(one: CashierDepositOrder, other: CashierDepositOrder): boolean {
  const amounts = (order: CashierDepositOrder) =>
    storedLines(order).map((line) => `${line.shiftTablePaymentType} ${line.shiftTablePaymentMoney}`);
  return amounts(one).sort().join() === amounts(other).sort().join();
}

/** What the cashier hands in for one means of payment. */
export const withHandedIn = (line: CashierDepositLine, money: number): CashierDepositLine => ({
  ...line,
  shiftTablePaymentMoney: money,
  shiftTablePaymentDiffMoney: difference(money, line.shiftTablePaymentOriMoney || 0),
});

/** The lines of a new deposit: what the payment report of the shift knows, and nothing handed in. */
export function linesOfReport({ header, rows: [row] }: ReportTable): CashierDepositLine[] {
  if (!row) return [];
  return header.flatMap((column, index) => {
    const [, shiftTablePaymentType] = /^money&payType=(.+)$/.exec(column) ?? [];
    if (!shiftTablePaymentType) return [];
    const line = { shiftTablePaymentType, shiftTablePaymentOriMoney: Number(row[index]) || 0 };
    return withHandedIn({ ...line, shiftTablePaymentMoney: 0, shiftTablePaymentDiffMoney: 0 }, 0);
  });
}
