import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { BarSkeleton } from '#/components/chart/BarSkeleton';
import { ChartView } from '#/components/chart/ChartView';
import { type ChartKind, chartOption } from '#/components/chart/chartOption';
import type { ChartSource } from '#/components/chart/chartSource';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

export interface ChartProps {
  type: ChartKind;
  /** Another list draws the chart again. */
  source?: ChartSource;
  /** Marks the highest and the lowest value. */
  showMarkPoint?: boolean;
  /** Gives every line a value axis of its own. */
  multiYAxis?: boolean;
  /** The decimals that are kept; 2 unless given. */
  digits?: number;
  /** Covers the chart until new figures are there. */
  loading?: boolean;
}

/** The chart of a comparison. It fills its parent. */
export function ChartWrapper({ type, source, showMarkPoint, multiYAxis, digits, loading }: ChartProps) {
  const option = useMemo(
    () => source && chartOption({ type, source, showMarkPoint, multiYAxis, digits }),
    [type, source, showMarkPoint, multiYAxis, digits],
  );
  const isEmpty = source && source.length <= (type === 'pie' ? 0 : 1);
  return (
    <View style={styles.place}>
      {option && !isEmpty && <ChartView option={option} style={styles.place} />}
      {isEmpty && !loading && (
        <View style={styles.empty}>
          <Text color="light">{$t({ defaultMessage: '暂无数据' })}</Text>
        </View>
      )}
      {loading && (
        <View style={styles.cover}>
          <BarSkeleton heights={['100%', '80%', '80%', '100%', '100%', '80%']} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1 },
  empty: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  cover: { ...StyleSheet.absoluteFill, backgroundColor: '#fff' },
});
