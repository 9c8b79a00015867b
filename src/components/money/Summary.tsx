import { StyleSheet, View } from 'react-native';
import { ChangeArrow } from '#/components/money/ChangeArrow';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { type ComparedFigure, compareFigure } from '#/services/numbers/change';
import { $t } from '#/services/text/intl';

/** A figure and its change stand in two columns. */
const COLUMN = scaleSize(220);
/** The least width of a figure with its change. */
export const SUMMARY_WIDTH = 2 * COLUMN + whitespace_lg;

export interface SummaryFigure extends ComparedFigure {
  /** Compared with the same period of the year before, and not with the previous period. */
  isYoY?: boolean;
  /** The days of that period, such as "11-01~11-30". */
  comparedDays?: string;
  /** False shows the figure alone. */
  compares?: boolean;
}

/** A figure and its change since the compared period. */
export function Summary({ name, isYoY = false, comparedDays = '', compares = true, ...figure }: SummaryFigure) {
  const { value, difference, rate, direction } = compareFigure(figure);
  const rateLabel = isYoY ? $t({ defaultMessage: '同比' }) : $t({ defaultMessage: '环比' });
  const differenceLabel = isYoY ? $t({ defaultMessage: '同比额' }) : $t({ defaultMessage: '环比额' });
  return (
    <View style={styles.row}>
      <View style={styles.figure}>
        <Text size="h2" color="grey" numberOfLines={1}>
          {name}
        </Text>
        <Text size={scaleFont(38)} color="dark" fontWeight="bold" numberOfLines={1}>
          {value}
        </Text>
      </View>
      {compares && (
        <View style={styles.comparison}>
          <View>
            <Text size="md" color="grey" numberOfLines={1}>
              {`${rateLabel} ${comparedDays}`.trim()}
            </Text>
            <View style={styles.rate}>
              <ChangeArrow direction={direction} />
              <Text size="h3" color="dark" numberOfLines={1}>
                {rate}
              </Text>
            </View>
          </View>
          <View>
            <Text size="md" color="grey">
              {differenceLabel}
            </Text>
            <Text size="h3" color="dark" numberOfLines={1}>
              {difference}
            </Text>
          </View>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', gap: whitespace_lg },
  figure: { minWidth: COLUMN, justifyContent: 'space-between' },
  comparison: { minWidth: COLUMN, justifyContent: 'space-between' },
  rate: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
});
