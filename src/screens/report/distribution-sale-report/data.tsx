import {
  distributionSaleGroups,
  useDistributionSale,
} from '#/screens/report/distribution-sale-report/distributionSale';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';

const DistributionSale = ({ navigation }: ScreenProps) => (
  <DataScreen
    navigation={navigation}
    report={useDistributionSale(distributionSaleGroups())}
    dateField="bizday"
    more="report/distribution-sale-report/detail"
  />
);

export const StackScreen = defineScreen({
  name: 'report/distribution-sale-report/data',
  component: DistributionSale,
  options: { title: $t({ defaultMessage: '配销分析' }) },
});
