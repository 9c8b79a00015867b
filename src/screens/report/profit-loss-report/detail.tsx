import { pickOption } from '#/components/picker/pickers';
import { type LossType, lossReport } from '#/screens/report/profit-loss-report/profitLoss';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ReportFilter, ShownReport } from '#/trade/report/report';
import { switchFilter } from '#/trade/report/switchFilter';
import { getAdjustReasons } from '#/trade/stock/adjustment/inventoryAdjustService';

export interface Params extends Partial<ShownReport> {
  lossType?: LossType['key'];
}

const reasonFilter = (): ReportFilter => ({
  key: 'reasons',
  label: $t({ defaultMessage: '调整原因' }),
  type: 'select',
  group: ({ reasons }) =>
    pickOption({
      title: $t({ defaultMessage: '调整原因' }),
      fetch: async () =>
        (await getAdjustReasons()).map(({ adjustmentReasonName: name }) => ({ value: name, label: name })),
      value: reasons as Option | undefined,
    }),
});

const zeroFilter = (): ReportFilter =>
  switchFilter({
    key: 'filterZeroLoss',
    label: $t({ defaultMessage: '商品' }),
    text: $t({ defaultMessage: '过滤0损益' }),
    states: ['TRUE', 'FALSE'],
  });

/** Counts have no reasons. Only excess stock can have a gain of 0. */
const filtersOf: Partial<Record<LossType['key'], () => ReportFilter>> = {
  profit: zeroFilter,
  damage: reasonFilter,
  adjust: reasonFilter,
};

function LossDetail(props: ScreenProps<Params>) {
  const { lossType, otherParams = {} } = props.route.params;
  const filter = lossType && filtersOf[lossType]?.();
  return (
    <DetailScreen
      {...props}
      report={{
        ...lossReport(otherParams),
        filters: filter ? [filter] : [],
        filterValues: { filterZeroLoss: 'FALSE' },
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/profit-loss-report/detail',
  component: LossDetail,
  options: ({ route }) => ({ title: route.params.title || $t({ defaultMessage: '损益分析' }) }),
});
