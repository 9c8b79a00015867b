import { activityColumns, couponReport } from '#/screens/report/coupon-report/coupons';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ComparisonRow } from '#/trade/report/ComparisonRow';
import { DataScreen } from '#/trade/report/DataScreen';

const Coupons = ({ navigation }: ScreenProps) => (
  <DataScreen
    navigation={navigation}
    report={couponReport()}
    dateField="date"
    more="report/coupon-report/detail"
    rows={{ medals: true }}
    renderRow={({ label, values }) =>
      'gain' in values && <ComparisonRow name={label} columns={activityColumns()} values={values} comparison={false} />
    }
  />
);

export const StackScreen = defineScreen({
  name: 'report/coupon-report/data',
  component: Coupons,
  options: { title: $t({ defaultMessage: '营销分析' }) },
});
