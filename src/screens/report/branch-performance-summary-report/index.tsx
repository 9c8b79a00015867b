import { useCallback, useState } from 'react';
import { checkDate } from '#/components/filter/checkDate';
import { Queries } from '#/components/filter/Queries';
import { Page } from '#/components/page/Page';
import { Spin } from '#/components/page/Spin';
import {
  getBranchPerformance,
  performanceColumns,
} from '#/screens/report/branch-performance-summary-report/branchPerformance';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { hasCard, keptFlags, permittedColumns, tickedColumns } from '#/trade/report/columns';
import type { TableQuestion } from '#/trade/report/DataTable';
import { branchLabel } from '#/trade/report/groups';
import { ListOrTable } from '#/trade/report/ListOrTable';
import type { ColumnFlags, ReportColumn } from '#/trade/report/report';
import { getDefaultReportParams, type ReportQuery, type ReportRecord } from '#/trade/report/reportService';
import { keptQuery, storedQuery } from '#/trade/report/storedQuery';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { keepView, useStoredView } from '#/trade/report/useStoredView';
import { ValueCards } from '#/trade/report/ValueCards';

const VIEW = 'report/branch-performance-summary-report/index';
const TICKS = `${VIEW}FilterValue`;

interface View {
  query: ReportQuery;
  isTable: boolean;
}

/** Returns the view that the device has stored. */
const storedView = ({ branch: branches, date, displayMode }: Record<string, unknown>): View => ({
  query: storedQuery({ ...(date as object), branches }, getDefaultReportParams({ multiBranch: false })),
  isTable: displayMode === 1,
});

/** Returns the record of the view for the device. */
function viewRecord({ query, isTable }: View) {
  const { branches: branch, ...date } = keptQuery(query);
  return { branch, date, displayMode: isTable ? 1 : 0 };
}

/** Shows the results of branches and their targets. */
function BranchPerformance(props: ScreenProps) {
  const columns = permittedColumns(performanceColumns());
  const opened = useStoredView(VIEW, storedView);
  const ticks = useStoredView(TICKS, ({ fields }) => keptFlags(columns, fields));
  return opened && ticks ? <Contents {...props} columns={columns} opened={opened} ticks={ticks} /> : <Spin />;
}

interface Opened extends ScreenProps {
  columns: readonly ReportColumn[];
  opened: View;
  ticks: ColumnFlags;
}

function Contents({ navigation, columns, opened, ticks }: Opened) {
  const [view, setView] = useState(opened);
  const { query, isTable } = view;
  const { flags, panel } = useReportFilter({
    navigation,
    columns,
    flags: ticks,
    usualFlags: ticks,
    mayShow: (ticked) => ticked.some(hasCard),
    onChange: (chosen) => keepView(TICKS, chosen),
  });
  const shown = tickedColumns(columns, flags);
  /** The totals of all branches, from a row of the latest request. Late answers to earlier ones are ignored. */
  const [totals, setTotals] = useState<ReportRecord>();
  const readTotals = useCallback(([first]: readonly ReportRecord[]) => first && setTotals(first), []);

  const load = async (question: TableQuestion) => {
    if (!query.branches.length || !checkDate(query, query.branches)) return [];
    keepView(VIEW, viewRecord(view));
    return getBranchPerformance(query, question, isTable);
  };
  return (
    <Page>
      <Queries.Branch
        value={query}
        onChange={(next) => {
          setTotals(undefined);
          setView({ ...view, query: next });
        }}
        selectYear
      />
      <ValueCards
        cards={shown.filter(hasCard).map(({ key, name, unit }) => ({ key, name, unit, value: totals?.[`${key}Sum`] }))}
      />
      <ListOrTable
        title={$t({ defaultMessage: '门店业绩' })}
        rowName={{
          key: 'branchName',
          name: $t({ defaultMessage: '门店名称' }),
          text: (row) => branchLabel(row.branchName, row),
        }}
        columns={shown}
        isTable={isTable}
        onTable={(next) => setView({ ...view, isTable: next })}
        question={{ query }}
        load={load}
        limit={2}
        sortsList={false}
        onRecords={readTotals}
      />
      {panel}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'report/branch-performance-summary-report/index',
  component: BranchPerformance,
  options: { title: $t({ defaultMessage: '门店业绩汇总' }) },
});
