import { useState } from 'react';
import { SortedItem } from '#/components/money/SortedItem';
import { Page } from '#/components/page/Page';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type GroupBuyQuery, groupBuyColumns, loadGroupGoods } from '#/trade/mall/analysis/groupBuyAnalysis';
import { groupChoice } from '#/trade/mall/analysis/groupChoice';
import { MallAnalysisQueries } from '#/trade/mall/analysis/MallAnalysisQueries';
import type { ReportRecord } from '#/trade/report/reportService';
import { SortedList } from '#/trade/report/SortedList';

export interface Params {
  /** The query of the dashboard. Changes on this screen don't affect it. */
  params: GroupBuyQuery;
  /** The index of the figure that sorts the goods. */
  active?: number;
}

/** A page size for all goods, as the mall answers with all at once. */
const ALL = 10_000_000_000;

/** Shows the goods of group purchases, the most successful first. */
function GroupBuyGoods({ route }: ScreenProps<Params>) {
  const [query, setQuery] = useState(route.params.params);
  const columns = groupBuyColumns();
  const [chosen, choose] = useState((columns[route.params.active ?? 0] ?? columns[0]!).key);
  const question = { query, chosen };
  return (
    <Page>
      <MallAnalysisQueries params={query} onChange={setQuery} choice={groupChoice()} />
      <SortedList<ReportRecord>
        question={question}
        fetch={() => loadGroupGoods(query, chosen)}
        limit={ALL}
        columns={[]}
        sort={undefined}
        onSort={() => {}}
        groups={columns.map(({ key, name }) => ({ key, title: name }))}
        group={chosen}
        onGroup={choose}
        renderRow={(goods, index) => (
          <SortedItem
            item={goods}
            index={index}
            name={String(goods.productName ?? '')}
            sort={columns}
            active={columns.findIndex(({ key }) => key === chosen)}
          />
        )}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/analysis-zorvane2-group-buy/detail',
  component: GroupBuyGoods,
  options: { title: $t({ defaultMessage: '拼团明细' }) },
});
