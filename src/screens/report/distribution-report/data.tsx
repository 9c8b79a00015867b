import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { useDistributionReport } from '#/screens/report/distribution-report/distribution';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';
import type { ReportFilter } from '#/trade/report/report';

/** Returns the filter that sets the unit of the quantities. */
const unitFilter = (): ReportFilter => ({
  key: 'unitType',
  label: $t({ defaultMessage: '单位' }),
  type: 'radio',
  group: [
    { label: $t({ defaultMessage: '配送单位' }), value: '配送单位' },
    { label: $t({ defaultMessage: '基本单位' }), value: '基本单位' },
    { label: $t({ defaultMessage: '常用单位' }), value: '常用单位' },
  ],
});

function Distribution({ navigation }: ScreenProps) {
  const filterValues = useDefaultPreferFilter('analysisDistribution', { unitType: '配送单位' });
  return (
    <DataScreen
      navigation={navigation}
      report={{ ...useDistributionReport(), filters: [unitFilter()], filterValues }}
      dateField="date"
      more="report/distribution-report/detail"
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/distribution-report/data',
  component: Distribution,
  options: { title: $t({ defaultMessage: '配送分析' }) },
});
