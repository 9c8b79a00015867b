import { type ReactNode, useEffect, useRef, useState } from 'react';
import {
  Animated,
  type FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  StyleSheet,
  View,
} from 'react-native';
import { useDrag } from '#/components/hooks/useDrag';
import { useLatest } from '#/components/hooks/useLatest';
import { moveItem } from '#/components/list/moveItem';
import { VirtualList, type VirtualListProps } from '#/components/list/VirtualList';

interface Props<Item> extends Pick<VirtualListProps<Item>, 'ListEmptyComponent'> {
  data: readonly Item[];
  keyExtractor: (item: Item) => string;
  /** All rows are equally high. */
  rowHeight: number;
  renderItem: (item: Item, index: number) => ReactNode;
  /** Drawn below a row, except while one is dragged. */
  renderBelow?: (item: Item, index: number) => ReactNode;
  onPress: (item: Item) => void;
  /** Receives the new order when a row was dropped elsewhere. */
  onMove: (items: Item[]) => void;
}

interface Drag {
  from: number;
  to: number;
}

/** Dragging a row closer than this to an end scrolls the list. */
const EDGE = 60;
const SCROLL_STEP = 8;

/** A list whose rows are dragged to another place after a long press. */
export function DragList<Item>({
  data,
  keyExtractor,
  rowHeight,
  renderItem,
  renderBelow,
  onPress,
  onMove,
  ListEmptyComponent,
}: Props<Item>) {
  const [drag, setDrag] = useState<Drag>();
  const list = useRef<FlatList<Item>>(null);
  const view = useRef<View>(null);
  const [lift] = useState(() => new Animated.Value(0));
  /** The state of the gesture, which changes without a render. */
  const hand = useRef({ dy: 0, y: 0, scrolled: 0, start: 0, top: 0, height: 0 });
  const latest = useLatest({ data, drag, onMove });

  const follow = () => {
    const { dy, scrolled, start } = hand.current;
    const distance = dy + scrolled - start;
    lift.setValue(distance);
    setDrag((current) => {
      if (!current) return current;
      const last = latest.current.data.length - 1;
      const to = Math.max(0, Math.min(last, current.from + Math.round(distance / rowHeight)));
      return to === current.to ? current : { ...current, to };
    });
  };
  const { panHandlers, hold, letGo, gesture } = useDrag({
    move({ dy, moveY }) {
      Object.assign(hand.current, { dy, y: moveY });
      follow();
    },
    drop() {
      const { drag: done, data: items, onMove: report } = latest.current;
      setDrag(undefined);
      if (done && done.from !== done.to) report(moveItem(items, done.from, done.to));
    },
  });
  const lifted = (index: number) => {
    hold();
    Object.assign(hand.current, { dy: 0, start: hand.current.scrolled });
    view.current?.measureInWindow((_x, top, _width, height) => Object.assign(hand.current, { top, height }));
    lift.setValue(0);
    setDrag({ from: index, to: index });
  };

  const isDragging = !!drag;
  useEffect(() => {
    if (!isDragging) return;
    const timer = setInterval(() => {
      const { y, top, height, scrolled } = hand.current;
      if (!gesture.isMoving) return;
      const step = y < top + EDGE ? -SCROLL_STEP : y > top + height - EDGE ? SCROLL_STEP : 0;
      if (step) list.current?.scrollToOffset({ offset: Math.max(0, scrolled + step), animated: false });
    }, 16);
    return () => clearInterval(timer);
  }, [isDragging, gesture]);

  /** Moves the rows between the old and the new place by one row. */
  const shiftOf = (index: number): number => {
    if (!drag || index === drag.from) return 0;
    if (index > drag.from && index <= drag.to) return -rowHeight;
    return index < drag.from && index >= drag.to ? rowHeight : 0;
  };
  const scroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    hand.current.scrolled = nativeEvent.contentOffset.y;
    if (gesture.isMoving) follow();
  };

  return (
    <View ref={view} style={styles.list} {...panHandlers}>
      <VirtualList<Item>
        ref={list}
        data={data}
        extraData={[drag, renderItem, renderBelow]}
        keyExtractor={keyExtractor}
        raisedRow={drag?.from}
        scrollEnabled={!drag}
        onScroll={scroll}
        scrollEventThrottle={16}
        removeClippedSubviews={false}
        ListEmptyComponent={ListEmptyComponent}
        renderItem={({ item, index }) => {
          const isLifted = drag?.from === index;
          return (
            <Animated.View
              style={[{ transform: [{ translateY: isLifted ? lift : shiftOf(index) }] }, isLifted && styles.lifted]}
            >
              <Pressable
                role="button"
                onPress={() => onPress(item)}
                onLongPress={() => lifted(index)}
                onPressOut={letGo}
                style={{ height: rowHeight }}
              >
                {renderItem(item, index)}
              </Pressable>
              {!drag && renderBelow?.(item, index)}
            </Animated.View>
          );
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  lifted: { elevation: 4, opacity: 0.9, boxShadow: '0 2px 8px rgba(0,0,0,0.2)' },
});
