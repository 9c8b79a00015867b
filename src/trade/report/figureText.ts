import { changeRate } from '#/services/numbers/change';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { difference } from '#/services/numbers/round';
import type { ReportColumn } from '#/trade/report/report';
import { isEmpty, type ReportRecord, type ReportValue } from '#/trade/report/reportService';

export type FigureColumn = Pick<ReportColumn, 'key' | 'name' | 'precision' | 'format'>;

/** A figure as rows show it. */
export function reportFigureText({ format, precision }: FigureColumn, value: ReportValue): string {
  const known = isEmpty(value) ? 0 : value;
  if (format) return format(known);
  return String(precision ? formatNumberWithCommas(known, precision) : known);
}

/** How much of its goal a figure has reached. */
export function goalText({ key }: FigureColumn, values: ReportRecord): string {
  const rate = values[`${key}GoalsRate`];
  return isEmpty(rate) ? '' : ` (${rate}%)`;
}

/** By how much a figure differs from the compared one. Only a rise is good news. */
export function changeText({ precision }: FigureColumn, current: ReportValue, previous: ReportValue) {
  const [now, before] = [Number(current) || 0, Number(previous) || 0];
  const rate = changeRate(now, before);
  return {
    amount: String(formatNumberWithCommas(difference(now, before), precision)),
    rate: rate === undefined ? '--' : `${formatNumberWithCommas(rate)}%`,
    isRise: now > before,
  };
}
