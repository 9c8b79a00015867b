import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import { getPayTypes } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';
import { getReport } from '#/trade/report/reportService';
import {
  AUDIT_DEPOSITS,
  type CashierDepositLine,
  type CashierDepositOrder,
  isDepositPending,
  linesOfReport,
  type ShiftKey,
  storedLines,
} from '#/trade/till/deposit/cashierDeposit';

const center = backOffice('/vireon-center/v2/basic/shiftTale', 'content');
const report = backOffice('/vireon-report/cloud/v2/basic/shiftTale', 'content');

interface ShiftRecord {
  shiftTableV2DTO: CashierDepositOrder;
  shiftTablePaymentV2DTOS?: CashierDepositLine[];
}

const readShift = report.get<ShiftRecord | undefined, ShiftKey>('/read', {
  write: ({ shiftTableNum, shiftTableBizday, branchNum }) => ({ shiftTableNum, shiftTableBizday, branchNum }),
});
/** Returns a shift with its lines. */
export async function getOrder(key: ShiftKey): Promise<CashierDepositOrder> {
  const found = await readShift(key);
  if (!found?.shiftTableV2DTO) throw new Error($t({ defaultMessage: '未查询到缴款单' }));
  return { ...found.shiftTableV2DTO, details: found.shiftTablePaymentV2DTOS ?? [] };
}

interface ShiftQuery {
  dateFrom: string;
  dateTo: string;
  userId?: number;
  state?: number;
  branchNums: readonly number[];
}
export const getOrders = center.postList<CashierDepositOrder, ShiftQuery>('/find');

const asSent = (audit: boolean) => ({
  write: (order: CashierDepositOrder) => ({
    shiftTableV2DTO: order,
    shiftTablePaymentV2DTOS: storedLines(order),
    audit,
  }),
});
export const saveOrder = center.post<void, CashierDepositOrder>('/audit', asSent(false));
export const auditOrder = once(
  center.post<void, CashierDepositOrder>('/audit', { ...asSent(true), right: AUDIT_DEPOSITS }),
  async (order) => !isDepositPending(await getOrder(order)),
);

const INCOME = ['营业收入', '会员储值', '会员换卡', '会员续卡', '其他收支', '付费会员注册'];

/** Reads the money that the tills have recorded in a shift. */
async function readTakings({ branchNum, shiftTableBizday, shiftTableNum }: ShiftKey): Promise<CashierDepositLine[]> {
  const table = await getReport('paymentNewReport', {
    branchNums: [branchNum],
    start: shiftTableBizday,
    end: shiftTableBizday,
    shiftTableNum,
    queryType: INCOME,
    money: 'VISIBLE',
    count: 'HIDDEN',
    moneyRatio: 'HIDDEN',
    countRatio: 'HIDDEN',
    date: 'HIDDEN',
    branchNum: 'HIDDEN',
    payType: 'VISIBLE',
  });
  return linesOfReport(table);
}

/** Returns the lines of a deposit, and the payment types that the cashier has to count. */
export async function readDepositLines(order: CashierDepositOrder) {
  const isNew = isDepositPending(order) && !order.details?.length;
  const [payTypes, details] = await Promise.all([getPayTypes(), isNew ? readTakings(order) : (order.details ?? [])]);
  const counted = payTypes.filter(({ paymentNeedCheck }) => paymentNeedCheck);
  return {
    details,
    counted: new Set(counted.map(({ paymentTypeName }) => paymentTypeName)),
  };
}
