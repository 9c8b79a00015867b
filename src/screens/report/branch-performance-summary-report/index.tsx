import { useState } from 'react';
import { checkDate } from '#/components/filter/checkDate';
import { Page } from '#/components/page/Page';
import { Spin } from '#/components/page/Spin';
import {
  getBranchPerformance,
  performanceColumns,
} from '#/screens/report/branch-performance-summary-report/branchPerformance';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { hasCard, permittedColumns, tickedColumns } from '#/trade/report/columns';
import type { TableQuestion } from '#/trade/report/DataTable';
import { branchLabel } from '#/trade/report/groups';
import { ListOrTable } from '#/trade/report/ListOrTable';
import { ReportQueryBar } from '#/trade/report/ReportQueryBar';
import { reportRight, withReportRight } from '#/trade/report/ReportRight';
import { getDefaultReportParams, type ReportQuery, type ReportRecord } from '#/trade/report/reportService';
import { storedQuery } from '#/trade/report/storedQuery';
import { useStoredFilter } from '#/trade/report/useStoredFilter';
import { keepView, useStoredView } from '#/trade/report/useStoredView';
import { ValueCards } from '#/trade/report/ValueCards';

interface View {
  query: ReportQuery;
  isTable: boolean;
}

/** The view that was left. */
function storedView({ branch, date, displayMode }: Record<string, unknown>): View {
  const options: ({ value?: unknown } | null)[] = Array.isArray(branch) ? branch : [];
  const branches = options.map((option) => ({ branchNum: option?.value }));
  return {
    query: storedQuery({ ...(date as object), branches }, getDefaultReportParams({ multiBranch: false })),
    isTable: displayMode === 1,
  };
}

/** The form in which the device keeps the view. */
const viewRecord = ({ query: { start, end, type, branches }, isTable }: View) => ({
  branch: branches.map(({ branchName, branchNum }) => ({ label: branchName, value: branchNum })),
  date: { start, end, type },
  displayMode: isTable ? 1 : 0,
});

/** What branches have reached of their targets. */
function BranchPerformance(props: ScreenProps) {
  const opened = useStoredView(props.route.name, storedView);
  return opened ? <Contents {...props} opened={opened} /> : <Spin />;
}

function Contents({ navigation, route, opened }: ScreenProps & { opened: View }) {
  const [view, setView] = useState(opened);
  const { query, isTable } = view;
  const columns = permittedColumns(performanceColumns());
  const { flags, isInit, panel } = useStoredFilter({ navigation, route, columns });
  const shown = tickedColumns(columns, flags);
  /** The totals come with the rows, and belong to the period and the branches that these were asked by. */
  const [totals, setTotals] = useState<{ of: ReportQuery; row: ReportRecord | undefined }>();
  const known = totals?.of === query ? totals.row : undefined;

  const load = async (question: TableQuestion) => {
    if (!query.branches.length || !checkDate(query, query.branches)) return [];
    keepView(route.name, viewRecord(view));
    const rows = await getBranchPerformance(query, question, isTable);
    if (rows.length || question.page === 1) setTotals({ of: query, row: rows[0] });
    return rows;
  };
  return (
    <Page>
      <ReportQueryBar value={query} onChange={(next) => setView({ ...view, query: next })} selectYear />
      <ValueCards
        cards={shown.filter(hasCard).map(({ key, name, unit }) => ({ key, name, unit, value: known?.[`${key}Sum`] }))}
      />
      {isInit && (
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
        />
      )}
      {panel}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'report/branch-performance-summary-report/index',
  component: withReportRight(reportRight('门店业绩汇总'), BranchPerformance),
  options: () => ({ title: $t({ defaultMessage: '门店业绩汇总' }) }),
});
