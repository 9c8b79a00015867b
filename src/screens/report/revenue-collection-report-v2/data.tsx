import { useState } from 'react';
import { Queries } from '#/components/filter/Queries';
import { Page } from '#/components/page/Page';
import { Spin } from '#/components/page/Spin';
import { TabBar } from '#/components/page/TabBar';
import type { CollectionQuery } from '#/screens/report/revenue-collection-report-v2/businessCollection';
import {
  MemberCollectionTab,
  OfflineCollectionTab,
  OnlineRetailCollectionTab,
  OrderAggregationTab,
} from '#/screens/report/revenue-collection-report-v2/CollectionTabs';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ReportQuery } from '#/trade/report/reportService';
import { keptQuery, storedQuery } from '#/trade/report/storedQuery';
import { switchFilter } from '#/trade/report/switchFilter';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { keepView, useStoredView } from '#/trade/report/useStoredView';
import { collectionDateFilter, countedMoneyFilter, usualCollection } from '#/trade/report/usualFilters';

type CollectionFilter = Pick<CollectionQuery, 'dateType' | 'countType' | 'onlyThirdCoupon'>;

interface View {
  filter: CollectionFilter;
  query: ReportQuery;
}

const VIEW = 'revenue-collection-report-v2';

/** Returns the view that the device has stored. */
function storedView({ state, dateBranchParams }: Record<string, unknown>): View {
  const filter = { ...usualCollection, onlyThirdCoupon: false, ...(state as object) };
  return { filter, query: storedQuery(dateBranchParams) };
}

const tabs = () => [
  { title: $t({ defaultMessage: '线下' }), Tab: OfflineCollectionTab },
  { title: $t({ defaultMessage: '会员' }), Tab: MemberCollectionTab },
  { title: $t({ defaultMessage: '线上-新零售' }), Tab: OnlineRetailCollectionTab },
  { title: $t({ defaultMessage: '线上-订单聚合' }), Tab: OrderAggregationTab },
];

/** Shows the takings of the branches, in the shops and online. */
function Collections(props: ScreenProps) {
  const opened = useStoredView(VIEW, storedView);
  return opened ? <Contents {...props} opened={opened} /> : <Spin />;
}

function Contents({ navigation, opened }: ScreenProps & { opened: View }) {
  const [query, setQuery] = useState(opened.query);
  const [active, setActive] = useState(0);
  const { values, panel } = useReportFilter({
    navigation,
    values: opened.filter,
    filters: [
      collectionDateFilter(),
      countedMoneyFilter(),
      switchFilter({ key: 'onlyThirdCoupon', label: '', text: $t({ defaultMessage: '仅统计三方券' }) }),
    ],
    onChange: ({ fields: _, ...state }) => keepView(VIEW, { state }),
  });
  const asked: CollectionQuery = {
    ...values,
    dateFrom: `${query.start} 00:00:00`,
    dateTo: `${query.end} 23:59:59`,
    branchNums: query.branches.map(({ branchNum }) => branchNum),
  };
  const choose = (next: ReportQuery) => {
    setQuery(next);
    keepView(VIEW, { dateBranchParams: keptQuery(next) });
  };
  const { Tab } = tabs()[active]!;
  return (
    <Page>
      <Queries.Branch value={query} onChange={choose} />
      <TabBar tabs={tabs()} activeTab={active} onChange={(_, index) => setActive(index)} scrollable />
      <Tab query={query} asked={asked} />
      {panel}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'report/revenue-collection-report-v2/data',
  component: Collections,
  options: { title: $t({ defaultMessage: '收款分析V2' }) },
});
