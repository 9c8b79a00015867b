import SvgChart, { SVGRenderer } from '@wuba/react-native-echarts/svgChart';
import { useRef } from 'react';
import { type DrawingProps, useChart } from '#/components/chart/useChart';

export function Drawing(props: DrawingProps) {
  const place = useRef(null);
  useChart(place, SVGRenderer, props);
  return <SvgChart ref={place} style={{ width: props.width, height: props.height }} />;
}
