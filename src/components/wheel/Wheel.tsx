import { memo, useEffect, useEffectEvent, useId, useLayoutEffect, useRef, useState } from 'react';
import { Platform, ScrollView, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import { useLatest } from '#/components/hooks/useLatest';
import { Text } from '#/components/text/Text';
import { drawnWith, scaleSize } from '#/components/theme/sizeScale';
import { pullWithMouse } from '#/components/wheel/pullWithMouse';
import type { Option } from '#/services/text/sharedEnums';

export const ROW = scaleSize(80);
/** An odd number, with the chosen row in the middle. */
export const ROWS = 5;

const onWeb = Platform.OS === 'web';

interface Props {
  name: string;
  options: readonly Option<unknown>[];
  index: number;
  /** Focuses the wheel on mount. */
  autoFocus?: boolean;
  /** Called for each row that the user moves to the middle, so that the chosen value is always the one shown. */
  onTurn: (index: number) => void;
  onEnter?: () => void;
}

const STEPS: Record<string, number> = {
  ArrowUp: -1,
  ArrowDown: 1,
  PageUp: -ROWS,
  PageDown: ROWS,
  Home: Number.NEGATIVE_INFINITY,
  End: Number.POSITIVE_INFINITY,
  decrement: -1,
  increment: 1,
};

export function Wheel({ name, options, index, autoFocus, onTurn, onEnter }: Props) {
  const id = useId();
  const box = useRef<View>(null);
  const scroller = useRef<ScrollView>(null);
  const [start] = useState({ x: 0, y: index * ROW });
  /** The row that was reported or scrolled to last. */
  const at = useRef(index);
  /** Whether the wheel is scrolling to that row by itself. Rows that pass the middle then are not reported. */
  const heading = useRef(false);
  const latest = useLatest({ options, onTurn });

  const scrollTo = (row: number, animated: boolean) => {
    at.current = row;
    heading.current = true;
    scroller.current?.scrollTo({ y: row * ROW, animated });
  };

  const inRange = (row: number) => Math.max(0, Math.min(row, latest.current.options.length - 1));

  const turnTo = (row: number) => {
    scrollTo(row, true);
    latest.current.onTurn(row);
  };

  const step = (key: string): boolean => {
    const by = STEPS[key];
    if (by === undefined) return false;
    const row = inRange(at.current + by);
    if (row !== at.current) turnTo(row);
    return true;
  };

  const passed = (offset: number) => {
    const row = inRange(Math.round(offset / ROW));
    if (heading.current) {
      heading.current = row !== at.current;
    } else if (row !== at.current) {
      at.current = row;
      latest.current.onTurn(row);
    }
  };

  const follow = useEffectEvent((row: number) => {
    if (at.current !== row) scrollTo(row, false);
  });
  useLayoutEffect(() => follow(index), [index]);

  useLayoutEffect(() => {
    if (!onWeb) return;
    const node = scroller.current?.getScrollableNode() as HTMLElement;
    node.scrollTop = start.y;
    const take = () => {
      heading.current = false;
    };
    const hands = ['mousedown', 'touchstart', 'wheel'];
    for (const hand of hands) node.addEventListener(hand, take, { passive: true });
    // A notch of a mouse would pass several rows.
    const turnOne = (event: WheelEvent) => {
      if (Math.abs(event.deltaY) < ROW) return;
      event.preventDefault();
      node.scrollTop = (Math.round(node.scrollTop / ROW) + Math.sign(event.deltaY)) * ROW;
    };
    node.addEventListener('wheel', turnOne);
    const letGo = pullWithMouse(node, () => ROW);
    return () => {
      letGo();
      node.removeEventListener('wheel', turnOne);
      for (const hand of hands) node.removeEventListener(hand, take);
    };
  }, [start]);

  useEffect(() => {
    // The sheet is still below the screen. Focusing must not scroll it into view.
    if (onWeb && autoFocus) (box.current as unknown as HTMLElement).focus({ preventScroll: true });
  }, [autoFocus]);

  const shown = options[index]?.label ?? '';
  const access = (
    onWeb
      ? {
          role: 'listbox',
          tabIndex: 0,
          'aria-activedescendant': `${id}${index}`,
          onKeyDown: (event: KeyboardEvent) => {
            if (event.key === 'Enter') onEnter?.();
            else if (!step(event.key)) return;
            // Keeps Enter from pressing the next focused element.
            event.preventDefault();
          },
        }
      : {
          accessible: true,
          accessibilityRole: 'adjustable',
          accessibilityValue: { text: shown },
          accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
          onAccessibilityAction: (event: { nativeEvent: { actionName: string } }) => step(event.nativeEvent.actionName),
        }
  ) as ViewProps;

  return (
    <View ref={box} aria-label={name} style={styles.wheel} {...access}>
      <ScrollView
        ref={scroller}
        tabIndex={-1}
        style={styles.scroller}
        contentContainerStyle={styles.rows}
        contentOffset={start}
        snapToInterval={ROW}
        decelerationRate="fast"
        nestedScrollEnabled
        overScrollMode="never"
        scrollEventThrottle={1}
        scrollsToTop={false}
        showsVerticalScrollIndicator={false}
        onScrollBeginDrag={() => {
          heading.current = false;
        }}
        onScroll={({ nativeEvent }) => passed(nativeEvent.contentOffset.y)}
      >
        {options.map(({ label }, row) => (
          <Row key={row} id={`${id}${row}`} label={label} row={row} chosen={row === index} onPress={turnTo} />
        ))}
      </ScrollView>
    </View>
  );
}

interface RowProps {
  id: string;
  label: string;
  row: number;
  chosen: boolean;
  onPress: (row: number) => void;
}

/** A row. It is memoised because five wheels have about 230 rows, of which a movement changes two. */
const Row = memo(function Row({ id, label, row, chosen, onPress }: RowProps) {
  return (
    <Text
      id={id}
      role="option"
      aria-selected={chosen}
      size="h1"
      color="dark"
      numberOfLines={1}
      style={styles.row}
      onPress={() => onPress(row)}
    >
      {label}
    </Text>
  );
});

const styles = StyleSheet.create({
  wheel: { flex: 1, height: ROW * ROWS },
  scroller: { flex: 1, ...(onWeb && ({ scrollSnapType: 'y mandatory', overscrollBehavior: 'contain' } as ViewStyle)) },
  rows: { paddingVertical: (ROW * (ROWS - 1)) / 2 },
  row: {
    height: ROW,
    lineHeight: drawnWith(ROW),
    paddingHorizontal: 2,
    textAlign: 'center',
    userSelect: 'none',
    ...(onWeb && ({ scrollSnapAlign: 'center' } as object)),
  },
});
