import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { Load } from '#/components/hooks/useLoad';
import { Page } from '#/components/page/Page';
import { whitespace_lg } from '#/components/theme/themeTokens';
import type { DateRange } from '#/services/dates/periods';
import { MallAnalysisQueries, type QueryChoice } from '#/trade/mall/analysis/MallAnalysisQueries';
import type { MallAnalysisQuery } from '#/trade/mall/analysis/mallQuery';
import { Overview } from '#/trade/report/Overview';
import type { Figure, ReportColumn } from '#/trade/report/report';

interface Props<Query extends MallAnalysisQuery, Answer extends { figures: readonly Figure[] }> {
  query: Query;
  onChange: (query: Query) => void;
  choice: QueryChoice<Query>;
  from: Load<Answer>;
  cards: readonly ReportColumn[];
  /** The period to compare with, unless the mall chooses it. */
  compared?: DateRange;
  /** The filters of the title bar. */
  panel?: ReactNode;
  /** Drawn below the chart. `answer` is undefined while it loads. */
  children?: (active: number, answer: Answer | undefined) => ReactNode;
}

/** A dashboard of the mall: figures compared with the period before, the chart of one of them, and its parts. */
export function MallDashboard<Query extends MallAnalysisQuery, Answer extends { figures: readonly Figure[] }>({
  query,
  onChange,
  choice,
  from,
  cards,
  compared,
  panel,
  children,
}: Props<Query, Answer>) {
  const [place, setPlace] = useState(0);
  const active = place < cards.length ? place : 0;
  // Forgets the place of a hidden card, so that it doesn't take the chart when it comes back.
  if (place !== active) setPlace(active);
  const { data, isLoading } = from;
  return (
    <Page>
      <MallAnalysisQueries params={query} onChange={onChange} choice={choice} />
      <ScrollView>
        <Overview
          query={query}
          from={{ ...from, data: data?.figures }}
          cards={cards}
          active={cards[active]?.key}
          against={{ isYoY: false, days: compared && [compared.start, compared.end] }}
          onActive={(key) => setPlace(cards.findIndex((card) => card.key === key))}
        />
        {children && (data || isLoading) && <View style={styles.below}>{children(active, data)}</View>}
      </ScrollView>
      {panel}
    </Page>
  );
}

const styles = StyleSheet.create({ below: { padding: whitespace_lg } });
