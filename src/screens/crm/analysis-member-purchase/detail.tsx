import { useLoad } from '#/components/hooks/useLoad';
import {
  levelFilter,
  loadLevels,
  paidMembers,
  purchaseColumns,
} from '#/screens/crm/analysis-member-purchase/paidMembers';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ComparisonRow } from '#/trade/report/ComparisonRow';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

function PaidMembersDetail(props: ScreenProps<Params>) {
  const levels = useLoad(loadLevels, []);
  const level = props.route.params.otherParams?.level_ids ?? '';
  return (
    <DetailScreen
      {...props}
      report={{
        ...paidMembers(),
        filters: [levelFilter(levels.data)],
        filterValues: { level_ids: '' },
        chosenFilters: { level_ids: level },
      }}
      hasFields={false}
      renderRow={(row, { columns }) => (
        <ComparisonRow name={row.label} place={row.place} columns={purchaseColumns(columns, row)} values={row.values} />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'crm/analysis-member-purchase/detail',
  component: PaidMembersDetail,
  options: { title: $t({ defaultMessage: '付费会员明细' }) },
});
