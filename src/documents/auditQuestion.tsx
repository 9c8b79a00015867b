import { ScrollView, StyleSheet } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { countedLines, orderStatistic, type StatisticFields, shownMoney } from '#/services/documents/statistics';
import { yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';

/** A warning that stands above the question: the same goods may be booked a second time. */
export interface Alarm {
  alarm: string;
}
const isAlarm = (warning: unknown): warning is Alarm => typeof warning === 'object';

/** The facts and warnings in the question before a booking, as a booking can't be taken back. */
export interface Booked<Line extends object = object> {
  /** The question names their number, quantity and money. */
  lines?: readonly Line[];
  /** The number of lines to name, where the screen shows several lines as one. */
  count?: number;
  /** The fields to add up, where they haven't the usual names. */
  fields?: StatisticFields;
  /** Absent for kinds without money. False for users who may not see it. */
  seesMoney?: boolean;
  /** The money to name, where it isn't the sum of the rounded lines. */
  money?: number;
  /** Further facts. */
  facts?: readonly (Fact | string | false | undefined)[];
  /** What is unusual about the document. */
  warnings?: readonly (string | Alarm | false | undefined)[];
}

const FREE: StatisticFields = { quantity: 'itemPresentUseQty', unit: 'itemPresentUnit' };

/** Lines, quantity and money of what is about to be booked. The money has a line of its own. */
export function totalsOf({ lines, count, fields, seesMoney, money }: Booked): NonNullable<Booked['facts']> {
  if (!lines) return [];
  const goods = countedLines(lines, fields);
  const { count: counted, quantity: amount } = orderStatistic(goods, fields);
  const { amount: free, quantity: presents } = orderStatistic(lines, FREE);
  const total = seesMoney && money !== undefined ? money : shownMoney(goods, !!seesMoney, fields);
  return [
    $t({ defaultMessage: '品项：{count}，数量：{amount}' }, { count: count ?? counted, amount }),
    free !== 0 && $t({ defaultMessage: '赠品：{presents}' }, { presents }),
    seesMoney !== undefined && $t({ defaultMessage: '合计：{amount}' }, { amount: yuanText(total) }),
  ];
}

/** The buttons of a question below an alarm: the one to go on looks risky. */
const cautiously = () => ({
  type: 'error' as const,
  cancel: $t({ defaultMessage: '返回核对' }),
  ok: $t({ defaultMessage: '不是重复，继续' }),
  isRisky: true,
});

/**
 * Asks a question, with the facts of `booked` below it. Warnings come first, so that nobody has to scroll to them. An
 * alarm stands above the question.
 */
export function confirmKnowing(
  question: string,
  booked: Booked = {},
  options?: Parameters<typeof confirm>[1],
): Promise<boolean> {
  const { warnings = [] } = booked;
  const alarm = warnings.find(isAlarm)?.alarm;
  return confirm(
    <>
      {alarm && (
        <Text size="h3" color="error" style={styles.question}>
          {alarm}
        </Text>
      )}
      <Text size="h3" color="dark" style={styles.question}>
        {question}
      </Text>
      <ScrollView style={styles.consequences}>
        {warnings.map(
          (warning) =>
            !!warning &&
            !isAlarm(warning) && (
              <Text key={warning} size="h4" color="error" style={styles.line}>
                {warning}
              </Text>
            ),
        )}
        {[...totalsOf(booked), ...(booked.facts ?? [])].map(
          (fact) =>
            fact && (
              <Text key={typeof fact === 'string' ? fact : fact[0]} size="h4" color="grey" style={styles.line}>
                {fact}
              </Text>
            ),
        )}
      </ScrollView>
    </>,
    alarm ? { ...options, ...cautiously() } : options,
  );
}

const styles = StyleSheet.create({
  question: { textAlign: 'center', marginBottom: whitespace },
  consequences: { maxHeight: scaleSize(360) },
  line: { marginTop: whitespace_xs },
});
