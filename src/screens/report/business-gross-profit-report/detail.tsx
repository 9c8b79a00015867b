import { useState } from 'react';
import {
  useBusinessGrossProfit,
  useListPreferences,
} from '#/screens/report/business-gross-profit-report/businessGrossProfit';
import { pick } from '#/services/http/pick';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ReportFilter, ShownReport } from '#/trade/report/report';
import { switchFilter } from '#/trade/report/switchFilter';
import { categoryLevelFilter } from '#/trade/report/usualFilters';

export type Params = Partial<ShownReport>;

const filters = (group: string | undefined): ReportFilter[] => [
  categoryLevelFilter(group === 'category'),
  switchFilter({
    key: 'delTag',
    label: null,
    text: $t({ defaultMessage: '过滤已删除商品' }),
    states: ['TRUE', 'FALSE'],
  }),
];

function BusinessGrossProfitDetail(props: ScreenProps<Params>) {
  const { group: opened, otherParams = {} } = props.route.params;
  const [group, setGroup] = useState(opened);
  return (
    <DetailScreen
      {...props}
      report={{
        ...useBusinessGrossProfit(),
        filters: filters(group),
        filterValues: useListPreferences(),
        // The totals of the screen before include deleted goods, so the rows do as well.
        chosenFilters: pick(otherParams, ['delTag']),
      }}
      onGroup={setGroup}
      multiBranch={false}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/business-gross-profit-report/detail',
  component: BusinessGrossProfitDetail,
  options: { title: $t({ defaultMessage: '营业进销毛利' }) },
});
