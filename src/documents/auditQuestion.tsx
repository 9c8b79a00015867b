import { ScrollView, StyleSheet } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { countedLines, orderStatistic, type StatisticFields } from '#/services/documents/statistics';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';

/** What is to be known before something can't be taken back. */
export interface Consequences {
  facts?: readonly (Fact | string | false | undefined)[];
  /** What is unusual about it. */
  warnings?: readonly (string | false | undefined)[];
}

/** What a document comes to when it is booked. */
export interface Booked<Line extends object = object> {
  lines: readonly Line[];
  /** How many there are for the user, where the screen shows several lines as one. */
  count?: number;
  /** Which fields of a line are added up, where they haven't the usual names. */
  fields?: StatisticFields;
  /** Absent for kinds without money. False for users who may not see it. */
  seesMoney?: boolean;
  warnings?: Consequences['warnings'];
}

/** Asks a question, with what follows from a yes below it. The warnings come first: nobody scrolls to read one. */
export const confirmKnowing = (
  question: string,
  { facts = [], warnings = [] }: Consequences,
  manner?: Parameters<typeof confirm>[1],
): Promise<boolean> =>
  confirm(
    <>
      <Text size="h3" color="dark" style={styles.question}>
        {question}
      </Text>
      <ScrollView style={styles.consequences}>
        {warnings.map(
          (warning) =>
            warning && (
              <Text key={warning} size="h4" color="error" style={styles.line}>
                {warning}
              </Text>
            ),
        )}
        {facts.map(
          (fact) =>
            fact && (
              <Text key={typeof fact === 'string' ? fact : fact[0]} size="h4" color="grey" style={styles.line}>
                {fact}
              </Text>
            ),
        )}
      </ScrollView>
    </>,
    manner,
  );

const FREE: StatisticFields = { quantity: 'itemPresentUseQty', unit: 'itemPresentUnit' };

/** Lines, quantity and money of what is about to be booked, and what is unusual about it. The money has a line of its own. */
export function consequencesOf({ lines, count, fields, seesMoney, warnings }: Booked): Consequences {
  const { count: counted, quantity: amount, money } = orderStatistic(countedLines(lines, fields), fields);
  const { amount: free, quantity: presents } = orderStatistic(lines, FREE);
  return {
    facts: [
      $t({ defaultMessage: '品项：{count}，数量：{amount}' }, { count: count ?? counted, amount }),
      free !== 0 && $t({ defaultMessage: '赠品：{presents}' }, { presents }),
      seesMoney !== undefined &&
        $t({ defaultMessage: '合计：¥{money}' }, { money: seesMoney ? moneyText(money) : '***' }),
    ],
    warnings,
  };
}

const styles = StyleSheet.create({
  question: { textAlign: 'center', marginBottom: whitespace },
  consequences: { maxHeight: scaleSize(360) },
  line: { marginTop: whitespace_xs },
});
