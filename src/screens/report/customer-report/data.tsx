import { goodsLabelOptions, goodsOptions } from '#/components/picker/optionPickers';
import { pickDepartments, pickFocusTemplate } from '#/components/picker/pickers';
import { customerReport, useCustomerPreferences } from '#/screens/report/customer-report/customer';
import { HoursField } from '#/screens/report/customer-report/HoursField';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { DataScreen } from '#/trade/report/DataScreen';
import type { ReportFilter } from '#/trade/report/report';

const filters = (): ReportFilter[] => [
  {
    key: 'queryOffline',
    label: $t({ defaultMessage: '单据来源' }),
    type: 'radio',
    group: [
      { label: $t({ defaultMessage: '全部' }), value: '' },
      { label: $t({ defaultMessage: '线上' }), value: 'FALSE' },
      { label: $t({ defaultMessage: '线下' }), value: 'TRUE' },
    ],
  },
  {
    key: 'itemNums',
    label: $t({ defaultMessage: '商品' }),
    type: 'multi-select',
    group: ({ itemNums }) => goodsOptions(itemNums as Option<number>[] | undefined),
  },
  {
    key: 'departments',
    label: $t({ defaultMessage: '部门' }),
    type: 'multi-select',
    group: ({ departments }) => pickDepartments({ value: departments as Option[] | undefined }),
  },
  {
    key: 'appFlagNums',
    label: $t({ defaultMessage: '我的关注' }),
    type: 'select',
    group: ({ appFlagNums }) => pickFocusTemplate({ value: appFlagNums as Option<number> | undefined }),
  },
  {
    key: 'itemLabelNums',
    label: $t({ defaultMessage: '商品标签' }),
    type: 'multi-select',
    group: ({ itemLabelNums }) => goodsLabelOptions(itemLabelNums as Option<number>[] | undefined),
  },
  {
    key: 'compareType',
    label: $t({ defaultMessage: '环比时间' }),
    type: 'radio',
    group: [
      { label: $t({ defaultMessage: '按营业日' }), value: 1 },
      { label: $t({ defaultMessage: '按当前时间' }), value: 2 },
    ],
  },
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
  options: () => ({ title: $t({ defaultMessage: '客单分析' }) }),
});
