import { pickClients } from '#/components/picker/pickers';
import { wholesale } from '#/screens/report/wholesale-report/wholesale';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { DataScreen } from '#/trade/report/DataScreen';
import type { ReportFilter, ReportGroup } from '#/trade/report/report';
import { useDateBasis } from '#/trade/report/reportPreferences';
import { wholeDay } from '#/trade/report/timeRows';
import { salespersonFilter } from '#/trade/report/usualFilters';

const filters = (): ReportFilter[] => [
  salespersonFilter('seller'),
  {
    key: 'clientFids',
    label: $t({ defaultMessage: '客户' }),
    type: 'multi-select',
    group: ({ clientFids }) => pickClients({ value: clientFids as Option[] | undefined }),
  },
];

const WITHOUT_GOODS = { itemName: 'HIDDEN' };

/** The rows of the days, the last one first. */
const byDay = (): ReportGroup => ({
  key: 'date',
  title: '',
  primaryKey: 'date',
  labelKey: 'date',
  format: wholeDay,
  params: { ...WITHOUT_GOODS, date: 'DESC' },
  compares: false,
  keepsOrder: true,
  limit: Number.POSITIVE_INFINITY,
});

function Wholesale({ navigation }: ScreenProps) {
  const report = wholesale([byDay()]);
  return (
    <DataScreen
      navigation={navigation}
      report={{
        ...report,
        params: { ...report.params, ...useDateBasis() },
        filters: filters(),
        keepsView: false,
      }}
      dateField="date"
      chartParams={WITHOUT_GOODS}
      heading={(_, active) => $t({ defaultMessage: '{kind}明细' }, { kind: active?.name ?? '' })}
      hasFields={false}
      more="report/wholesale-report/detail"
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/wholesale-report/data',
  component: Wholesale,
  options: { title: $t({ defaultMessage: '批发分析' }) },
});
