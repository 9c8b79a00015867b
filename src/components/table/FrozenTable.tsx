import { memo, type ReactNode, startTransition, useState } from 'react';
import {
  Text as BaseText,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  Pressable,
  ScrollView,
  StyleSheet,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { useFilling } from '#/components/page/useFilling';
import { Held, listStyle, Sideways } from '#/components/table/sideways';
import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  bottom_border_color,
  font_color_dark,
  font_size,
  font_size_sm,
  grey_color,
  whitespace_xs,
} from '#/components/theme/themeTokens';
import { withMembers } from '#/services/session/slice';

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

/** The columns that are mounted. */
interface Span {
  from: number;
  to: number;
}

interface LineProps extends Span {
  row: TableRow;
  index: number;
  sizes: TableSizes;
  onFold?: (key: string) => void;
}

/** The widths of a digit and of a Chinese letter, in parts of the text size. */
const DIGIT = 0.56;

/** A figure that lacks room becomes smaller: with digits cut off it would be another one. */
function smaller(text: string, room: number): { fontSize: number } | undefined {
  if (text.length * font_size_sm * DIGIT <= room && !/[^ -~]/.test(text)) return undefined;
  const letters = [...text].reduce((sum, letter) => sum + (letter <= '~' ? DIGIT : 1), 0);
  return letters * font_size_sm > room ? { fontSize: room / letters } : undefined;
}

/** What all cells of a table share. Styles that are declared once cost a browser much less. */
const cellStyles = new Map<string, { cell: TextStyle }>();
function cellStyle({ cell, row }: TableSizes): TextStyle {
  const key = `${cell}/${row}`;
  const known =
    cellStyles.get(key) ??
    StyleSheet.create({ cell: { ...valueStyle, width: scaleSize(cell), lineHeight: scaleSize(row) } as TextStyle });
  cellStyles.set(key, known);
  return known.cell;
}

const Line = memo(function Line({
  row: { key, name, cells, level, isOpen },
  sizes,
  onFold,
  index,
  from,
  to,
}: LineProps) {
  const backgroundColor = tint(level);
  const width = scaleSize(sizes.cell);
  const height = scaleSize(sizes.row);
  const room = width - 2 * whitespace_xs;
  const style = cellStyle(sizes);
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
    <View
      role="row"
      aria-rowindex={index + 2}
      style={[styles.line, styles.row, { top: index * height, height, backgroundColor }]}
    >
      <Held role="rowheader" style={[styles.cell, { width: scaleSize(sizes.name), backgroundColor }]}>
        {isOpen === undefined ? (
          title
        ) : (
          <Pressable role="button" aria-expanded={isOpen} onPress={() => onFold?.(key)} style={styles.press}>
            {title}
          </Pressable>
        )}
      </Held>
      {from > 0 && <View style={{ width: from * width }} />}
      {cells.slice(from, to).map((text, i) => (
        <BaseText key={from + i} role="cell" numberOfLines={1} style={[style, smaller(text, room)]}>
          {text}
        </BaseText>
      ))}
    </View>
  );
});

/** What is mounted beyond the edges of the screen. */
const SPARE = { rows: 12, columns: 2 };

/** So many rows are drawn at once: drawing each by itself costs a quick thumb most of its frames. */
const STRIDE = 6;

/** Rows that are drawn before the table is measured: more than a screen has room for, and far fewer than a report has. */
const UNMEASURED = 60;

const first = (distance: number, size: number, spare: number): number =>
  Math.max(0, Math.floor(distance / size) - spare);

/** The cells around the visible part. */
function useVisible({ name, cell, row }: TableSizes, rows: number, columns: number) {
  const [screen, setScreen] = useState({ width: 0, height: 0 });
  const [start, setStart] = useState({ row: 0, column: 0 });
  const [width, height] = [scaleSize(cell), scaleSize(row)];
  const move = ({ x, y }: { x?: number; y?: number }) => {
    const next = {
      ...(x !== undefined && { column: first(x, width, SPARE.columns) }),
      ...(y !== undefined && { row: STRIDE * first(y, height * STRIDE, SPARE.rows / STRIDE) }),
    };
    const { row: top, column: left } = withMembers(start, next);
    // Frames go first while there are spare cells ahead of the thumb. Cells go first when it is about to overtake them.
    const isSoon = Math.abs(top - start.row) > STRIDE || Math.abs(left - start.column) >= SPARE.columns;
    const draw = () => setStart((known) => withMembers(known, next));
    if (isSoon) draw();
    else startTransition(draw);
  };
  const isMeasured = screen.width > 0;
  const across = Math.ceil((screen.width - scaleSize(name)) / width) + 1 + SPARE.columns;
  const down = isMeasured ? Math.ceil(screen.height / height) + 2 * SPARE.rows + STRIDE : UNMEASURED;
  // Fewer than before may have come while the end was in sight.
  const top = Math.max(0, Math.min(start.row, rows - down));
  const left = Math.max(0, Math.min(start.column, columns - across));
  return {
    screen,
    setScreen,
    move,
    columns: { from: left, to: isMeasured ? left + across + Math.min(left, SPARE.columns) : columns },
    /**
     * The rows by their slots. One that leaves at one end comes back with other contents at the other, which is quicker than
     * a new one, and slots that keep their order needn't be moved.
     */
    rows: Array.from({ length: Math.min(down, rows) }, (_, slot) => slot + down * Math.ceil((top - slot) / down)),
  };
}

/** How far from the end further rows are asked for, in screens. */
const SOON = 0.5;

/** A table whose first column and heads stay in sight. Only the cells around the visible part are mounted. */
export function FrozenTable({ title, columns, rows, onFold, sizes = SIZES, onEndReached, footer, empty }: Props) {
  const visible = useVisible(sizes, rows.length, columns.length);
  const { screen, move } = visible;
  const filling = useFilling(rows, () => onEndReached?.());
  const width = Math.max(screen.width, scaleSize(sizes.name + sizes.cell * columns.length));
  const height = scaleSize(sizes.row);

  const scroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    move(Platform.OS === 'web' ? contentOffset : { y: contentOffset.y });
    const left = contentSize.height - contentOffset.y - layoutMeasurement.height;
    if (left < layoutMeasurement.height * SOON) onEndReached?.();
  };
  const across = (content: ReactNode, style?: ViewStyle) => (
    <Held style={[{ width: screen.width || '100%' }, style]}>{content}</Held>
  );
  return (
    <View
      role="table"
      aria-rowcount={rows.length + 1}
      aria-colcount={columns.length + 1}
      style={styles.table}
      onLayout={({ nativeEvent }) => visible.setScreen(nativeEvent.layout)}
    >
      <Sideways width={width} onMove={(x) => move({ x })}>
        <ScrollView
          {...filling}
          onScroll={scroll}
          scrollEventThrottle={16}
          stickyHeaderIndices={[0]}
          showsVerticalScrollIndicator={false}
          style={listStyle}
          contentContainerStyle={[{ width }, !rows.length && styles.whole]}
        >
          <View role="row" style={[styles.line, styles.heads, { height }]}>
            <Held style={styles.heads}>
              <Head head={title} style={{ width: scaleSize(sizes.name), height }} />
            </Held>
            {columns.map((column, index) => (
              <Head key={index} head={column} style={{ width: scaleSize(sizes.cell) }} />
            ))}
          </View>
          <View style={{ height: height * rows.length }}>
            {visible.rows.map((index, slot) => (
              <Line key={slot} row={rows[index]!} index={index} sizes={sizes} onFold={onFold} {...visible.columns} />
            ))}
          </View>
          {!rows.length && empty ? across(empty, styles.empty) : null}
          {footer ? across(footer) : null}
        </ScrollView>
      </Sideways>
    </View>
  );
}

const line = { borderColor: bottom_border_color, borderBottomWidth: StyleSheet.hairlineWidth };

const valueStyle: TextStyle = {
  ...line,
  borderRightWidth: StyleSheet.hairlineWidth,
  paddingHorizontal: whitespace_xs,
  fontSize: font_size_sm,
  color: font_color_dark,
  textAlign: 'right',
  // Each part that is cut off costs the browser a layer of its own.
  overflow: 'visible',
};

const styles = StyleSheet.create({
  table: { flex: 1, backgroundColor: '#fff' },
  whole: { flexGrow: 1 },
  empty: { flexGrow: 1, justifyContent: 'center' },
  line: { flexDirection: 'row' },
  row: { position: 'absolute', left: 0, right: 0 },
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
  name: { flexShrink: 1, textAlign: 'center' },
  headText: { flexShrink: 1, textAlign: 'center' },
  press: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', height: '100%' },
  pressed: { opacity: 0.6 },
});
