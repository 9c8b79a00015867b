import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChartWrapper } from '#/components/chart/ChartWrapper';
import { Card } from '#/components/page/Card';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace } from '#/components/theme/themeTokens';
import { effectSource, type PromotionMetric } from '#/screens/report/promotion-report/effect';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import { Figures } from '#/trade/till/Figures';

interface Props {
  title: string;
  metric: PromotionMetric;
  precision?: number;
  hasChart?: boolean;
}

/** Shows a figure for all periods, with its days below. */
export function EffectCard({ title, metric, precision = 0, hasChart = true }: Props) {
  const text = (value: number) => String(formatNumberWithCommas(value, precision));
  return (
    <Card header={title} style={styles.card}>
      <Figures
        of={[
          [$t({ defaultMessage: '促销前' }), text(metric.prev)],
          [$t({ defaultMessage: '促销期' }), text(metric.curr)],
          metric.next !== undefined && [$t({ defaultMessage: '促销后' }), text(metric.next)],
        ]}
      />
      {hasChart && <PromotionChart metric={metric} />}
    </Card>
  );
}

function PromotionChart({ metric }: { metric: PromotionMetric }) {
  const source = useMemo(() => effectSource(metric), [metric]);
  return (
    <View style={styles.chart}>
      <ChartWrapper type="line" source={source} />
    </View>
  );
}

const styles = StyleSheet.create({ card: { marginBottom: whitespace }, chart: { height: scaleSize(480) } });
