import dayjs from 'dayjs';
import { useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { LoadFailure } from '#/components/page/LoadFailure';
import { Page } from '#/components/page/Page';
import { ReportBranchChip } from '#/components/picker/ReportBranchChip';
import { AbcOverview } from '#/screens/report/abc-report/AbcOverview';
import { type AbcQuery, loadAbcRows, offeredReports, STOCK_ABC } from '#/screens/report/abc-report/abc';
import { messageOf } from '#/services/http/reply';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { logView } from '#/trade/report/loadReport';

/** Returns today's query for the shops. The report about stock also covers the distribution centres. */
function usualQuery(report: string): AbcQuery {
  const today = dayjs().format('YYYY-MM-DD');
  const { branchs } = getSession().user;
  const shops = report === STOCK_ABC ? [] : branchs.filter(({ branchRdc }) => !branchRdc);
  const optionOf = ({ branchNum, branchName }: BranchFields) => ({ value: branchNum, label: branchName });
  return { report, start: today, end: today, type: '日', branches: (shops.length ? shops : branchs).map(optionOf) };
}

/** Classes goods by two figures at once, such as sales and profit. */
function AbcAnalysis({ navigation }: ScreenProps) {
  const offered = offeredReports();
  const first = offered[0]!.value;
  const preferred = useDefaultPreferFilter('analysisAbc', usualQuery(first));
  const [query, setQuery] = useState(() => {
    const usual = usualQuery(first);
    // Rights and branches may have changed since the query was stored.
    const own = getSession().user.branchs.map(({ branchNum }) => branchNum);
    const branches = preferred.branches.filter(({ value }) => own.includes(value));
    const isOffered = offered.some(({ value }) => value === preferred.report);
    return {
      ...preferred,
      report: isOffered ? preferred.report : first,
      branches: branches.length ? branches : usual.branches,
    };
  });
  const { report, start, end, type, branches } = query;
  const { modal, toggleModal } = useFilter({
    defaultValue: { report: first },
    initialValue: { report },
    data: [{ key: 'report', type: 'radio', label: $t({ defaultMessage: 'ABC分析维度' }), group: offered }],
    // Only the current stock is known.
    onChange: (chosen) => setQuery(chosen.report === STOCK_ABC ? usualQuery(STOCK_ABC) : { ...query, ...chosen }),
  });
  useHeaderActions(navigation, [{ title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: toggleModal }]);
  const { data, error, isLoading, reload } = useLoad(async () => {
    const rows = await loadAbcRows(query);
    logView('ABC分析', query);
    return rows;
  }, [query]);
  return (
    <Page>
      <Queries
        value={{ start, end, type }}
        onChange={(period) => setQuery({ ...query, ...period })}
        disabled={report === STOCK_ABC}
        other={
          <ReportBranchChip multiple value={branches} onChange={(chosen) => setQuery({ ...query, branches: chosen })} />
        }
      />
      {data || isLoading ? (
        <AbcOverview
          report={report}
          rows={data}
          onMore={() => navigation.navigate('report/abc-report/detail', query)}
        />
      ) : (
        <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />
      )}
      {modal}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'report/abc-report/data',
  component: AbcAnalysis,
  options: { title: $t({ defaultMessage: 'ABC分析' }) },
});
