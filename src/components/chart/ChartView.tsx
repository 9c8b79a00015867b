import { useState } from 'react';
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from 'react-native';
import type { ChartOption } from '#/components/chart/chartOption';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';

interface Props {
  /** The chart is drawn again when this is another object, so callers keep the same object between renders. */
  option: ChartOption;
  style?: StyleProp<ViewStyle>;
}

/** A chart in the size of its style. The chart library is large, so it is loaded with the first chart. */
export function ChartView({ option, style }: Props) {
  const [size, setSize] = useState({ width: 0, height: 0 });
  const hasRoom = size.width > 0 && size.height > 0;
  const drawing = useLoad(
    async () => (hasRoom ? (await import('#/components/chart/Drawing')).Drawing : undefined),
    [hasRoom],
  );
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
    setSize({ width: Math.floor(layout.width), height: Math.floor(layout.height) });
  return (
    <View style={style} onLayout={measure}>
      <Loaded from={drawing}>{(Drawing) => <Drawing option={option} {...size} />}</Loaded>
    </View>
  );
}
