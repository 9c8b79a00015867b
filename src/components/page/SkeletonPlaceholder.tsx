import { Children, isValidElement, type ReactNode } from 'react';
import { type ColorValue, type StyleProp, View, type ViewStyle } from 'react-native';
import { Pulse } from '#/components/page/Pulse';

interface Props {
  /** Views in the shape of the content to come. Only their styles are used. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  backgroundColor?: ColorValue;
  minOpacity?: number;
  maxOpacity?: number;
}

export function SkeletonPlaceholder({
  children,
  style,
  backgroundColor = '#eee',
  minOpacity = 0.3,
  maxOpacity = 1,
}: Props) {
  return (
    <Pulse minOpacity={minOpacity} maxOpacity={maxOpacity} style={style}>
      {blocks(children, backgroundColor)}
    </Pulse>
  );
}

/** Colours the innermost views. The others only define the layout. */
const blocks = (children: ReactNode, backgroundColor: ColorValue): ReactNode[] =>
  Children.toArray(children)
    .filter((child) => isValidElement<{ style?: StyleProp<ViewStyle>; children?: ReactNode }>(child))
    .map(({ key, props }) => {
      const inner = blocks(props.children, backgroundColor);
      return (
        <View key={key} style={[props.style, inner.length === 0 && { backgroundColor }]}>
          {inner}
        </View>
      );
    });
