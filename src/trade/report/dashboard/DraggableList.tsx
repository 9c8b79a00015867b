import { type ReactNode, useRef, useState } from 'react';
import { Animated, LayoutAnimation, Pressable, StyleSheet, View } from 'react-native';
import { RemoveArea } from '#/components/button/PressArea';
import { useDrag } from '#/components/hooks/useDrag';
import { useLatest } from '#/components/hooks/useLatest';
import { Icon } from '#/components/text/Icon';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { error_color, whitespace, whitespace_sm } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { type CardShape, type Cell, dropped, layOut, normalised } from '#/trade/report/dashboard/grid';

interface Props<Card> {
  data: Card[][];
  columns: number;
  keyExtractor: (card: Card) => string;
  /** The height of a row, in points. */
  heightOf: (shape: CardShape) => number;
  renderItem: (card: Card, shape: CardShape) => ReactNode;
  /** Whether cards can be removed, and dragged after a long press. */
  editable?: boolean;
  onChange?: (rows: Card[][]) => void;
  onDragStart?: () => void;
  onDragEnd?: () => void;
}

const moves = () => LayoutAnimation.configureNext(LayoutAnimation.create(200, 'linear', 'scaleXY'));

/** Cards in rows, which can be moved by dragging. */
export function DraggableList<Card>(props: Props<Card>) {
  const { data, columns, keyExtractor, heightOf, renderItem, editable = false } = props;
  const grid = useRef<View>(null);
  const [lifted, setLifted] = useState<string>();
  const [shift] = useState(() => new Animated.ValueXY());
  const rows = normalised(data, columns);
  // Horizontal sizes are in percent, so that the cards can be drawn before the grid is measured.
  const layout = layOut(rows, { width: 100, columns, heightOf });
  const latest = useLatest({ ...props, rows, layout });

  /** The cell under the finger, and the position of the grid on the screen while a card is dragged. */
  const [hand] = useState(() => ({ cell: undefined as Cell<Card> | undefined, x: 0, y: 0, width: 0 }));

  const change = (changed: readonly (readonly Card[])[]) => {
    moves();
    latest.current.onChange?.(normalised(changed, latest.current.columns));
  };
  const { panHandlers, hold, letGo } = useDrag({
    isEnabled: editable,
    move: ({ dx, dy }) => shift.setValue({ x: dx, y: dy }),
    drop(place) {
      const { cell, x, y, width } = hand;
      setLifted(undefined);
      latest.current.onDragEnd?.();
      if (!cell || !place) return;
      const point = { x: ((place.moveX - x) / width) * 100, y: place.moveY - y };
      change(dropped(latest.current.rows, latest.current.layout, cell.card, point, whitespace));
    },
  });
  const lift = (cell: Cell<Card>) => {
    hold();
    hand.cell = cell;
    grid.current?.measureInWindow((x, y, width) => Object.assign(hand, { x, y, width }));
    shift.setValue({ x: 0, y: 0 });
    setLifted(keyExtractor(cell.card));
    latest.current.onDragStart?.();
  };

  return (
    <View {...(editable ? panHandlers : {})} ref={grid} style={[styles.grid, { height: layout.height }]}>
      {layout.cells.map((cell) => {
        const { card, shape, left, top, width: across, height } = cell;
        const key = keyExtractor(card);
        const isLifted = key === lifted;
        const content = renderItem(card, shape);
        return (
          <Animated.View
            key={key}
            style={[
              styles.cell,
              { left: `${left}%`, top, width: `${across}%`, height },
              isLifted && styles.lifted,
              isLifted && { transform: [...shift.getTranslateTransform(), { scale: 0.9 }] },
            ]}
          >
            {editable ? (
              <Pressable
                delayLongPress={300}
                onLongPress={() => lift(cell)}
                onPressOut={letGo}
                style={({ pressed }) => [styles.card, pressed && styles.pressed]}
              >
                {/* The card ignores touches, so that the cell around it receives them. */}
                <View style={[styles.card, styles.deaf]}>{content}</View>
              </Pressable>
            ) : (
              content
            )}
            {editable && (
              <RemoveArea
                aria-label={$t({ defaultMessage: '移除' })}
                onPress={() => change(rows.map((row) => row.filter((each) => each !== card)))}
                style={styles.remove}
              >
                <Icon name="close" size={scaleFont(30)} color="#fff" />
              </RemoveArea>
            )}
          </Animated.View>
        );
      })}
    </View>
  );
}

const INSET = whitespace / 2;

const styles = StyleSheet.create({
  grid: { marginHorizontal: -INSET, marginTop: -INSET },
  cell: { position: 'absolute', padding: INSET },
  lifted: { zIndex: 2, elevation: 4 },
  card: { flex: 1 },
  deaf: { pointerEvents: 'none' },
  pressed: { opacity: 0.6 },
  remove: {
    position: 'absolute',
    top: INSET + whitespace_sm,
    right: INSET + whitespace_sm,
    width: scaleSize(44),
    height: scaleSize(44),
    borderRadius: scaleSize(22),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: error_color,
  },
});
