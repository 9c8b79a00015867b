import type { ChartOption } from '#/components/chart/chartOption';
import type { AbcClass, AbcRow } from '#/screens/report/abc-report/abc';
import { quotient } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** From dark to light; the chart sets the colour of the last class. */
const COLORS = ['#610b00', '#871400', '#ad2102', '#d4380d', '#fa541c', '#ff7a45', '#ff9c6e', '#ffbb96'];

const MOST_POINTS = 100;

/** Returns every n-th product of a large class. */
export function thinned(rows: readonly AbcRow[]): readonly AbcRow[] {
  const step = Math.max(1, Math.floor(rows.length / MOST_POINTS));
  return rows.filter((_, i) => i % step === 0);
}

/** Returns 15000 as "1.5万". */
export function axisText(value: number): string {
  const size = Math.abs(value);
  if (size >= 10_000) return $t({ defaultMessage: '{amount}万' }, { amount: quotient(value, 10_000) });
  if (size >= 1000) return $t({ defaultMessage: '{amount}千' }, { amount: quotient(value, 1000) });
  return String(value);
}

const axis = {
  type: 'value' as const,
  splitLine: { lineStyle: { type: 'dashed' as const } },
};

/**
 * Returns the chart with every product at its two figures. If the second figure is hidden from the user, its axis has
 * no labels and the points have no tooltips.
 */
export const scatterOption = (classes: readonly AbcClass[], isHidden: boolean): ChartOption => ({
  legend: { show: false },
  tooltip: { show: !isHidden, trigger: 'item' },
  xAxis: { ...axis, axisLabel: { formatter: axisText, rotate: 45 } },
  yAxis: { ...axis, axisLabel: { formatter: axisText, show: !isHidden } },
  series: classes.map(({ name, data }, i) => ({
    type: 'scatter',
    name,
    color: COLORS[i],
    large: true,
    largeThreshold: MOST_POINTS,
    data: thinned(data).map(({ values }) => [...values]),
  })),
});
