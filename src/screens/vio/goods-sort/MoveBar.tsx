import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Text } from '#/components/text/Text';
import { background_color, whitespace_sm } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  index: number;
  /** The index of the last row. */
  last: number;
  onMove: (to: number) => void;
}

/** Moves the selected row. Buttons without effect are disabled. */
export function MoveBar({ index, last, onMove }: Props) {
  const moves: [label: string, to: number][] = [
    [$t({ defaultMessage: '置顶' }), 0],
    [$t({ defaultMessage: '上移' }), Math.max(0, index - 1)],
    [$t({ defaultMessage: '下移' }), Math.min(last, index + 1)],
    [$t({ defaultMessage: '置底' }), last],
  ];
  return (
    <View style={styles.bar}>
      {moves.map(([label, to]) => (
        <PressArea key={label} onPress={to === index ? undefined : () => onMove(to)} style={styles.move}>
          <Text size="h3" color={to === index ? 'light' : 'primary'}>
            {label}
          </Text>
        </PressArea>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', backgroundColor: background_color },
  move: { flex: 1, alignItems: 'center', paddingVertical: whitespace_sm },
});
