import { $t } from '#/services/text/intl';
import { byDate, byGoods } from '#/trade/report/groups';
import type { Report, ReportColumn, ReportGroup } from '#/trade/report/report';

/** The columns of the whole lists, with average prices. */
const averaged = (): ReportColumn[] => [
  { key: 'itemreceiveMoney', name: $t({ defaultMessage: '收货金额' }), precision: 2 },
  { key: 'itemreceiveAmount', name: $t({ defaultMessage: '收货数量' }), precision: 0 },
  { key: 'saleAvgReceive', name: $t({ defaultMessage: '收货均价' }), precision: 2, unit: 'average' },
  { key: 'itemoutOrderMoney', name: $t({ defaultMessage: '配送金额' }), precision: 2 },
  { key: 'itemoutOrderAmount', name: $t({ defaultMessage: '配送数量' }), precision: 0 },
  { key: 'saleAvgOut', name: $t({ defaultMessage: '配送均价' }), precision: 2, unit: 'average' },
  { key: 'itemWhosaleMoney', name: $t({ defaultMessage: '批发金额' }), precision: 2 },
  { key: 'itemWhosaleAmount', name: $t({ defaultMessage: '批发数量' }), precision: 0 },
  { key: 'saleAvgwholesale', name: $t({ defaultMessage: '批发均价' }), precision: 2, unit: 'average' },
];

export const procurementGroups = (category: Partial<ReportGroup>): ReportGroup[] => [
  byGoods({ key: 'itemNum', title: $t({ defaultMessage: '商品' }) }),
  {
    key: 'itemCategoryCode',
    title: $t({ defaultMessage: '类别' }),
    primaryKey: 'itemCategoryCode',
    labelKey: 'itemCategoryName',
    ...category,
  },
  byDate('date', { title: $t({ defaultMessage: '日期' }) }),
];

/** What was bought, and where it went. */
export const procurementReport = (groups: readonly ReportGroup[], columns = averaged()): Report => ({
  name: 'newApi/itemPurchaseDeliveryAnalysis',
  columns,
  groups,
  params: { vioReport: 'TRUE' },
});
