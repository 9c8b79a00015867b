import { useRef } from 'react';
import { type LayoutRectangle, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { usePulled } from '#/components/page/usePulled';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';

export interface SortColumn<Key extends string> {
  key: Key;
  name: string;
}

interface Props<Key extends string> {
  columns: readonly SortColumn<Key>[];
  sort: readonly [key: Key, direction: 'DESC' | 'ASC'] | undefined;
  onPress: (key: Key) => void;
  /** False where the chosen column has no effect on the order. */
  isOrder?: boolean;
}

const ARROWS = { DESC: '↓', ASC: '↑' };

/**
 * The columns that a list can be sorted by, in a row that scrolls. A second press, which reverses the order, must hit
 * the same column, so chips don't grow, and a partly hidden one moves only until it is visible.
 */
export function SortChips<Key extends string>({ columns, sort, onPress, isOrder = true }: Props<Key>) {
  const row = useRef<ScrollView>(null);
  usePulled(row);
  const seen = useRef({ from: 0, width: 0 });
  const places = useRef(new Map<Key, LayoutRectangle>());

  const showWhole = ({ x, width }: LayoutRectangle) => {
    const { from, width: room } = seen.current;
    const to = Math.min(x, Math.max(from, x + width - room));
    if (to !== from) row.current?.scrollTo({ x: to });
  };
  const press = (key: Key) => {
    const place = places.current.get(key);
    if (place) showWhole(place);
    onPress(key);
  };
  return (
    <ScrollView
      ref={row}
      horizontal
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        seen.current.from = nativeEvent.contentOffset.x;
      }}
      onLayout={({ nativeEvent }) => {
        seen.current.width = nativeEvent.layout.width;
      }}
      style={styles.bar}
      contentContainerStyle={styles.content}
    >
      {columns.map(({ key, name }) => {
        const direction = sort?.[0] === key ? sort[1] : undefined;
        const color = direction ? '#fff' : 'dark';
        return (
          <Pressable
            key={key}
            role="button"
            aria-pressed={!!direction}
            onPress={() => press(key)}
            onLayout={({ nativeEvent }) => places.current.set(key, nativeEvent.layout)}
            style={[styles.chip, direction && styles.active]}
          >
            <Text size="h4" color={color}>
              {name}
            </Text>
            <View style={styles.arrow}>
              {direction && isOrder && (
                <Text size="h4" color={color}>
                  {ARROWS[direction]}
                </Text>
              )}
            </View>
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  bar: { flexGrow: 0, backgroundColor: '#fff' },
  content: { gap: whitespace, paddingHorizontal: whitespace_lg, paddingVertical: whitespace },
  chip: {
    minHeight: scaleSize(60),
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: whitespace_lg,
    borderRadius: scaleSize(30),
    backgroundColor: '#f2f2f2',
  },
  active: { backgroundColor: primary_color },
  // The space at the end of each chip.
  arrow: { width: whitespace_lg, alignItems: 'center' },
});
