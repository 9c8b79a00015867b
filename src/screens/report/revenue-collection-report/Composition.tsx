import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { chartOption } from '#/components/chart/chartOption';
import { MixCardChart } from '#/components/chart/MixCardChart';
import { OptionCardChart } from '#/components/chart/OptionCardChart';
import { CardView } from '#/components/page/CardView';
import { Carousel } from '#/components/page/Carousel';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import type { ChartSlot } from '#/trade/report/Overview';
import type { Figure } from '#/trade/report/report';

const COLORS = [
  ...['#ffbb96', '#ff9c6e', '#ff7a45'],
  ...['#bae7ff', '#69c0ff', '#096dd9'],
  ...['#ffc069', '#ffa940', '#fa8c16'],
];

interface Props extends ChartSlot {
  /** The figures of all ways to pay. */
  figures: readonly Figure[];
}

/** Shows two charts: one way to pay over time, and the shares of all. */
export function Composition({ figures, ...chart }: Props) {
  const option = useMemo(() => {
    const source = figures.map(({ name, current }) => [name, current]);
    return { ...chartOption({ type: 'pie', source }), color: COLORS };
  }, [figures]);
  return (
    <CardView>
      <Carousel style={styles.slides}>
        <MixCardChart {...chart} noShadow />
        <OptionCardChart title={$t({ defaultMessage: '收款构成' })} option={option} loading={chart.loading} noShadow />
      </Carousel>
    </CardView>
  );
}

const styles = StyleSheet.create({ slides: { paddingBottom: whitespace_lg } });
