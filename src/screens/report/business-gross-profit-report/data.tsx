import {
  useBusinessGrossProfit,
  useListPreferences,
} from '#/screens/report/business-gross-profit-report/businessGrossProfit';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';

function BusinessGrossProfit({ navigation }: ScreenProps) {
  const { deepIndex } = useListPreferences();
  const report = useBusinessGrossProfit({ params: { deepIndex } });
  return (
    <DataScreen
      navigation={navigation}
      report={{ ...report, params: { ...report.params, delTag: 'FALSE' } }}
      dateField="bizday"
      more="report/business-gross-profit-report/detail"
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/business-gross-profit-report/data',
  component: BusinessGrossProfit,
  options: { title: $t({ defaultMessage: '营业进销毛利' }) },
});
