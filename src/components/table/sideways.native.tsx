import { createContext, type ReactNode, use, useState } from 'react';
import {
  Animated,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import { useLatest } from '#/components/hooks/useLatest';

const Offset = createContext<Animated.Value | undefined>(undefined);

interface Props {
  /** The width of the whole table. */
  width: number;
  /** The width of a column. The table stops at whole columns, as a partly hidden amount looks like another amount. */
  step: number;
  /** Gets the distance from the left edge. */
  onMove: (x: number) => void;
  children: ReactNode;
}

/** Scrolls a list sideways. `Held` parts are moved back by the same distance, without JavaScript between them. */
export function Sideways({ width, step, onMove, children }: Props) {
  const tell = useLatest(onMove);
  const [x] = useState(() => new Animated.Value(0));
  const [follow] = useState(() =>
    Animated.event([{ nativeEvent: { contentOffset: { x } } }], {
      useNativeDriver: true,
      listener: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => tell.current(nativeEvent.contentOffset.x),
    }),
  );
  return (
    <Offset value={x}>
      <Animated.ScrollView
        horizontal
        bounces={false}
        snapToInterval={step}
        overScrollMode="never"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={follow}
        contentContainerStyle={{ width }}
      >
        {children}
      </Animated.ScrollView>
    </Offset>
  );
}

export const listStyle: (held: number) => ViewStyle = () => ({ flex: 1 });

/** Stays in place while its row scrolls sideways. */
export function Held({ style, ...rest }: ViewProps) {
  const x = use(Offset);
  return <Animated.View {...rest} style={[style, { zIndex: 1 }, x && { transform: [{ translateX: x }] }]} />;
}
