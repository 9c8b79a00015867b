import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { pressedBySpace } from '#/components/button/spaceKey';
import { Check } from '#/components/input/Check';
import { type SwipeAction, SwipeRow } from '#/components/list/SwipeRow';
import { whitespace_lg } from '#/components/theme/themeTokens';
import type { Tick } from '#/documents/list/batch';

interface Props {
  /** Found under the row when it is pulled to the left. */
  actions?: SwipeAction[];
  /** The box of the row. A press anywhere on the row ticks it, unless the tick `isApart`. */
  tick?: Tick;
  children: ReactNode;
}

export function ListRow({ actions = [], tick, children }: Props) {
  if (!tick) return <SwipeRow actions={actions}>{children}</SwipeRow>;
  if (tick.isClosed)
    return (
      <View style={[styles.row, styles.closed]}>
        <View aria-hidden style={styles.noBox}>
          <Check checked={false} />
        </View>
        <View style={tick.opens ? styles.apart : styles.content}>{children}</View>
      </View>
    );
  if (tick.isApart)
    return (
      <View style={styles.row}>
        <Check checked={tick.checked} onChange={tick.onPress} />
        <View style={styles.apart}>{children}</View>
      </View>
    );
  return (
    <Pressable
      role="checkbox"
      aria-checked={tick.checked}
      {...pressedBySpace(tick.onPress)}
      onPress={tick.onPress}
      style={styles.row}
    >
      <Check checked={tick.checked} />
      <View style={styles.content}>{children}</View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingLeft: whitespace_lg, backgroundColor: '#fff' },
  // Keeps the width of the boxes in the other rows.
  noBox: { opacity: 0 },
  closed: { opacity: 0.5 },
  content: { flex: 1, pointerEvents: 'none' },
  apart: { flex: 1 },
});
