import { businessReport, usePreferences } from '#/screens/report/business-report/businessReport';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';
import type { ReportQuery } from '#/trade/report/reportService';
import { comparedDayFilter, couponFilter, sourceFilter } from '#/trade/report/usualFilters';

export type Params = Partial<ReportQuery>;

const COUPONS = ['未用券', '内部券', '抖音券', '美团券', '口碑券', '快手券'];

function SaleAnalysis({ navigation, route }: ScreenProps<Params>) {
  const preferences = usePreferences();
  const { filterOffline, useCouponTypes, compareType } = preferences;
  return (
    <DataScreen
      navigation={navigation}
      report={{
        ...businessReport(preferences),
        filters: [sourceFilter('filterOffline'), couponFilter('useCouponTypes', COUPONS), comparedDayFilter()],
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
  options: { title: $t({ defaultMessage: '经营分析' }) },
});
