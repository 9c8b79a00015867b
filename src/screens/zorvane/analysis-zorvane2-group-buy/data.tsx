import { useState } from 'react';
import { CardList } from '#/components/chart/CardList';
import { SortedItem } from '#/components/money/SortedItem';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type GroupBuyQuery, groupBuyColumns, loadGroupBuys } from '#/trade/mall/analysis/groupBuyAnalysis';
import { groupChoice } from '#/trade/mall/analysis/groupChoice';
import { MallDashboard } from '#/trade/mall/analysis/MallDashboard';
import { mallToday } from '#/trade/mall/analysis/mallQuery';
import { pickMallStores } from '#/trade/mall/pickMallStores';
import { MoreLink } from '#/trade/report/MoreLink';
import type { ReportFilter } from '#/trade/report/report';
import { isEmpty } from '#/trade/report/reportService';
import { useAnswer } from '#/trade/report/useAnswer';
import { useReportFilter } from '#/trade/report/useReportFilter';

type Chosen = Pick<GroupBuyQuery, 'stores'>;

const storeFilter = (): ReportFilter<Chosen> => ({
  key: 'stores',
  type: 'multi-select',
  label: $t({ defaultMessage: '门店' }),
  group: ({ stores }) => pickMallStores(stores),
});

/** Shows the figures of all or some group purchases. */
function GroupBuyAnalysis({ navigation }: ScreenProps) {
  const [asked, setAsked] = useState<GroupBuyQuery>(() => ({ ...mallToday(), groups: [] }));
  const { values, panel } = useReportFilter<Chosen>({ navigation, filters: [storeFilter()], values: { stores: [] } });
  const bought = useAnswer({ query: asked, values }, (question) =>
    loadGroupBuys({ ...question.query, ...question.values }),
  );
  const columns = groupBuyColumns();
  return (
    <MallDashboard query={asked} onChange={setAsked} choice={groupChoice()} from={bought} cards={columns} panel={panel}>
      {(active, answer) => (
        <CardList
          title={$t({ defaultMessage: '日期明细' })}
          headerRight={
            <MoreLink
              onPress={() =>
                navigation.navigate('zorvane/analysis-zorvane2-group-buy/detail', {
                  params: { ...asked, ...values },
                  active,
                })
              }
            />
          }
          data={answer?.records}
          renderItem={(record, place) => (
            <SortedItem
              key={place}
              sortable={false}
              item={record}
              // The hour after midnight is the number 0.
              name={String((isEmpty(record.groupByHour) ? record.groupByYearMonthDay : record.groupByHour) ?? '')}
              sort={columns}
              active={active}
            />
          )}
        />
      )}
    </MallDashboard>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/analysis-zorvane2-group-buy/data',
  component: GroupBuyAnalysis,
  options: { title: $t({ defaultMessage: '拼团分析' }) },
});
