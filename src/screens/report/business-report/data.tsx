import { pickOptions } from '#/components/picker/pickers';
import { businessReport, usePreferences } from '#/screens/report/business-report/businessReport';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { DataScreen } from '#/trade/report/DataScreen';
import type { ReportFilter } from '#/trade/report/report';
import type { ReportQuery } from '#/trade/report/reportService';

export type Params = Partial<ReportQuery>;

/** The kinds of coupons, as the report service calls them. */
const COUPONS = ['未用券', '内部券', '抖音券', '美团券', '口碑券', '快手券'];

const filters = (): ReportFilter[] => [
  {
    key: 'filterOffline',
    label: $t({ defaultMessage: '单据来源' }),
    type: 'radio',
    group: [
      { label: $t({ defaultMessage: '全部' }), value: '' },
      { label: $t({ defaultMessage: '线上' }), value: 'FALSE' },
      { label: $t({ defaultMessage: '线下' }), value: 'TRUE' },
    ],
  },
  {
    key: 'useCouponTypes',
    label: $t({ defaultMessage: '用券标记' }),
    type: 'multi-select',
    group: ({ useCouponTypes }) =>
      pickOptions({
        title: $t({ defaultMessage: '用券标记' }),
        fetch: async () => COUPONS.map((name) => ({ label: name, value: name })),
        value: (useCouponTypes || []) as Option[],
      }),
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
];

function SaleAnalysis({ navigation, route }: ScreenProps<Params>) {
  const preferences = usePreferences();
  const { filterOffline, useCouponTypes, compareType } = preferences;
  return (
    <DataScreen
      navigation={navigation}
      report={{
        ...businessReport(preferences),
        filters: filters(),
        filterValues: { filterOffline, useCouponTypes, compareType },
      }}
      query={route.params}
      dateField="bizday"
      enableTime
      more="report/business-report/detail"
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/business-report/data',
  component: SaleAnalysis,
  options: () => ({ title: $t({ defaultMessage: '经营分析' }) }),
});
