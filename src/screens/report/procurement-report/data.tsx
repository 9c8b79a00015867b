import { procurementGroups, procurementReport } from '#/screens/report/procurement-report/procurement';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';
import type { ReportColumn } from '#/trade/report/report';
import { useDateBasis } from '#/trade/report/reportPreferences';
import { queryTemplateFilter } from '#/trade/report/usualFilters';

const money = (key: string, name: string): ReportColumn => ({ key, name, precision: 2 });
const quantity = (key: string, name: string): ReportColumn => ({ key, name, precision: 0 });
const hidden = (column: ReportColumn): ReportColumn => ({ ...column, defaultHidden: true });

const columns = (): ReportColumn[] => [
  money('itemreceiveMoney', $t({ defaultMessage: '采购收货金额' })),
  quantity('itemreceiveAmount', $t({ defaultMessage: '采购收货数量' })),
  hidden(money('returnMoney', $t({ defaultMessage: '采购退货金额' }))),
  hidden(quantity('returnAmount', $t({ defaultMessage: '采购退货数量' }))),
  money('itemoutOrderMoney', $t({ defaultMessage: '配送金额' })),
  quantity('itemoutOrderAmount', $t({ defaultMessage: '配送数量' })),
  hidden(money('itemInOrderMoney', $t({ defaultMessage: '调入金额' }))),
  hidden(quantity('itemInOrderAmount', $t({ defaultMessage: '调入数量' }))),
  money('itemWhosaleMoney', $t({ defaultMessage: '批发金额' })),
  quantity('itemWhosaleAmount', $t({ defaultMessage: '批发数量' })),
  hidden(money('itemWhosaleReturnMoney', $t({ defaultMessage: '批发退货金额' }))),
  hidden(quantity('itemWhosaleReturnAmount', $t({ defaultMessage: '批发退货数量' }))),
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
