import { redemptionReport } from '#/screens/report/integral-redemption-report/redemption';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';

const Redemptions = ({ navigation }: ScreenProps) => (
  <DataScreen
    navigation={navigation}
    report={redemptionReport()}
    dateField="bizday"
    more="report/integral-redemption-report/detail"
    hasFilter={false}
  />
);

export const StackScreen = defineScreen({
  name: 'report/integral-redemption-report/data',
  component: Redemptions,
  options: { title: $t({ defaultMessage: '积分兑换分析' }) },
});
