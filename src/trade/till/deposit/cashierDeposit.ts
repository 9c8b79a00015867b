import { difference } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import type { ReportTable } from '#/trade/report/reportService';

/** A payment type in a shift, with the money recorded by the tills and the money handed in by the cashier. */
export interface CashierDepositLine {
  shiftTablePaymentType: string;
  shiftTablePaymentOriMoney: number;
  shiftTablePaymentMoney: number;
  shiftTablePaymentDiffMoney: number;
}

/** The fields that identify a shift. */
export interface ShiftKey {
  /** "YYYYMMDD" */
  shiftTableBizday: string;
  branchNum: number;
  shiftTableNum: number;
}

/** A cashier's shift with the deposited money. */
export interface CashierDepositOrder extends ShiftKey {
  branchName: string;
  shiftTableUserName: string;
  shiftTableStart?: string;
  /** Absent until the shift ends. */
  shiftTableEnd?: string;
  /** 0 pending, 1 audited. */
  shiftTableStatus: number;
  details?: CashierDepositLine[];
}

export const shiftKey = ({ shiftTableBizday, branchNum, shiftTableNum }: ShiftKey): string =>
  [shiftTableBizday, branchNum, shiftTableNum].join();

/** Adds dashes to the date of the back office. */
export const businessDay = ({ shiftTableBizday }: Pick<ShiftKey, 'shiftTableBizday'>): string =>
  (shiftTableBizday ?? '').replace(/^(\d{4})(\d{2})(\d{2})$/, '$1-$2-$3');

export const isDepositPending = ({ shiftTableStatus }: CashierDepositOrder): boolean => !(shiftTableStatus >= 1);

export const AUDIT_DEPOSITS = '审核收银缴款单(零售)';
export const mayAuditDeposits = (): boolean => may(AUDIT_DEPOSITS);
export const seesSystemMoney = (): boolean => may('查看缴款单系统金额(零售)');
/** Returns whether the user sees the shifts of all cashiers. Other users only see their own. */
export const seesAllCashiers = (): boolean => mayAuditDeposits() || seesSystemMoney();

/** Coupons are settled by the tills. */
const COUPON = '消费券';
/** Returns the lines that are stored. */
export const storedLines = ({ details }: CashierDepositOrder): CashierDepositLine[] =>
  (details ?? []).filter(({ shiftTablePaymentType }) => shiftTablePaymentType !== COUPON);

/** Returns whether both deposits hold the same money. */
export function isSameDeposit(one: CashierDepositOrder, other: CashierDepositOrder): boolean {
  const amounts = (order: CashierDepositOrder) =>
    storedLines(order).map((line) => `${line.shiftTablePaymentType} ${line.shiftTablePaymentMoney}`);
  return amounts(one).sort().join() === amounts(other).sort().join();
}

/** Returns the line with the money handed in, and the difference. */
export const withHandedIn = (line: CashierDepositLine, money: number): CashierDepositLine => ({
  ...line,
  shiftTablePaymentMoney: money,
  shiftTablePaymentDiffMoney: difference(money, line.shiftTablePaymentOriMoney || 0),
});

/** Returns the lines of a new deposit from the payment report of the shift, with no money handed in. */
export function linesOfReport({ header, rows: [row] }: ReportTable): CashierDepositLine[] {
  if (!row) return [];
  return header.flatMap((column, index) => {
    const [, shiftTablePaymentType] = /^money&payType=(.+)$/.exec(column) ?? [];
    if (!shiftTablePaymentType) return [];
    const line = { shiftTablePaymentType, shiftTablePaymentOriMoney: Number(row[index]) || 0 };
    return withHandedIn({ ...line, shiftTablePaymentMoney: 0, shiftTablePaymentDiffMoney: 0 }, 0);
  });
}
