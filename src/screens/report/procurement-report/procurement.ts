import { $t } from '#/services/text/intl';
import { byDate, byGoods } from '#/trade/report/groups';
import { amount, average, count } from '#/trade/report/measures';
import type { Report, ReportColumn, ReportGroup } from '#/trade/report/report';

/** The columns of the whole lists, with average prices. */
const averaged = (): ReportColumn[] => [
  amount('itemreceiveMoney', $t({ defaultMessage: '收货金额' })),
  count('itemreceiveAmount', $t({ defaultMessage: '收货数量' })),
  average('saleAvgReceive', $t({ defaultMessage: '收货均价' })),
  amount('itemoutOrderMoney', $t({ defaultMessage: '配送金额' })),
  count('itemoutOrderAmount', $t({ defaultMessage: '配送数量' })),
  average('saleAvgOut', $t({ defaultMessage: '配送均价' })),
  amount('itemWhosaleMoney', $t({ defaultMessage: '批发金额' })),
  count('itemWhosaleAmount', $t({ defaultMessage: '批发数量' })),
  average('saleAvgwholesale', $t({ defaultMessage: '批发均价' })),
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

/** The report about purchased goods and their branches. */
export const procurementReport = (groups: readonly ReportGroup[], columns = averaged()): Report => ({
  name: 'newApi/itemPurchaseDeliveryAnalysis',
  columns,
  groups,
  params: { vioReport: 'TRUE' },
});
