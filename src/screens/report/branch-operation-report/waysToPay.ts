import { amountsOf, byName, pairTotal } from '#/screens/report/branch-operation-report/amounts';
import {
  askBoth,
  type PairedFigure,
  type RankingParams,
} from '#/screens/report/branch-operation-report/operationFigures';
import type { OperationPeriod } from '#/screens/report/branch-operation-report/operationPeriod';
import { $t } from '#/services/text/intl';

/** Money from several ways to pay. */
export interface PaidMoney {
  report: string;
  /** The column of the report. */
  key: string;
  totalLabel: string;
  /** Coupons count, too. Their money comes from another report. */
  hasCoupons?: boolean;
}

export const receipts = (): PaidMoney => ({
  report: 'mobileBusinessPayment',
  key: 'paymentMoney',
  totalLabel: $t({ defaultMessage: '营业收款总额' }),
  hasCoupons: true,
});

export const deposits = (): PaidMoney => ({
  report: 'mobileBusinessDeposit',
  key: 'depositCash',
  totalLabel: $t({ defaultMessage: '卡存款总额' }),
});

export const COUPON_MONEY = { report: 'mobileBusinessCouponDetail', key: 'ticketMoney' };
/** The name that stands for coupons among the ways to pay. */
const COUPON_WAY = '消费券';

export interface PaidFigure extends PairedFigure {
  /** The name of the way to pay, which may be empty; absent for the total. */
  way?: string;
}

/** Returns the total, followed by the money of each way to pay. */
export async function loadWays(
  { report, key, totalLabel, hasCoupons }: PaidMoney,
  period: OperationPeriod,
  branchNums?: number[],
): Promise<PaidFigure[]> {
  const [paid, coupons] = await Promise.all([
    askBoth(period, { report, names: ['paymentPayBy'], figures: [key], branchNums }),
    hasCoupons && askBoth(period, { report: COUPON_MONEY.report, figures: [COUPON_MONEY.key], branchNums }),
  ]);
  const ways = byName([
    amountsOf(paid, key, ({ paymentPayBy }) => paymentPayBy),
    ...(coupons ? [amountsOf(coupons, COUPON_MONEY.key, () => COUPON_WAY)] : []),
  ]);
  return [
    { label: totalLabel, ...pairTotal(ways) },
    ...ways.map(({ name, ...figures }) => ({ label: name || $t({ defaultMessage: '未命名' }), way: name, ...figures })),
  ];
}

/** Returns the ranking of the branches behind a row: the total, the coupons or one way to pay. */
export function rankingOf({ report: path, key, hasCoupons }: PaidMoney, row: PaidFigure): Omit<RankingParams, 'date'> {
  const { label, way } = row;
  if (hasCoupons && way === COUPON_WAY) return { report: { key: COUPON_MONEY.key, label, path: COUPON_MONEY.report } };
  const report = { key, label, path };
  return way === undefined ? { report } : { report, query: { paymentType: way } };
}
