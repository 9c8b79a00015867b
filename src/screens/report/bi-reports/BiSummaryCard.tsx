import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { CardView } from '#/components/page/CardView';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { bottom_border_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { CircularProgress } from '#/screens/report/bi-reports/CircularProgress';
import { $t } from '#/services/text/intl';
import { amountText, type NamedValue } from '#/trade/report/figureText';
import type { ReportValue } from '#/trade/report/reportService';

export interface BiSummary {
  /** The figure in large letters. */
  head: NamedValue;
  /** A percentage, shown as a ring in place of the first column. */
  rate?: NamedValue;
  figures: readonly NamedValue[];
}

interface Props {
  summary: BiSummary;
  /** Replaces figures that are missing. */
  missing?: ReportValue;
  /** Shown at the right end of the heading. */
  extra?: ReactNode;
}

/** Shows the totals of all chosen branches. */
export function BiSummaryCard({ summary, missing, extra }: Props) {
  const known = (figure: NamedValue): NamedValue => ({ ...figure, value: figure.value ?? missing });
  const { rate } = summary;
  const head = known(summary.head);
  const figures = summary.figures.map(known);
  const half = rate ? 0 : Math.floor(figures.length / 2);
  return (
    <CardView style={styles.card}>
      <View style={styles.line}>
        <Text role="heading" size="h1" color="dark" fontWeight="bold">
          {$t({ defaultMessage: '概况' })}
        </Text>
        {extra}
      </View>
      <View style={styles.figure}>
        <Text size="h3" color="grey">
          {head.name}
        </Text>
        <FitText size={scaleFont(48)} color="primary" fontWeight="bold">
          {$t({ defaultMessage: '{money}元' }, { money: amountText(head.value) })}
        </FitText>
      </View>
      <View style={styles.columns}>
        <View style={styles.column}>
          {rate ? <CircularProgress {...known(rate)} /> : <Figures of={figures.slice(0, half)} />}
        </View>
        <View style={styles.column}>
          <Figures of={figures.slice(half)} />
        </View>
      </View>
    </CardView>
  );
}

const Figures = ({ of }: { of: readonly NamedValue[] }) =>
  of.map(({ name, value, unit }) => (
    <View key={name} style={styles.figure}>
      <Text size="h4" color="grey">
        {name}
      </Text>
      <FitText size="h1" color="dark" fontWeight="bold">
        {amountText(value, unit)}
      </FitText>
    </View>
  ));

const styles = StyleSheet.create({
  card: { padding: whitespace_lg, gap: whitespace },
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    rowGap: whitespace_xs,
  },
  columns: {
    flexDirection: 'row',
    gap: whitespace_lg,
    paddingTop: whitespace_lg,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: bottom_border_color,
  },
  column: { flex: 1, gap: whitespace },
  figure: { gap: whitespace_xs / 2 },
});
