import 'echarts/lib/chart/bar';
import 'echarts/lib/chart/line';
import 'echarts/lib/chart/pie';
import 'echarts/lib/chart/scatter';
import 'echarts/lib/component/dataset';
import 'echarts/lib/component/gridSimple';
import 'echarts/lib/component/legendPlain';
import 'echarts/lib/component/markPoint';
import 'echarts/lib/component/tooltip';
import { type EChartsType, init, use } from 'echarts/core';
import { type RefObject, useEffect, useRef } from 'react';
import { Platform } from 'react-native';
import type { ChartOption } from '#/components/chart/chartOption';

export interface DrawingProps {
  option: ChartOption;
  width: number;
  height: number;
}

const listOf = <Item>(items: Item | Item[] | undefined): Item[] =>
  items === undefined ? [] : ([items].flat() as Item[]);

/** On a narrow screen the labels of a pie need all the room beside it. Long names get more lines, to show the share. */
const withRoom = (series: ChartOption['series']) =>
  listOf(series).map((each) =>
    each.type === 'pie'
      ? {
          ...each,
          label: { edgeDistance: 2, overflow: 'break' as const, ...each.label },
          labelLine: { length: 8, length2: 4, ...each.labelLine },
        }
      : each,
  );

/** Options of every chart. Tooltips are drawn on the canvas, so markup in names has no effect. */
const completed = ({ tooltip, legend, series, ...option }: ChartOption): ChartOption => ({
  animation: Platform.OS === 'web',
  ...option,
  tooltip: listOf(tooltip).map((each) => ({ confine: true, ...each, renderMode: 'richText' })),
  legend: listOf(legend).map((each) => ({ top: 0, ...each })),
  series: withRoom(series),
});

/** Draws on the view of `place` until that is unmounted. */
export function useChart(
  place: RefObject<unknown>,
  renderer: Parameters<typeof use>[0],
  { option, width, height }: DrawingProps,
): void {
  const chart = useRef<EChartsType>(undefined);
  useEffect(() => {
    use(renderer);
    const opened = init(place.current as HTMLElement, undefined, { renderer: 'svg' });
    chart.current = opened;
    return () => opened.dispose();
  }, [place, renderer]);
  useEffect(() => chart.current?.resize({ width, height }), [width, height]);
  useEffect(() => chart.current?.setOption(completed(option), true), [option]);
}
