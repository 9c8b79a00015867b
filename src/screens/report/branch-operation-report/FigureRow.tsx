import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { PairedFigure } from '#/screens/report/branch-operation-report/operationFigures';
import { $t } from '#/services/text/intl';
import { amountText, changeText } from '#/trade/report/figureText';

export interface FigureRowProps extends PairedFigure {
  onPress?: () => void;
}

/** Shows a figure, that of the compared period, and the change. */
export function FigureRow({ label, current, previous, unit, onPress }: FigureRowProps) {
  const { amount, rate, color } = changeText({ precision: 2, unit }, current, previous);
  return (
    <ListItem onPress={onPress} arrow={!!onPress}>
      <View style={styles.row}>
        <View style={styles.side}>
          <FitText size="h1" color="primary" fontWeight="bold">
            {amountText(current, unit)}
          </FitText>
          <Text size="h4" color="grey">
            {label}
          </Text>
        </View>
        <View style={[styles.side, styles.right]}>
          <Text size="h4" color="grey" style={styles.before}>
            {$t({ defaultMessage: '上期：' })}
            {amountText(previous, unit)}
          </Text>
          <Text size="h4" color={color}>
            {`${amount}(${rate})`}
          </Text>
        </View>
      </View>
    </ListItem>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: whitespace },
  side: { flex: 1, gap: whitespace_xs },
  right: { alignItems: 'flex-end', justifyContent: 'flex-end' },
  before: { textAlign: 'right' },
});
