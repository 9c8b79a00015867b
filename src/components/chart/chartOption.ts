import type { EChartsOption } from 'echarts';
import { type ChartSource, rounded } from '#/components/chart/chartSource';
import { scaleSize } from '#/components/theme/sizeScale';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

export type ChartOption = EChartsOption;
export type ChartKind = 'bar' | 'line' | 'pie';

export interface ChartContents {
  type: ChartKind;
  /** Pies have no legend row. */
  source: ChartSource;
  /** Marks the highest and the lowest value. */
  showMarkPoint?: boolean;
  /** Gives every line a value axis of its own. */
  multiYAxis?: boolean;
  /** The decimals that are kept; 2 unless given. */
  digits?: number;
}

const PREVIOUS = '#279F6A';
const CURRENT = '#FEB128';
const COLORS = [PREVIOUS, CURRENT];

const label = { color: '#666' };
const categoryAxis = { type: 'category' as const, axisLine: { lineStyle: { color: '#E8E8E8' } }, axisLabel: label };
const valueAxis = {
  type: 'value' as const,
  splitLine: { lineStyle: { type: 'dashed' as const, color: '#E3E3E3' } },
  axisLine: { lineStyle: { color: '#fff' } },
  axisLabel: { ...label, fontSize: 10 },
  nameTextStyle: label,
};

/** The default options beside the series. */
export const chartFrame = {
  tooltip: { trigger: 'axis', axisPointer: { type: 'shadow' } },
  // Keeps the labels of the axes inside the chart.
  grid: { top: 40, right: 12, bottom: 0, left: 10, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
  legend: { top: 0, right: 0, itemWidth: scaleSize(16), itemHeight: scaleSize(16) },
  xAxis: categoryAxis,
  yAxis: valueAxis,
} satisfies ChartOption;

/**
 * Shortens a value so that it fits its mark: 308,641.95 becomes "31万". Languages that count in thousands and millions
 * find those among the values of the text.
 */
export function markText(value: number): string {
  if (!Number.isFinite(value)) return '';
  const size = Math.abs(value);
  const thousands = round(value / 1e3, 0);
  const millions = round(value / 1e6, size >= 1e8 ? 0 : 1);
  if (size >= 1e8) return $t({ defaultMessage: '{amount}亿' }, { amount: round(value / 1e8, 1), millions });
  if (size >= 1e4)
    return $t({ defaultMessage: '{amount}万' }, { amount: round(value / 1e4, size >= 1e5 ? 0 : 1), thousands });
  return String(round(value, size >= 100 ? 0 : size >= 1 ? 1 : 2));
}

/** Leaves room for the marks on the highest, the first and the last bars, and for the names of the axes. */
const roomy = {
  grid: { ...chartFrame.grid, top: 56, right: 28 },
  yAxis: { ...valueAxis, offset: scaleSize(36) },
};

/** A mark that leans to the left, and one that leans to the right. Their texts follow the heads. */
const LEANS = [
  { symbolRotate: 35, label: { offset: [-3, -1] } },
  { symbolRotate: -35, label: { offset: [3, -1] } },
];

/** Where the highest and the lowest bar of a period stand. Those of the second period are half a place further. */
function peaksOf([, ...rows]: ChartSource, series: number): number[] {
  const values = rows.map((row) => Number(row[series + 1]));
  const known = values.filter(Number.isFinite);
  return [Math.max(...known), Math.min(...known)].map((value) => values.indexOf(value) + series / 2);
}

/** Returns how both marks of a period lean: away from the nearest one of the other period, or from the one as high. */
function leansOf(source: ChartSource, series: number) {
  const [highest = 0, lowest = 0] = peaksOf(source, 1 - series);
  return peaksOf(source, series).map((place, i) => {
    const distances = (i ? [lowest, highest] : [highest, lowest]).map((other) => other - place);
    const [nearest = 0] = distances.sort((one, two) => Math.abs(one) - Math.abs(two));
    return LEANS[nearest > 0 ? 0 : 1];
  });
}

const markPoint = (series: number, [highest, lowest]: ReturnType<typeof leansOf>) => ({
  symbolSize: scaleSize(72),
  label: {
    color: series === 0 ? '#fff' : '#333',
    fontSize: 9,
    // A long text is a little wider than the head of its mark.
    textBorderWidth: 2,
    textBorderColor: COLORS[series],
    formatter: ({ value }: { value?: unknown }) => markText(Number(value)),
  },
  data: [
    { type: 'max' as const, name: $t({ defaultMessage: '极大值' }), ...highest },
    { type: 'min' as const, name: $t({ defaultMessage: '极小值' }), ...lowest },
  ],
});

const named = (source: ChartSource): string[] => (source[0] ?? []).slice(1).map((name) => String(name ?? ''));

const dataset = ({ source, digits }: ChartContents) => ({
  sourceHeader: true,
  source: source.map((row) => row.map((cell) => rounded(cell, digits) ?? '-')),
});

/** One series for each period. */
const periods = <Look extends object>(source: ChartSource, lookOf: (place: number) => Look) =>
  named(source)
    .slice(0, COLORS.length)
    .map((name, i) => ({ name, color: COLORS[i], ...lookOf(i) }));

const bars = ({ source, showMarkPoint }: ChartContents): ChartOption => ({
  ...(showMarkPoint && roomy),
  series: periods(source, (i) => ({
    type: 'bar',
    barMaxWidth: scaleSize(16),
    itemStyle: { borderRadius: scaleSize(8) },
    ...(showMarkPoint && { markPoint: markPoint(i, leansOf(source, i)) }),
  })),
});

/** A single category is drawn as horizontal bars. */
const horizontalBars = ({ source }: ChartContents): ChartOption => ({
  xAxis: { ...valueAxis, axisLabel: { ...label, rotate: 30 } },
  yAxis: categoryAxis,
  series: periods(source, (i) => ({
    type: 'bar',
    barMaxWidth: 24,
    itemStyle: { borderRadius: scaleSize(8) },
    encode: { x: i + 1, y: 0 },
  })),
});

const lines = ({ source, showMarkPoint, multiYAxis }: ChartContents): ChartOption => ({
  ...((showMarkPoint || multiYAxis) && roomy),
  ...(multiYAxis && { yAxis: named(source).map((name) => ({ ...valueAxis, name })) }),
  series: periods(source, (i) => ({
    type: 'line',
    ...(multiYAxis && { yAxisIndex: i }),
    ...(showMarkPoint && { markPoint: markPoint(i, leansOf(source, i)) }),
  })),
});

/** The slices of a pie. Without any amount there are none, as equal slices would look like equal shares. */
export const slicesOf = (parts: readonly { name: string; value: number }[]) =>
  parts.some(({ value }) => value) ? [...parts] : [];

const pie = ({ source }: ChartContents): ChartOption => ({
  legend: { show: false },
  tooltip: { trigger: 'item', formatter: '{b}: {c} ({d}%)' },
  xAxis: undefined,
  yAxis: undefined,
  series: {
    type: 'pie',
    radius: ['0', '65%'],
    center: ['50%', '55%'],
    label: { alignTo: 'edge', fontSize: 8, formatter: '{b}({d}%)' },
    minShowLabelAngle: 10,
    data: slicesOf(source.map(([name, value]) => ({ name: String(name ?? ''), value: Number(rounded(value)) || 0 }))),
  },
});

const kinds: Record<ChartKind | 'horizontal', (contents: ChartContents) => ChartOption> = {
  bar: bars,
  horizontal: horizontalBars,
  line: lines,
  pie,
};

/** A comparison as the chart view draws it. */
export function chartOption(contents: ChartContents): ChartOption {
  const { type, source } = contents;
  const kind = type === 'bar' && source.length <= 2 ? 'horizontal' : type;
  return { ...chartFrame, ...(type !== 'pie' && { dataset: dataset(contents) }), ...kinds[kind](contents) };
}
