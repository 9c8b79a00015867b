import { StyleSheet, View } from 'react-native';
import { Money } from '#/components/money/Money';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { quantityIn } from '#/services/documents/quantityText';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import type { AuthoritySpec } from '#/services/rights/authority';

/** A figure of a whole query: money, unless it has a `unit`. */
export interface Total<Answer> {
  title: string;
  of: (answer: Answer) => number | undefined;
  /** Follows a count or a quantity, such as "单". */
  unit?: string;
  /** The number of decimals of a quantity, zeros included. Unless given, they are left out. */
  precision?: number;
  /** The right to see the money. */
  authority?: AuthoritySpec;
  /** Hides a figure of 0. */
  hidesZero?: boolean;
}

interface Props<Answer> {
  totals: readonly Total<Answer>[];
  /** Absent until it has loaded, and after a failure. */
  answer: Answer | undefined;
}

export const DocumentTotals = <Answer,>({ totals, answer }: Props<Answer>) => (
  <View style={styles.bar}>
    {totals.map(({ title, of, unit, precision, authority, hidesZero }) => {
      const figure = answer === undefined ? undefined : (of(answer) ?? 0);
      if (hidesZero && !figure) return null;
      return (
        <View key={title} style={styles.total}>
          <Text size="h3" color="dark">
            {title.trimEnd()}
          </Text>
          {figure === undefined ? (
            <Text size="h3" color="grey">
              --
            </Text>
          ) : unit === undefined ? (
            <Money size="sm" price={figure} authority={authority} />
          ) : (
            <Text size="h3" color="dark">
              {figure && precision ? `${formatNumberWithCommas(figure, precision)}${unit}` : quantityIn(figure, unit)}
            </Text>
          )}
        </View>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: whitespace_lg,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
    backgroundColor: '#fff',
  },
  total: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
});
