import {
  distributionSaleGroups,
  useDistributionSale,
  useListPreferences,
} from '#/screens/report/distribution-sale-report/distributionSale';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';

function DistributionSale({ navigation }: ScreenProps) {
  const { isQueryCF, deepIndex } = useListPreferences();
  const report = useDistributionSale(distributionSaleGroups({}, { params: { deepIndex } }));
  return (
    <DataScreen
      navigation={navigation}
      report={{ ...report, params: { ...report.params, isQueryCF } }}
      dateField="bizday"
      more="report/distribution-sale-report/detail"
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/distribution-sale-report/data',
  component: DistributionSale,
  options: { title: $t({ defaultMessage: '配销分析' }) },
});
