import { customerReport, useCustomerPreferences } from '#/screens/report/customer-report/customer';
import { HoursField } from '#/screens/report/customer-report/HoursField';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';
import type { ReportFilter } from '#/trade/report/report';
import {
  comparedDayFilter,
  departmentsFilter,
  followedGoodsFilter,
  goodsFilter,
  goodsLabelFilter,
  sourceFilter,
} from '#/trade/report/usualFilters';

const filters = (): ReportFilter[] => [
  sourceFilter('queryOffline'),
  goodsFilter(),
  departmentsFilter('departments'),
  followedGoodsFilter(),
  goodsLabelFilter(),
  comparedDayFilter(),
  {
    key: 'timePeriod',
    label: $t({ defaultMessage: '时段选择' }),
    render: ({ timePeriod }, change) => <HoursField value={timePeriod as string | undefined} onChange={change} />,
  },
];

function Customers({ navigation }: ScreenProps) {
  const { queryOffline, compareType, ...comparison } = useCustomerPreferences();
  return (
    <DataScreen
      navigation={navigation}
      report={{ ...customerReport(comparison), filters: filters(), filterValues: { queryOffline, compareType } }}
      dateField="bizday"
      enableTime
      more="report/customer-report/detail"
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/customer-report/data',
  component: Customers,
  options: { title: $t({ defaultMessage: '客单分析' }) },
});
