import Big from 'big.js';
import { useEffect, useRef, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { Text } from '#/components/text/Text';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { ScaleReader } from '#/devices/scale/ScaleReader';
import { $t } from '#/services/text/intl';

/** The tare entered last, for the next line. A restart forgets it. */
let lastTare = 0;

interface Props {
  /** The line's quantity. */
  value?: number;
  /** Gets a new net quantity. A true answer to a weight asks the scale for it again. */
  onChange: (quantity: number) => unknown;
  style?: StyleProp<ViewStyle>;
}

/** Weighs a line: what lies on the scale, less the tare, becomes its quantity. */
function ScaleRow({ value, onChange, style }: Props) {
  const [tare, setTare] = useState(lastTare);
  const latest = useRef(tare);
  useEffect(
    () => () => {
      lastTare = latest.current;
    },
    [],
  );

  const changeTare = (next: number) => {
    latest.current = next;
    setTare(next);
    onChange(new Big(value || 0).plus(tare).minus(next).toNumber());
  };
  /** Goods that are lifted off the scale leave their weight in the line. */
  const weigh = (weight: number) => {
    const net = Number.isFinite(weight) ? new Big(weight).minus(tare).toNumber() : 0;
    return net > 0 && Boolean(onChange(net));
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
