import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Platform,
  Pressable,
  ScrollView,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { NoData } from '#/components/page/NoData';
import { useFilling } from '#/components/page/useFilling';
import { Held, listStyle, Sideways } from '#/components/table/sideways';
import { type Follower, TableRows } from '#/components/table/TableRows';
import { drawnSizes, type TableRow, type TableSizes } from '#/components/table/tableRow';
import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, grey_color, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** The head of a column. */
export interface TableHead {
  name: string;
  /** Follows the name, such as the sign of the order. */
  mark?: GlyphName;
  onPress?: () => void;
  /** Drawn after the name, such as a question mark. */
  extra?: ReactNode;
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
  /** Drawn in place of rows, as wide as the screen. Unless given, it says that there are none. */
  empty?: ReactNode;
}

const SIZES: TableSizes = { name: 160, cell: 150, row: 70 };
/** Browsers stop scrolling at whole columns, as a partly hidden amount looks like another amount. */
const STOP = { scrollSnapAlign: 'start' } as ViewStyle;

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

/** A shade at the right edge while further columns follow. It gets the scrolled distance. */
function Further({ ref, until }: { ref: Ref<(x: number) => void>; until: number }) {
  const [end, setEnd] = useState(0);
  useImperativeHandle(ref, () => (x) => setEnd(x > until - 1 ? until : 0));
  return until > 0 && until !== end ? <View aria-hidden style={styles.further} /> : null;
}

/** The distance from the end at which further rows are requested, in screens. */
const SOON = 0.5;

/** A table whose first column and heads stay in sight. */
export function FrozenTable({ title, columns, rows, onFold, sizes = SIZES, onEndReached, footer, empty }: Props) {
  const [screen, setScreen] = useState({ width: 0, height: 0 });
  const body = useRef<Follower>(null);
  const further = useRef<(x: number) => void>(null);
  const filling = useFilling(rows, () => onEndReached?.());
  const drawn = drawnSizes(sizes, columns.length, screen.width);
  const { name: held, cell: step, row: height } = drawn;
  const width = Math.max(screen.width, held + step * columns.length);

  const follow = (offset: { x?: number; y?: number }) => {
    body.current?.follow(offset);
    if (offset.x !== undefined) further.current?.(offset.x);
  };
  const scroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    follow(Platform.OS === 'web' ? contentOffset : { y: contentOffset.y });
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
      onLayout={({ nativeEvent }) => setScreen(nativeEvent.layout)}
    >
      <Sideways width={width} step={step} onMove={(x) => follow({ x })}>
        <ScrollView
          {...filling}
          onScroll={scroll}
          scrollEventThrottle={16}
          stickyHeaderIndices={[0]}
          showsVerticalScrollIndicator={false}
          style={listStyle(held)}
          contentContainerStyle={[{ width }, !rows.length && styles.whole]}
        >
          <View role="row" style={[styles.line, styles.heads, { height }]}>
            <Held style={styles.heads}>
              <Head head={title} style={{ width: held, height }} />
            </Held>
            {columns.map((column, index) => (
              <Head key={index} head={column} style={{ width: step, ...STOP }} />
            ))}
          </View>
          <TableRows ref={body} rows={rows} columns={columns.length} sizes={drawn} screen={screen} onFold={onFold} />
          {!rows.length && across(empty ?? <NoData text={$t({ defaultMessage: '暂无数据~' })} />, styles.empty)}
          {footer ? across(footer) : null}
        </ScrollView>
      </Sideways>
      {screen.width > 0 && <Further ref={further} until={width - screen.width} />}
    </View>
  );
}

const line = { borderColor: bottom_border_color, borderBottomWidth: StyleSheet.hairlineWidth };

const styles = StyleSheet.create({
  table: { flex: 1, backgroundColor: '#fff' },
  further: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 0,
    width: 1,
    backgroundColor: bottom_border_color,
    boxShadow: '0 0 8px 2px rgba(0, 0, 0, 0.25)',
    pointerEvents: 'none',
  },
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
    // Headings of six letters fit on one line.
    paddingHorizontal: whitespace_xs / 2,
  },
  headText: { flexShrink: 1, textAlign: 'center' },
  press: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', height: '100%' },
  pressed: { opacity: 0.6 },
});
