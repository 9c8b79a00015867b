import dayjs from 'dayjs';
import type { ChartSource } from '#/components/chart/chartSource';
import { dayIn, type PromotionActivity } from '#/screens/report/promotion-report/promotions';
import { quotient, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { ReportTable, ReportValue } from '#/trade/report/reportService';
import { monthAndDay } from '#/trade/report/timeRows';

/** A day of a promotion, with the figures of the corresponding days before and after. */
interface EffectDay {
  /** "YYYYMMDD" */
  day: string;
  prev: number;
  curr: number;
  next: number;
}

/** The effect of a promotion on a figure. */
export interface PromotionMetric {
  prev: number;
  curr: number;
  /** Only known once as many days have passed since the promotion. */
  next?: number;
  days: EffectDay[];
}

const DAY = 'YYYYMMDD';

/**
 * Returns the days of a promotion up to now, with as many before it. The days after it are added once all of them have
 * passed.
 */
export function effectPeriods({ policyDateFrom, policyDateTo }: PromotionActivity) {
  const today = dayjs().startOf('day');
  const [from, to] = [dayjs(dayIn(policyDateFrom)), dayjs(dayIn(policyDateTo))];
  const end = to.isAfter(today) ? today : to;
  const length = Math.max(1, end.diff(from, 'day') + 1);
  const lastAfter = to.add(length, 'day');
  const isOver = lastAfter.isBefore(today);
  return {
    isOver,
    periods: {
      start: from.format(DAY),
      end: end.format(DAY),
      '*start': from.subtract(length, 'day').format(DAY),
      '*end': from.subtract(1, 'day').format(DAY),
      _start: isOver ? to.add(1, 'day').format(DAY) : undefined,
      _end: isOver ? lastAfter.format(DAY) : undefined,
    },
  };
}

/** Returns the branches of the promotion that the user may see. */
export function promotedBranches({ branchs }: Pick<PromotionActivity, 'branchs'>): PromotionActivity['branchs'] {
  const own = getSession().user.branchs;
  return branchs.length ? branchs.filter(({ branchNum }) => own.some((branch) => branch.branchNum === branchNum)) : own;
}

/** Returns the query for the promoted goods; an empty one stands for all. */
export function promotedGoodsQuery(activity: PromotionActivity): Record<string, unknown[]> {
  const { policyPromotionType, policyPromotionDetails, posItemTypes } = activity;
  if (policyPromotionType.includes('单品')) return { itemNums: policyPromotionDetails.map(({ itemNum }) => itemNum) };
  if (policyPromotionType === '类别折扣')
    return { categoryCodes: posItemTypes.map(({ posItemTypeCode }) => posItemTypeCode) };
  return {};
}

/** Returns a figure of a report whose first column is the day. */
export function metricOf({ header, rows }: ReportTable, name: string, isOver = false): PromotionMetric {
  const figure = (row: readonly ReportValue[], column: string) => Number(row[header.indexOf(column)]) || 0;
  const days = rows.map((row) => ({
    day: String(row[0]),
    prev: figure(row, `*${name}`),
    curr: figure(row, name),
    next: figure(row, `_${name}`),
  }));
  const total = (period: 'prev' | 'curr' | 'next') => sum(days.map((day) => day[period]));
  return { prev: total('prev'), curr: total('curr'), next: isOver ? total('next') : undefined, days };
}

/** Returns the chart that compares the promotion with the days before, and with those after if known. */
export function effectSource({ next, days }: PromotionMetric): ChartSource {
  const usual = ({ prev, next: after }: EffectDay) => (next ? quotient(sum([prev, after]), 2) : prev);
  return [
    ['', $t({ defaultMessage: '促销前' }), $t({ defaultMessage: '促销期' })],
    ...days.map((each) => [monthAndDay(each.day), usual(each), each.curr]),
  ];
}

/** Returns the daily sales of a product, with its stock if known. */
export function getSingleSource(sold: PromotionMetric, stock?: ReportTable['rows']): ChartSource {
  const sales = $t({ defaultMessage: '商品销售量' });
  if (!stock) return [['', sales], ...sold.days.map(({ day, curr }) => [monthAndDay(day), curr])];
  const stockOn = new Map(stock.map(([day, amount]) => [String(day), Number(amount) || 0]));
  const soldOn = new Map(sold.days.map(({ day, curr }) => [day, curr]));
  const days = [...new Set([...stockOn.keys(), ...soldOn.keys()])].sort();
  return [
    ['', $t({ defaultMessage: '库存量' }), sales],
    ...days.map((day) => [monthAndDay(day), stockOn.get(day) ?? 0, soldOn.get(day) ?? 0]),
  ];
}
