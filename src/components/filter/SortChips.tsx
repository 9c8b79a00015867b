import { Pressable, ScrollView, StyleSheet } from 'react-native';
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
 * The columns that a list can be ordered by, in a row that scrolls. A press moves nothing: the second one, which turns the
 * order round, must meet the same column.
 */
export function SortChips<Key extends string>({ columns, sort, onPress, isOrder = true }: Props<Key>) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.bar}
      contentContainerStyle={styles.content}
    >
      {columns.map(({ key, name }) => {
        const direction = sort?.[0] === key ? sort[1] : undefined;
        return (
          <Pressable
            key={key}
            role="button"
            aria-pressed={!!direction}
            onPress={() => onPress(key)}
            style={[styles.chip, direction && styles.active]}
          >
            <Text size="h4" color={direction ? '#fff' : 'dark'}>
              {name}
              {direction && isOrder ? ` ${ARROWS[direction]}` : ''}
            </Text>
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
    justifyContent: 'center',
    paddingHorizontal: whitespace_lg,
    borderRadius: scaleSize(30),
    backgroundColor: '#f2f2f2',
  },
  active: { backgroundColor: primary_color },
});
