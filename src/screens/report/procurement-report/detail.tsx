import { useState } from 'react';
import { procurementGroups, procurementReport } from '#/screens/report/procurement-report/procurement';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';
import { categoryLevelFilter } from '#/trade/report/usualFilters';

export type Params = Partial<ShownReport>;

function ProcurementDetail(props: ScreenProps<Params>) {
  const [group, setGroup] = useState(props.route.params.group);
  const groups = procurementGroups({ narrows: 'categoryCodes', link: 'report/procurement-report/deep-detail' });
  return (
    <DetailScreen
      {...props}
      report={{
        ...procurementReport(groups),
        filters: [categoryLevelFilter(group === 'itemCategoryCode')],
        filterValues: { deepIndex: 0 },
      }}
      onGroup={setGroup}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/procurement-report/detail',
  component: ProcurementDetail,
  options: { title: $t({ defaultMessage: '采配分析明细' }) },
});
