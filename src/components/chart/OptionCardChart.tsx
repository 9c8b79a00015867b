import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { ChartCard, type ChartCardProps } from '#/components/chart/ChartCard';
import { ChartView } from '#/components/chart/ChartView';
import { type ChartOption, chartFrame } from '#/components/chart/chartOption';

interface Props extends ChartCardProps {
  /** Each entry replaces the default one. Callers keep the same object between renders. */
  option: ChartOption;
}

/** A card for a chart whose options come from the report. */
export function OptionCardChart({ option, ...card }: Props) {
  const whole = useMemo(() => ({ ...chartFrame, ...option }), [option]);
  return (
    <ChartCard {...card}>
      <ChartView option={whole} style={styles.chart} />
    </ChartCard>
  );
}

const styles = StyleSheet.create({ chart: { flex: 1 } });
