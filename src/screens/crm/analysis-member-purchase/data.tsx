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
import { DataScreen } from '#/trade/report/DataScreen';

function PaidMembers({ navigation }: ScreenProps) {
  const levels = useLoad(loadLevels, []);
  const report = paidMembers();
  // A press on a card only changes the chart.
  const groups = report.groups.map((group) => ({ ...group, keepsOrder: true }));
  return (
    <DataScreen
      navigation={navigation}
      report={{ ...report, groups, filters: [levelFilter(levels.data)], filterValues: { level_ids: '' } }}
      dateField="cut_day"
      hasFields={false}
      more={(shown) => navigation.navigate('crm/analysis-member-purchase/detail', { ...shown, sort: undefined })}
      renderRow={(row, { columns }) => (
        <ComparisonRow name={row.label} columns={purchaseColumns(columns, row)} values={row.values} />
      )}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'crm/analysis-member-purchase/data',
  component: PaidMembers,
  options: { title: $t({ defaultMessage: '付费会员' }) },
});
