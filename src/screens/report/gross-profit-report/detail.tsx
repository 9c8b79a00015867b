import { useState } from 'react';
import { documentFilters, useDocumentFilterValues } from '#/screens/report/gross-profit-report/filters';
import { grossProfitReport, OWN_CATEGORY } from '#/screens/report/gross-profit-report/grossProfit';
import { useGrossProfitGroups } from '#/screens/report/gross-profit-report/useGrossProfitGroups';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { categoryLevels } from '#/trade/report/categoryLevels';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';
import { categoryLevelFilter } from '#/trade/report/usualFilters';

export type Params = Partial<ShownReport>;

const levels = () => [{ label: $t({ defaultMessage: '当前类' }), value: OWN_CATEGORY }, ...categoryLevels()];

function GrossProfitDetail(props: ScreenProps<Params>) {
  const { group: first, otherParams } = props.route.params;
  const [group, setGroup] = useState(first);
  const usual = useDocumentFilterValues(otherParams);
  return (
    <DetailScreen
      {...props}
      report={{
        ...grossProfitReport(useGrossProfitGroups(props.navigation)),
        filters: [categoryLevelFilter(group === 'category', levels()), ...documentFilters()],
        filterValues: { ...usual, deepIndex: OWN_CATEGORY },
      }}
      onGroup={setGroup}
      scannerLink="report/gross-profit-report/deep-detail"
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/gross-profit-report/detail',
  component: GrossProfitDetail,
  options: { title: $t({ defaultMessage: '毛利分析明细' }) },
});
