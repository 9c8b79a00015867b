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

/** The last entered tare, offered for the next line until the app restarts. */
let lastTare = 0;

interface Props {
  /** The unit of the line. Weights only become quantities of lines in kilograms. */
  unit: string;
  /**
   * How often a quantity was entered by hand. An entered quantity stays until the scale is emptied and loaded again.
   */
  entries?: number;
  /** Receives the new net quantity. */
  onChange: (quantity: number) => void;
  style?: StyleProp<ViewStyle>;
}

/** Sets the quantity of a line to the weight on the scale, less the tare. */
function ScaleRow({ unit, entries = 0, onChange, style }: Props) {
  const isEmpty = useRef(false);
  /** What lies on the scale, with the basket. */
  const onScale = useRef(Number.NaN);
  /** The value of `entries` when the scale was last loaded. Read then, as an empty scale reports that only once. */
  const loadedAfter = useRef(0);
  /** The last weight, with the value of `entries` at that time. A later entry replaces it. */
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

  /** An empty scale doesn't change the line, so the weight stays when the goods are lifted off. */
  const weigh = (weight: number, less: number) => {
    if (!Number.isFinite(weight)) return;
    if (isEmpty.current && weight !== onScale.current) loadedAfter.current = entries;
    onScale.current = weight;
    isEmpty.current = weight <= less;
    if (!isEmpty.current && loadedAfter.current === entries && isKilogram(unit)) {
      load.current = { gross: weight, entries };
      onChange(net(weight, less));
    }
  };
  /** A new tare changes the quantity that was weighed last, but not one that was typed. */
  const changeTare = (next: number) => {
    latest.current = next;
    setTare(next);
    if (load.current?.entries === entries) onChange(net(load.current.gross, next));
    // The tare of the last line may have outweighed these goods, and a scale reports a weight only once.
    else weigh(onScale.current, next);
  };
  return (
    <List style={style}>
      <ScaleReader onData={(weight) => weigh(weight, tare)} />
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
