import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChartView } from '#/components/chart/ChartView';
import { type ChartContents, chartOption } from '#/components/chart/chartOption';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

export interface ChartProps extends Omit<ChartContents, 'source'> {
  /** Another list draws the chart again. */
  source?: ChartContents['source'];
}

/** The chart of a comparison. It fills its parent. */
export function ChartWrapper({ type, source, showMarkPoint, multiYAxis, digits }: ChartProps) {
  const option = useMemo(
    () => source && chartOption({ type, source, showMarkPoint, multiYAxis, digits }),
    [type, source, showMarkPoint, multiYAxis, digits],
  );
  if (source && source.length <= (type === 'pie' ? 0 : 1))
    return (
      <View style={styles.empty}>
        <Text color="light">{$t({ defaultMessage: '暂无数据' })}</Text>
      </View>
    );
  return option && <ChartView option={option} style={styles.chart} />;
}

const styles = StyleSheet.create({
  chart: { flex: 1 },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
