import { documentFilters, useDocumentFilterValues } from '#/screens/report/gross-profit-report/filters';
import { grossProfitReport } from '#/screens/report/gross-profit-report/grossProfit';
import { useGrossProfitGroups } from '#/screens/report/gross-profit-report/useGrossProfitGroups';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';
import { couponFilter, goodsFilter, goodsLabelFilter } from '#/trade/report/usualFilters';

const COUPONS = ['未用券', '内部券', '抖音券', '快手券', '美团券', '口碑券', '支付宝券'];

const filters = () => [...documentFilters(), goodsFilter(), goodsLabelFilter(), couponFilter('couponTypes', COUPONS)];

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
  options: { title: $t({ defaultMessage: '毛利分析' }) },
});
