import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { background_color, whitespace } from '#/components/theme/themeTokens';
import { ROW, ROWS, Wheel } from '#/components/wheel/Wheel';
import { chosenOptions, settleWheels, type WheelSet } from '#/components/wheel/wheelSet';
import { $t } from '#/services/text/intl';

interface Props<T> {
  set: WheelSet<T>;
  value: readonly T[];
  onChange: (value: T[]) => void;
  /** The name for screen readers of wheels without names. */
  title?: string;
  autoFocus?: boolean;
  onEnter?: () => void;
}

const isSame = (one: readonly unknown[], other: readonly unknown[]) =>
  one.length === other.length && one.every((value, place) => value === other[place]);

/** A row of wheels: for a date, a time, one list, several lists or a cascade. */
export function Wheels<T>({
  set,
  value,
  onChange,
  title = $t({ defaultMessage: '请选择' }),
  autoFocus,
  onEnter,
}: Props<T>) {
  // Remembers the value chosen on each wheel, so that the 31st is restored after passing February.
  const [wanted, setWanted] = useState(value);
  const held = settleWheels(set, value);
  const remembered = settleWheels(set, wanted);
  const keeps = isSame(chosenOptions(held), chosenOptions(remembered));
  if (!keeps) setWanted(value);
  const columns = keeps ? remembered : held;

  const turn = (column: number, row: number) => {
    const next = chosenOptions(columns).map((shown, place) => (keeps ? (wanted[place] ?? shown) : shown));
    next[column] = columns[column]!.options[row]!.value;
    setWanted(next);
    onChange(chosenOptions(settleWheels(set, next)));
  };

  if (!columns.length) {
    return (
      <View style={[styles.wheels, styles.empty]}>
        <Text size="h3" color="light">
          {$t({ defaultMessage: '暂无数据' })}
        </Text>
      </View>
    );
  }
  return (
    <View style={styles.wheels}>
      <View style={styles.band} />
      {Array.from({ length: set.count }, (_, place) => {
        const column = columns[place];
        const name = set.names?.[place] ?? (set.count > 1 ? `${title} ${place + 1}` : title);
        return column ? (
          <Wheel
            key={place}
            name={name}
            options={column.options}
            index={column.index}
            autoFocus={autoFocus && place === 0}
            onTurn={(row) => turn(place, row)}
            onEnter={onEnter}
          />
        ) : (
          <View key={place} style={styles.gap} />
        );
      })}
      {SHADES.map((shade, place) => (
        <View key={place} style={[styles.shade, shade]} />
      ))}
    </View>
  );
}

/** Rows fade with their distance from the middle. */
const SHADES = Array.from({ length: ROWS }, (_, row) => Math.abs(row - (ROWS - 1) / 2))
  .map((distance, row) => ({ top: row * ROW, backgroundColor: `rgba(255, 255, 255, ${distance * 0.36})`, distance }))
  .filter(({ distance }) => distance > 0)
  .map(({ distance, ...shade }) => shade);

const styles = StyleSheet.create({
  wheels: { flexDirection: 'row', height: ROW * ROWS, paddingHorizontal: whitespace, backgroundColor: '#fff' },
  empty: { alignItems: 'center', justifyContent: 'center' },
  band: {
    position: 'absolute',
    top: (ROW * (ROWS - 1)) / 2,
    left: whitespace,
    right: whitespace,
    height: ROW,
    borderRadius: scaleSize(12),
    backgroundColor: background_color,
  },
  gap: { flex: 1 },
  shade: { position: 'absolute', left: 0, right: 0, height: ROW, pointerEvents: 'none' },
});
