import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { ChartCard, type ChartCardProps } from '#/components/chart/ChartCard';
import { ChartView } from '#/components/chart/ChartView';
import { type ChartOption, chartFrame } from '#/components/chart/chartOption';

interface Props extends ChartCardProps {
  /** Each of its entries takes the place of the usual one. It has to stay the same object between renders. */
  option: ChartOption;
}

/** A card for a chart that the report puts together itself. */
export function OptionCardChart({ option, ...card }: Props) {
  const whole = useMemo(() => ({ ...chartFrame, ...option }), [option]);
  return (
    <ChartCard {...card}>
      <ChartView option={whole} style={styles.chart} />
    </ChartCard>
  );
}

const styles = StyleSheet.create({ chart: { flex: 1 } });
