import { useEffect, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { Text } from '#/components/text/Text';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { ScaleReader } from '#/devices/scale/ScaleReader';
import { isKilogram } from '#/services/goods/units';
import { difference } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** The tare entered last, for the next line. A restart forgets it. */
let lastTare = 0;

interface Props {
  /** What the line is counted in. Only kilograms are weighed: a weight is no number of boxes. */
  unit: string;
  /** How often a quantity was entered by hand. What was entered stands until the scale is emptied and loaded again. */
  entries?: number;
  /** Gets a new net quantity. */
  onChange: (quantity: number) => void;
  style?: StyleProp<ViewStyle>;
}

/** Weighs a line: what lies on the scale, less the tare, is proposed as its quantity. */
function ScaleRow({ unit, entries = 0, onChange, style }: Props) {
  const isEmpty = useRef(false);
  /** The entries that had been made when the scale was loaded last. An empty one reports only once that it is. */
  const loadedAfter = useRef(0);
  /** What was weighed last, with its tare, and the entries by then: whatever is entered takes its place. */
  const load = useRef<{ gross: number; entries: number }>(undefined);
  const [tare, setTare] = useState(lastTare);
  const latest = useRef(tare);
  useEffect(
    () => () => {
      lastTare = latest.current;
    },
    [],
  );

  const net = (gross: number, less: number): number => Math.max(difference(gross, less), 0);

  /** A tare is that of what was weighed last. A quantity that was typed has none. */
  const changeTare = (next: number) => {
    latest.current = next;
    setTare(next);
    if (load.current?.entries === entries) onChange(net(load.current.gross, next));
  };
  /** Goods that are lifted off the scale leave their weight in the line. */
  const weigh = (weight: number) => {
    if (!Number.isFinite(weight)) return;
    if (isEmpty.current) loadedAfter.current = entries;
    isEmpty.current = weight <= tare;
    if (!isEmpty.current && loadedAfter.current === entries && isKilogram(unit)) {
      load.current = { gross: weight, entries };
      onChange(net(weight, tare));
    }
  };
  return (
    <List style={style}>
      <ScaleReader onData={weigh} />
      <NumberInputItem
        title={$t({ defaultMessage: '自定义皮重' })}
        selectTextOnFocus
        value={tare}
        onChangeText={changeTare}
      />
    </List>
  );
}

/** Adds the weighed quantity to a running total. */
const AddUp = ({ onPress }: { onPress: () => void }) => (
  <Text size="h3" color="primary" onPress={onPress} style={{ paddingHorizontal: whitespace_lg }}>
    {$t({ defaultMessage: '累加' })}
  </Text>
);

export const Balance = Object.assign(ScaleRow, { AddUp });
