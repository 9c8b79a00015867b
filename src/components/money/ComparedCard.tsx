import { StyleSheet, View } from 'react-native';
import { ChangeArrow } from '#/components/money/ChangeArrow';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { type ComparedFigure, compareFigure } from '#/services/numbers/change';
import { $t } from '#/services/text/intl';

/** A figure, with its change since the previous period. */
export function ComparedCard({ name, ...figure }: ComparedFigure) {
  const { value, difference, rate, direction } = compareFigure(figure);
  return (
    <View style={styles.card}>
      <Text size="normal" color="grey" numberOfLines={1}>
        {name}
      </Text>
      <FitText size="h1" color="dark" fontWeight="bold">
        {value}
      </FitText>
      <View style={styles.row}>
        <Text size="sm" color="grey">
          {$t({ defaultMessage: '环比' })}
        </Text>
        <View style={styles.rate}>
          <ChangeArrow direction={direction} />
          <Text size="sm" color="dark" numberOfLines={1}>
            {rate}
          </Text>
        </View>
      </View>
      <View style={styles.row}>
        <Text size="sm" color="grey">
          {$t({ defaultMessage: '环比额' })}
        </Text>
        <Text size="sm" color="dark" numberOfLines={1} style={styles.difference}>
          {difference}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: whitespace_xs },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace_xs },
  rate: { flexDirection: 'row', alignItems: 'center', gap: scaleSize(6), flexShrink: 1 },
  difference: { flexShrink: 1 },
});
