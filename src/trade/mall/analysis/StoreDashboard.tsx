import { type ReactNode, useState } from 'react';
import { storeChoice } from '#/trade/mall/analysis/MallAnalysisQueries';
import { MallDashboard } from '#/trade/mall/analysis/MallDashboard';
import { type MallAnalysisQuery, ownToday, rangeBefore } from '#/trade/mall/analysis/mallQuery';
import type { Figure, ReportColumn } from '#/trade/report/report';
import { useAnswer } from '#/trade/report/useAnswer';

/** Figures of a store, and the parts of each by its key. */
export interface DetailedFigures<Detail> {
  figures: Figure[];
  details: Readonly<Record<string, Detail>>;
}

interface Props<Detail> {
  columns: readonly ReportColumn[];
  load: (query: MallAnalysisQuery) => Promise<DetailedFigures<Detail>>;
  /** Further values that `load` depends on. */
  filter?: object;
  panel?: ReactNode;
  /** Draws the parts of the chosen figure; `detail` is undefined while it loads. */
  children: (detail: Detail | undefined) => ReactNode;
}

/** A dashboard about one store at a time. It begins with the user's. */
export function StoreDashboard<Detail>({ columns, load, filter, panel, children }: Props<Detail>) {
  const [query, setQuery] = useState(ownToday);
  const answer = useAnswer({ query, filter }, () => load(query));
  return (
    <MallDashboard
      query={query}
      onChange={setQuery}
      choice={storeChoice(false)}
      from={answer}
      cards={columns}
      compared={rangeBefore(query)}
      panel={panel}
    >
      {(active, found) => children(found?.details[columns[active]!.key])}
    </MallDashboard>
  );
}
