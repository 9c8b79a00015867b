import { useState } from 'react';
import { ScrollView } from 'react-native';
import { Queries } from '#/components/filter/Queries';
import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { useLastKnown } from '#/components/hooks/useLastKnown';
import { Page } from '#/components/page/Page';
import { Composition } from '#/screens/report/revenue-collection-report/Composition';
import {
  byCoupon,
  type ChosenCollections,
  type CollectionFilters,
  collectionFilters,
  collections,
  couponCollections,
  hasDetails,
  isCouponType,
  loadWays,
} from '#/screens/report/revenue-collection-report/collections';
import { SAME_DAYS } from '#/services/dates/periods';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { againstOf } from '#/trade/report/chartLegend';
import { columnsOfGroup } from '#/trade/report/columns';
import { GroupLists } from '#/trade/report/GroupLists';
import { loadRows, logView } from '#/trade/report/loadReport';
import { Overview } from '#/trade/report/Overview';
import { ReportRow } from '#/trade/report/ReportRow';
import type { Figure } from '#/trade/report/report';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';
import { wholeDay } from '#/trade/report/timeRows';
import { useAnswer } from '#/trade/report/useAnswer';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { usualCollection } from '#/trade/report/usualFilters';

/** Shows the takings of the branches by way to pay. */
function Collections({ navigation }: ScreenProps) {
  const values = useDefaultPreferFilter('analysisPayment', { queryType: '', ...usualCollection });
  const { sent: filters, panel } = useReportFilter<ChosenCollections>({
    navigation,
    filters: collectionFilters(),
    values,
  });
  const [query, setQuery] = useState(getDefaultReportParams);
  const [chosen, choose] = useState<string>();
  const from = useAnswer({ query, filters }, (asked) => {
    logView('收款分析', query);
    return loadWays(asked.query, asked.filters);
  });
  const ways = useLastKnown(from.data) ?? [];
  const active = ways.find(({ key }) => key === chosen) ?? ways[0];
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      <ScrollView>
        <Overview
          query={query}
          from={from}
          cards={ways}
          active={active?.key}
          onActive={choose}
          against={againstOf(query, SAME_DAYS)}
          renderChart={(chart) => <Composition {...chart} figures={from.data ?? []} />}
        />
        {active && hasDetails(active) && (
          <Latest navigation={navigation} way={active} query={query} filters={filters} />
        )}
      </ScrollView>
      {panel}
    </Page>
  );
}

interface LatestProps {
  navigation: ScreenNavigation;
  way: Figure;
  query: ReportQuery;
  filters: CollectionFilters;
}

const LIMIT = 5;

/** Shows a few days of a way to pay. Coupons have a list of their own. */
function Latest({ navigation, way: { name }, query, filters }: LatestProps) {
  const own = { ...filters, filterPayType: name || undefined };
  const isCoupon = isCouponType(name);
  const report = isCoupon
    ? couponCollections(own, [byCoupon({ params: { totalAmount: 'DESC' } })])
    : collections(own, [{ key: 'date', title: '', primaryKey: 'date', labelKey: 'date', format: wholeDay }]);
  const group = report.groups[0]!;
  const rows = useAnswer({ query, own }, () =>
    (report.loadRows ?? loadRows)(report, { query, params: report.params, group, page: { page: 1, limit: LIMIT } }),
  );
  const link = isCoupon ? 'coupon-platform' : 'detail';
  return (
    <GroupLists
      groups={[group]}
      group={group.key}
      from={rows}
      limit={LIMIT}
      heading={$t({ defaultMessage: '{payType}明细' }, { payType: name })}
      onMore={() => navigation.navigate(`report/revenue-collection-report/${link}`, { ...query, ...own })}
      renderRow={(row) => (
        <ReportRow row={row} columns={columnsOfGroup(report.columns, group)} reload={() => void rows.reload()} />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/revenue-collection-report/data',
  component: Collections,
  options: { title: $t({ defaultMessage: '收款分析' }) },
});
