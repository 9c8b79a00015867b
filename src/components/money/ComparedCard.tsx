import Big from 'big.js';
import { Image, StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import down from '#assets/img/card-data-down.png';
import up from '#assets/img/card-data-up.png';

export interface ComparedFigure {
  name: string;
  /** The figure of the period. */
  value?: number;
  /** That of the period before. */
  prevValue?: number;
  /** Decimals of the figure and the difference. */
  precision?: number;
  unit?: string;
}

/** A figure, and how it has changed since the period before. */
export function ComparedCard({ name, value = 0, prevValue = 0, precision = 2, unit = '' }: ComparedFigure) {
  const difference = new Big(value).minus(prevValue);
  const rate = prevValue ? `${formatNumberWithCommas(difference.div(prevValue).times(100).toNumber())}%` : '--';
  return (
    <View style={styles.card}>
      <Text size="normal" color="grey" numberOfLines={1}>
        {name}
      </Text>
      <Text size="h1" color="dark" fontWeight="bold" numberOfLines={1} adjustsFontSizeToFit>
        {`${formatNumberWithCommas(value, precision)}${unit}`}
      </Text>
      <View style={styles.row}>
        <Text size="sm" color="grey">
          {$t({ defaultMessage: '环比' })}
        </Text>
        <View style={styles.rate}>
          <Image source={difference.gte(0) ? up : down} style={styles.picture} />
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
          {`${formatNumberWithCommas(difference.toNumber(), precision)}${unit}`}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: whitespace_xs },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace_xs },
  rate: { flexDirection: 'row', alignItems: 'center', gap: scaleSize(6), flexShrink: 1 },
  picture: { width: scaleSize(20), height: scaleSize(20) },
  difference: { flexShrink: 1 },
});
