import { commissionReport } from '#/screens/report/salesperson-commission-report/commission';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';

const Commission = ({ navigation }: ScreenProps) => (
  <DataScreen
    navigation={navigation}
    report={commissionReport()}
    dateField="bizday"
    hasFilter={false}
    more="report/salesperson-commission-report/detail"
  />
);

export const StackScreen = defineScreen({
  name: 'report/salesperson-commission-report/data',
  component: Commission,
  options: { title: $t({ defaultMessage: '销售员提成' }) },
});
