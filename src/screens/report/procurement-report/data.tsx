import { procurementGroups, procurementReport } from '#/screens/report/procurement-report/procurement';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';
import { amount, count } from '#/trade/report/measures';
import type { ReportColumn } from '#/trade/report/report';
import { useDateBasis } from '#/trade/report/reportPreferences';
import { queryTemplateFilter } from '#/trade/report/usualFilters';

const hidden = { defaultHidden: true };

const columns = (): ReportColumn[] => [
  amount('itemreceiveMoney', $t({ defaultMessage: '采购收货金额' })),
  count('itemreceiveAmount', $t({ defaultMessage: '采购收货数量' })),
  amount('returnMoney', $t({ defaultMessage: '采购退货金额' }), hidden),
  count('returnAmount', $t({ defaultMessage: '采购退货数量' }), hidden),
  amount('itemoutOrderMoney', $t({ defaultMessage: '配送金额' })),
  count('itemoutOrderAmount', $t({ defaultMessage: '配送数量' })),
  amount('itemInOrderMoney', $t({ defaultMessage: '调入金额' }), hidden),
  count('itemInOrderAmount', $t({ defaultMessage: '调入数量' }), hidden),
  amount('itemWhosaleMoney', $t({ defaultMessage: '批发金额' })),
  count('itemWhosaleAmount', $t({ defaultMessage: '批发数量' })),
  amount('itemWhosaleReturnMoney', $t({ defaultMessage: '批发退货金额' }), hidden),
  count('itemWhosaleReturnAmount', $t({ defaultMessage: '批发退货数量' }), hidden),
];

function Procurement({ navigation }: ScreenProps) {
  const report = procurementReport(procurementGroups({ params: { deepIndex: 0 } }), columns());
  return (
    <DataScreen
      navigation={navigation}
      report={{ ...report, params: { ...report.params, ...useDateBasis() }, filters: [queryTemplateFilter()] }}
      dateField="date"
      more="report/procurement-report/detail"
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/procurement-report/data',
  component: Procurement,
  options: { title: $t({ defaultMessage: '采配分析' }) },
});
