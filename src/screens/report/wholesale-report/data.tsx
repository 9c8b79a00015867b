import { pickClients } from '#/components/picker/pickers';
import {
  ownRegionNums,
  WHOLESALE,
  wholesaleColumns,
  wholesaleRight,
  withWholeMargin,
} from '#/screens/report/wholesale-report/wholesale';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { Analysis } from '#/trade/report/Analysis';
import { withReportRight } from '#/trade/report/ReportRight';
import type { ReportFilter } from '#/trade/report/report';
import { useDateBasis } from '#/trade/report/reportPreferences';
import { wholeDay } from '#/trade/report/timeRows';
import { useReportFilter } from '#/trade/report/useReportFilter';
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

/** What was sold to wholesale clients, and what was earned with it. */
function Wholesale({ navigation }: ScreenProps) {
  const { sent, panel } = useReportFilter({ navigation, filters: filters() });
  const otherParams = { ...sent, ...useDateBasis() };
  const columns = wholesaleColumns();
  return (
    <>
      <Analysis
        report={WHOLESALE}
        along="date"
        types={columns}
        params={{ ...otherParams, itemName: 'HIDDEN' }}
        regionNums={ownRegionNums()}
        afterRequest={withWholeMargin}
        topColumns={columns}
        topLists={({ name }, query) => [
          {
            title: $t({ defaultMessage: '{kind}明细' }, { kind: name }),
            report: WHOLESALE,
            query: ['date', 'date', ...columns.map(({ key }) => key)],
            limit: Number.POSITIVE_INFINITY,
            params: { ...otherParams, itemName: 'HIDDEN', date: 'DESC' },
            formatter: (value, place) => (place === 1 ? wholeDay(value) : value),
            more: () => navigation.navigate('report/wholesale-report/detail', { ...query, otherParams }),
          },
        ]}
      />
      {panel}
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'report/wholesale-report/data',
  component: withReportRight(wholesaleRight, Wholesale),
  options: () => ({ title: $t({ defaultMessage: '批发分析' }) }),
});
