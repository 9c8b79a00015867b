import { SVGRenderer } from 'echarts/renderers';
import { useRef } from 'react';
import { View } from 'react-native';
import { type DrawingProps, useChart } from '#/components/chart/useChart';

export function Drawing(props: DrawingProps) {
  const place = useRef<View>(null);
  useChart(place, SVGRenderer, props);
  return <View ref={place} style={{ width: props.width, height: props.height }} />;
}
