import { goodsLabelOptions, goodsOptions } from '#/components/picker/optionPickers';
import { pickOptions } from '#/components/picker/pickers';
import { documentFilters, useDocumentFilterValues } from '#/screens/report/gross-profit-report/filters';
import { grossProfitReport } from '#/screens/report/gross-profit-report/grossProfit';
import { useGrossProfitGroups } from '#/screens/report/gross-profit-report/useGrossProfitGroups';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { DataScreen } from '#/trade/report/DataScreen';
import type { ReportFilter } from '#/trade/report/report';

/** The kinds of coupons, as the report service calls them. */
const COUPONS = ['未用券', '内部券', '抖音券', '快手券', '美团券', '口碑券', '支付宝券'];

const filters = (): ReportFilter[] => [
  ...documentFilters(),
  {
    key: 'itemNums',
    label: $t({ defaultMessage: '商品' }),
    type: 'multi-select',
    group: ({ itemNums }) => goodsOptions(itemNums as Option<number>[] | undefined),
  },
  {
    key: 'itemLabelNums',
    label: $t({ defaultMessage: '商品标签' }),
    type: 'multi-select',
    group: ({ itemLabelNums }) => goodsLabelOptions(itemLabelNums as Option<number>[] | undefined),
  },
  {
    key: 'couponTypes',
    label: $t({ defaultMessage: '用券标记' }),
    type: 'multi-select',
    group: ({ couponTypes }) =>
      pickOptions({
        title: $t({ defaultMessage: '用券标记' }),
        fetch: async () => COUPONS.map((name) => ({ label: name, value: name })),
        value: couponTypes as Option[] | undefined,
      }),
  },
];

function GrossProfit({ navigation }: ScreenProps) {
  const report = grossProfitReport(useGrossProfitGroups(navigation));
  return (
    <DataScreen
      navigation={navigation}
      report={{ ...report, filters: filters(), filterValues: useDocumentFilterValues() }}
      dateField="orderDetailBizday"
      enableTime
      more="report/gross-profit-report/detail"
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/gross-profit-report/data',
  component: GrossProfit,
  options: () => ({ title: $t({ defaultMessage: '毛利分析' }) }),
});
