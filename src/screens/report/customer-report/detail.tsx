import { customerReport, useCustomerPreferences } from '#/screens/report/customer-report/customer';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

function CustomerDetail(props: ScreenProps<Params>) {
  const { queryOffline, compareType, ...comparison } = useCustomerPreferences();
  const report = customerReport(comparison);
  // The first screen of the report passes its filters on. Without it the user's preferences apply.
  const usual = props.route.params.otherParams ? {} : { compareType, ...(queryOffline && { queryOffline }) };
  return (
    <DetailScreen {...props} report={{ ...report, pageName: '客单分析明细', params: { ...report.params, ...usual } }} />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/customer-report/detail',
  component: CustomerDetail,
  options: { title: $t({ defaultMessage: '客单分析明细' }) },
});
