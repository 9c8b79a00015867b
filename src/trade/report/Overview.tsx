import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ChartSource } from '#/components/chart/chartSource';
import { MixCardChart } from '#/components/chart/MixCardChart';
import type { Load } from '#/components/hooks/useLoad';
import { CardTabs } from '#/components/page/CardTabs';
import { CardView } from '#/components/page/CardView';
import { LoadFailure } from '#/components/page/LoadFailure';
import { whitespace_lg } from '#/components/theme/themeTokens';
import type { DateRange, PeriodType } from '#/services/dates/periods';
import { messageOf } from '#/services/http/reply';
import { type Against, comparedDays, periodNames } from '#/trade/report/chartLegend';
import { inUnit, unitSign } from '#/trade/report/figureText';
import type { Figure } from '#/trade/report/report';
import { openFromNow } from '#/trade/report/shaping';

export interface ChartSlot {
  title: string;
  /** Absent while the chart is loading. */
  source: ChartSource | undefined;
  loading: boolean;
}

interface Props {
  /** The period of the figures. */
  query: DateRange & { type: PeriodType };
  from: Load<readonly Figure[]>;
  /** The cards in their order, which are already known while the figures are loading. */
  cards: readonly Omit<Figure, 'prev' | 'current' | 'source'>[];
  /** The card whose chart is shown. */
  active: string | undefined;
  onActive?: (key: string) => void;
  /** The period that the figures are compared with. */
  against?: Against;
  /** Draws another chart than the comparison of both periods. */
  renderChart?: (chart: ChartSlot) => ReactNode;
}

/** The upper half of a report, with a card for each figure and the chart of the chosen one. */
export function Overview({ query, from, cards, active, onActive, against, renderChart }: Props) {
  const { data, error, isLoading, reload } = from;
  if (!data && !isLoading)
    return (
      <View style={[styles.block, styles.failure]}>
        <CardView>
          <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />
        </CardView>
      </View>
    );
  const figureOf = (key: string | undefined) => data?.find((figure) => figure.key === key);
  const shown = cards.find(({ key }) => key === active);
  const points = openFromNow((shown && figureOf(active)?.source) ?? [], query);
  const inPercent = (value: number) => (shown ? inUnit(shown, value) : value);
  const source = data && [
    ['', ...periodNames(query, against)],
    ...points.map(([label, previous, current]) => [label, inPercent(previous), inPercent(current)]),
  ];
  const chart = { title: shown?.name ?? '', source, loading: !data };
  return (
    <>
      <CardTabs.Summary
        data={cards.map((card) => {
          const { current = Number.NaN, prev = Number.NaN } = figureOf(card.key) ?? {};
          const { name, precision, compares } = card;
          const [value, prevValue] = [inUnit(card, current), inUnit(card, prev)];
          return { name, precision, compares, value, prevValue, unit: unitSign(card) };
        })}
        loading={!data}
        active={cards.findIndex(({ key }) => key === active)}
        onPress={({ index }) => onActive?.(cards[index]!.key)}
        isYoY={against?.isYoY}
        comparedDays={comparedDays(query, against)}
      />
      <View style={styles.block}>
        {renderChart ? (
          renderChart(chart)
        ) : (
          <MixCardChart {...chart} runningSums={shown?.unit ? false : undefined} parts={figureOf(active)?.parts} />
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  block: { marginHorizontal: whitespace_lg },
  failure: { marginTop: whitespace_lg },
});
