import { memo, type Ref, startTransition, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Figure } from '#/components/table/Figure';
import { Held } from '#/components/table/sideways';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  bottom_border_color,
  font_size,
  font_size_sm,
  grey_color,
  primary_color,
  whitespace_xs,
} from '#/components/theme/themeTokens';

export interface TableRow {
  key: string;
  /** What the first column says. */
  name: string;
  /** Stands before the name. */
  place?: number;
  /** Called when the name is pressed. */
  onPress?: () => void;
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

/** Mixes amber with white. The first column covers the cells that scroll under it, so its colour lets nothing through. */
const tint = (level = 0): string => {
  const strength = Math.min(level * 0.1, 1);
  const [red, green, blue] = [252, 202, 4].map((part) => Math.round(255 - (255 - part) * strength));
  return `rgb(${red}, ${green}, ${blue})`;
};

/** The widths of a digit and of a Chinese letter, in parts of the text size. */
const DIGIT = 0.56;

/** A figure that lacks room becomes smaller: with digits cut off it would be another one. */
function sizeWithin(room: number, text: string): number {
  if (text.length * font_size_sm * DIGIT <= room && !/[^ -~]/.test(text)) return font_size_sm;
  const letters = [...text].reduce((sum, letter) => sum + (letter <= '~' ? DIGIT : 1), 0);
  return Math.min(font_size_sm, room / letters);
}

interface LineProps {
  row: TableRow;
  index: number;
  sizes: TableSizes;
  onFold?: (key: string) => void;
  /** The columns that are mounted. */
  from: number;
  to: number;
}

const Line = memo(function Line({ row, index, sizes, onFold, from, to }: LineProps) {
  const { key, name, place, cells, level, isOpen } = row;
  const backgroundColor = tint(level);
  const [width, height] = [scaleSize(sizes.cell), scaleSize(sizes.row)];
  const onPress = isOpen === undefined ? row.onPress : () => onFold?.(key);
  const title = (
    <>
      {place !== undefined && (
        <Text size={scaleSize(20)} color="#fff" style={styles.place}>
          {place}
        </Text>
      )}
      <Text size={scaleSize(20)} color={row.onPress ? 'primary' : 'dark'} numberOfLines={2} style={styles.name}>
        {name}
      </Text>
      {isOpen !== undefined && <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size} color={grey_color} />}
    </>
  );
  return (
    <View role="row" aria-rowindex={index + 2} style={[styles.row, { top: index * height, height, backgroundColor }]}>
      <Held role="rowheader" style={[styles.head, { width: scaleSize(sizes.name), backgroundColor }]}>
        {onPress ? (
          <Touchable aria-expanded={isOpen} onPress={onPress} style={styles.press}>
            {title}
          </Touchable>
        ) : (
          title
        )}
      </Held>
      {from > 0 && <View style={{ width: from * width }} />}
      {cells.slice(from, to).map((text, i) => (
        <Figure key={from + i} width={width} height={height} fontSize={sizeWithin(width - 2 * whitespace_xs, text)}>
          {text}
        </Figure>
      ))}
    </View>
  );
});

/** What is mounted beyond the edges of the screen. */
const SPARE = { rows: 12, columns: 2 };

/** So many rows are drawn at once: more cost a quick thumb a frame, and fewer too much for each row. */
const STRIDE = 3;

/** So many rows may wait for their turn before the thumb gets near the last of the spare ones. */
const LATE = 6;

/** Rows that are drawn before the table is measured: more than a screen has room for, and far fewer than a report has. */
const UNMEASURED = 60;

const first = (distance: number, size: number, spare: number): number =>
  Math.max(0, Math.floor(distance / size) - spare);

/** How far the table is scrolled. */
interface Offset {
  x?: number;
  y?: number;
}

export interface Follower {
  follow: (offset: Offset) => void;
}

interface Props {
  /** The rows follow the thumb by themselves: drawing the whole table again would cost it frames. */
  ref: Ref<Follower>;
  rows: readonly TableRow[];
  /** How many columns there are beside the first one. */
  columns: number;
  sizes: TableSizes;
  /** That of the whole table. */
  screen: { width: number; height: number };
  onFold?: (key: string) => void;
}

/** The rows of a table. Only the cells around the visible part are mounted. */
export function TableRows({ ref, rows, columns, sizes, screen, onFold }: Props) {
  const [start, setStart] = useState({ row: 0, column: 0 });
  const [width, height] = [scaleSize(sizes.cell), scaleSize(sizes.row)];
  const asked = useRef(start);
  const follow = ({ x, y }: Offset) => {
    const { current: before } = asked;
    const next = {
      row: y === undefined ? before.row : STRIDE * first(y, height * STRIDE, SPARE.rows / STRIDE),
      column: x === undefined ? before.column : first(x, width, SPARE.columns),
    };
    if (next.row === before.row && next.column === before.column) return;
    asked.current = next;
    // Frames go first while there are spare cells ahead of the thumb. Cells go first when it is about to overtake them.
    const isLate = Math.abs(next.row - start.row) > LATE || Math.abs(next.column - start.column) >= SPARE.columns;
    if (isLate) setStart(next);
    else startTransition(() => setStart(next));
  };
  useImperativeHandle(ref, () => ({ follow }));

  const isMeasured = screen.width > 0;
  const across = Math.ceil((screen.width - scaleSize(sizes.name)) / width) + 1 + SPARE.columns;
  const down = isMeasured ? Math.ceil(screen.height / height) + 2 * SPARE.rows + STRIDE : UNMEASURED;
  // Fewer than before may have come while the end was in sight.
  const top = Math.max(0, Math.min(start.row, rows.length - down));
  const left = Math.max(0, Math.min(start.column, columns - across));
  const mounted = { from: left, to: isMeasured ? left + across + Math.min(left, SPARE.columns) : columns };
  // A row that leaves at one end comes back with other contents at the other, which is quicker than a new one. Each keeps
  // its slot, so that none needs to be moved.
  const slots = Array.from(
    { length: Math.min(down, rows.length) },
    (_, slot) => slot + down * Math.ceil((top - slot) / down),
  );
  return (
    <View style={{ height: height * rows.length }}>
      {slots.map((index, slot) => (
        <Line key={slot} row={rows[index]!} index={index} sizes={sizes} onFold={onFold} {...mounted} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    flexDirection: 'row',
    borderColor: bottom_border_color,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs,
    paddingHorizontal: whitespace_xs,
    borderColor: bottom_border_color,
    borderRightWidth: StyleSheet.hairlineWidth,
  },
  press: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace_xs, height: '100%' },
  place: {
    minWidth: scaleSize(30),
    textAlign: 'center',
    borderRadius: scaleSize(2),
    overflow: 'hidden',
    backgroundColor: primary_color,
  },
  name: { flexShrink: 1 },
});
