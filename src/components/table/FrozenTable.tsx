import { memo, type ReactNode, useState } from 'react';
import { type CellRendererProps, FlatList, Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { useFilling } from '#/components/page/useFilling';
import { Held, listStyle, Sideways } from '#/components/table/sideways';
import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, font_size, grey_color, whitespace_xs } from '#/components/theme/themeTokens';

/** The head of a column. */
export interface TableHead {
  name: string;
  /** Follows the name, such as the sign of the order. */
  mark?: GlyphName;
  onPress?: () => void;
  /** Drawn after the name, such as a question mark. */
  extra?: ReactNode;
}

export interface TableRow {
  key: string;
  /** What the first column says. */
  name: ReactNode;
  /** The texts of the other columns, in their order. */
  cells: readonly string[];
  /** How deep the row lies in a tree. Deeper rows have a stronger colour. */
  level?: number;
  /** Whether the rows under this one are shown; absent without such rows. */
  isOpen?: boolean;
}

/** In design units. */
export interface TableSizes {
  name: number;
  cell: number;
  row: number;
}

interface Props {
  /** The head of the first column, which stays while the others scroll sideways. */
  title: TableHead;
  columns: readonly TableHead[];
  /** Rows that stay the same objects aren't drawn again. */
  rows: readonly TableRow[];
  /** Called with the key of a pressed row that can be opened. */
  onFold?: (key: string) => void;
  sizes?: TableSizes;
  onEndReached?: () => void;
  /** Drawn under the rows, as wide as the screen. */
  footer?: ReactNode;
  /** Drawn in place of rows, as wide as the screen. */
  empty?: ReactNode;
}

const SIZES: TableSizes = { name: 160, cell: 150, row: 70 };

/** Mixes amber with white. The first column covers the cells that scroll under it, so its colour lets nothing through. */
const tint = (level = 0): string => {
  const strength = Math.min(level * 0.1, 1);
  const [red, green, blue] = [252, 202, 4].map((part) => Math.round(255 - (255 - part) * strength));
  return `rgb(${red}, ${green}, ${blue})`;
};

function Head({ head, style }: { head: TableHead; style: ViewStyle }) {
  const { name, mark, extra, onPress } = head;
  const content = (
    <>
      <Text size="sm" color="dark" fontWeight="bold" numberOfLines={2} style={styles.headText}>
        {name}
      </Text>
      {mark && <Icon name={mark} size={scaleSize(18)} color={grey_color} />}
    </>
  );
  return (
    <View role="columnheader" style={[styles.cell, style]}>
      {onPress ? (
        <Pressable role="button" onPress={onPress} style={({ pressed }) => [styles.press, pressed && styles.pressed]}>
          {content}
        </Pressable>
      ) : (
        content
      )}
      {extra}
    </View>
  );
}

interface LineProps {
  row: TableRow;
  sizes: TableSizes;
  onFold?: (key: string) => void;
}

const Line = memo(function Line({ row: { key, name, cells, level, isOpen }, sizes, onFold }: LineProps) {
  const backgroundColor = tint(level);
  const cell = { width: scaleSize(sizes.cell) };
  const title = (
    <>
      {typeof name === 'string' ? (
        <Text size="sm" color="dark" numberOfLines={2} style={styles.name}>
          {name}
        </Text>
      ) : (
        name
      )}
      {isOpen !== undefined && <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size} color={grey_color} />}
    </>
  );
  return (
    <View role="row" style={[styles.line, { height: scaleSize(sizes.row), backgroundColor }]}>
      <Held role="rowheader" style={[styles.cell, { width: scaleSize(sizes.name), backgroundColor }]}>
        {isOpen === undefined ? (
          title
        ) : (
          <Pressable role="button" aria-expanded={isOpen} onPress={() => onFold?.(key)} style={styles.press}>
            {title}
          </Pressable>
        )}
      </Held>
      {cells.map((text, column) => (
        <View key={column} role="cell" style={[styles.cell, styles.value, cell]}>
          <Text size="sm" color="dark" numberOfLines={1}>
            {text}
          </Text>
        </View>
      ))}
    </View>
  );
});

/** The list's own wrapper of a row. It has no part in the table. */
const Place = ({ children, onLayout, style }: CellRendererProps<TableRow>) => (
  <View role="presentation" onLayout={onLayout} style={style}>
    {children}
  </View>
);

/** A table whose first column and heads stay in sight. Only the rows around the visible part are mounted. */
export function FrozenTable({ title, columns, rows, onFold, sizes = SIZES, onEndReached, footer, empty }: Props) {
  const [screen, setScreen] = useState(0);
  const { onLayout, ...filling } = useFilling(rows, () => onEndReached?.());
  const width = Math.max(screen, scaleSize(sizes.name + sizes.cell * columns.length));
  const height = scaleSize(sizes.row);
  const across = (content: ReactNode, style?: ViewStyle) => (
    <Held style={[{ width: screen || '100%' }, style]}>{content}</Held>
  );
  return (
    <View
      role="table"
      aria-rowcount={rows.length + 1}
      style={styles.table}
      onLayout={({ nativeEvent }) => setScreen(nativeEvent.layout.width)}
    >
      <Sideways width={width}>
        <FlatList
          {...filling}
          role="presentation"
          data={rows}
          keyExtractor={({ key }) => key}
          renderItem={({ item }) => <Line row={item} sizes={sizes} onFold={onFold} />}
          CellRendererComponent={Place}
          getItemLayout={(_, index) => ({ length: height, offset: height * (index + 1), index })}
          windowSize={3}
          onLayout={onLayout}
          onEndReached={onEndReached}
          onEndReachedThreshold={0.5}
          stickyHeaderIndices={[0]}
          showsVerticalScrollIndicator={false}
          style={[styles.list, listStyle]}
          contentContainerStyle={[{ width }, !rows.length && styles.whole]}
          ListHeaderComponent={
            <View role="row" style={[styles.line, styles.heads, { height }]}>
              <Held style={styles.heads}>
                <Head head={title} style={{ width: scaleSize(sizes.name), height }} />
              </Held>
              {columns.map((column, index) => (
                <Head key={index} head={column} style={{ width: scaleSize(sizes.cell) }} />
              ))}
            </View>
          }
          ListEmptyComponent={empty ? across(empty, styles.empty) : null}
          ListFooterComponent={footer ? across(footer) : null}
        />
      </Sideways>
    </View>
  );
}

const line = { borderColor: bottom_border_color, borderBottomWidth: StyleSheet.hairlineWidth };

const styles = StyleSheet.create({
  table: { flex: 1, backgroundColor: '#fff' },
  list: { flex: 1 },
  whole: { flexGrow: 1 },
  empty: { flexGrow: 1, justifyContent: 'center' },
  line: { flexDirection: 'row' },
  heads: { backgroundColor: '#fff' },
  cell: {
    ...line,
    borderRightWidth: StyleSheet.hairlineWidth,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: whitespace_xs / 2,
    paddingHorizontal: whitespace_xs,
  },
  value: { justifyContent: 'flex-end' },
  name: { flexShrink: 1, textAlign: 'center' },
  headText: { flexShrink: 1, textAlign: 'center' },
  press: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', height: '100%' },
  pressed: { opacity: 0.6 },
});
