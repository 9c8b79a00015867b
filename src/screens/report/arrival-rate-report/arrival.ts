import { SAME_DAYS } from '#/services/dates/periods';
import { $t } from '#/services/text/intl';
import { amount } from '#/trade/report/measures';
import type { Report, ReportGroup } from '#/trade/report/report';

/** The report about ordered, sent and received goods of branches. */
export const arrivals = (groups: readonly ReportGroup[]): Report => ({
  name: '/vireon-report/report/app/quorix.vireon.app.branchreceiverate',
  columns: [
    amount('requestQty', $t({ defaultMessage: '要货数量' })),
    amount('outRequestQty', $t({ defaultMessage: '调出数量' })),
    amount('inRequestQty', $t({ defaultMessage: '调入数量' })),
    { key: 'receiveRate', name: $t({ defaultMessage: '到货率' }), unit: 'fraction', hiddenInSummary: true },
  ],
  groups: groups.map((group) => ({ ...group, compares: false })),
  comparison: SAME_DAYS,
  keepsView: false,
  addsRows: true,
  namesOrder: true,
  limit: 200,
});

/** Hides the columns that name the goods, which the report shows otherwise. */
export const WITHOUT_GOODS = { itemNum: 'HIDDEN', itemName: 'HIDDEN', itemUnit: 'HIDDEN' };
