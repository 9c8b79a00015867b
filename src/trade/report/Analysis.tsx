import { type ReactNode, useState } from 'react';
import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import { isYearOnYear } from '#/services/dates/periods';
import { permittedColumns } from '#/trade/report/columns';
import { type Figure, logView } from '#/trade/report/loadReport';
import { type AnalysisQuestion, loadAnalysis } from '#/trade/report/loadTable';
import { type ChartSlot, Overview } from '#/trade/report/Overview';
import { ReportQueryBar } from '#/trade/report/ReportQueryBar';
import type { ReportColumn } from '#/trade/report/report';
import {
  getDefaultReportParams,
  type ReportQuery,
  type ReportTable,
  type ReportValue,
} from '#/trade/report/reportService';
import { type TopListOption, TopLists } from '#/trade/report/TopLists';
import { useAnswer } from '#/trade/report/useAnswer';

interface Props extends Omit<AnalysisQuestion, 'query' | 'types'> {
  pageName?: string;
  /** What is asked at first. Default: today in all branches of the user. */
  query?: Partial<ReportQuery>;
  /** The figures, a card each. */
  types: readonly ReportColumn[];
  /** What a value of `along` is called; days are "MM-DD" unless given. */
  label?: (value: ReportValue) => string;
  /** Corrects the table before it is read. */
  afterRequest?: (table: ReportTable) => ReportTable;
  /** The lists under the chart, by the active card and the query. */
  topLists: (active: Pick<Figure, 'key' | 'name'>, query: ReportQuery) => TopListOption[];
  /** What the rows of the lists show. */
  topColumns: readonly ReportColumn[];
  renderChart?: (chart: ChartSlot & { figures: readonly Figure[] }) => ReactNode;
}

/** A report as cards, a chart and the best rows of other reports, for reports that come as raw tables. */
export function Analysis({
  pageName,
  query: start,
  types: declared,
  label,
  afterRequest,
  topLists,
  topColumns,
  renderChart,
  ...asked
}: Props) {
  const [query, setQuery] = useState<ReportQuery>(() => ({ ...getDefaultReportParams(), ...start }));
  const [chosen, setChosen] = useState<string>();
  const types = permittedColumns(declared);
  const from = useAnswer({ ...asked, types, query }, (question) => {
    logView(pageName, query);
    return loadAnalysis(question, { label, afterRequest });
  });
  // Cards that stand for the values of a filter come with the figures, and keep their places while others load.
  const [known, setKnown] = useState(from.data);
  if (from.data && from.data !== known) setKnown(from.data);
  const cards = from.data ?? known ?? types;
  const active = cards.find(({ key }) => key === chosen) ?? cards[0];
  const hasCards = !!known || !asked.dynamicFilter;
  return (
    <Page>
      <ReportQueryBar value={query} onChange={setQuery} />
      <ScrollView>
        <Overview
          type={query.type}
          from={from}
          cards={cards}
          active={active?.key}
          onActive={setChosen}
          isYoY={isYearOnYear(asked.comparison)}
          renderChart={renderChart && ((chart) => renderChart({ ...chart, figures: from.data ?? [] }))}
        />
        {active && hasCards && (
          <TopLists
            query={query}
            active={active.key}
            regionNums={asked.regionNums}
            comparison={asked.comparison}
            options={topLists(active, query)}
            columns={topColumns}
            figures={declared}
          />
        )}
      </ScrollView>
    </Page>
  );
}
