import { $t } from '#/services/text/intl';
import { reportRight } from '#/trade/report/ReportRight';
import type { ReportColumn } from '#/trade/report/report';

/** What branches have asked for, what was sent to them, and what they took in. */
export const ARRIVALS = '/vireon-report/report/app/quorix.vireon.app.branchreceiverate';

export const arrivalRight = reportRight('到货率分析');

export const arrivalQuantities = (): ReportColumn[] => [
  { key: 'requestQty', name: $t({ defaultMessage: '要货数量' }), precision: 2 },
  { key: 'outRequestQty', name: $t({ defaultMessage: '调出数量' }), precision: 2 },
  { key: 'inRequestQty', name: $t({ defaultMessage: '调入数量' }), precision: 2 },
];

/** The rate doesn't add up, so the cards do without it. */
export const arrivalColumns = (): ReportColumn[] => [
  ...arrivalQuantities(),
  { key: 'receiveRate', name: $t({ defaultMessage: '到货率' }), unit: 'fraction' },
];

/** The report names its goods unless it is told not to. */
export const WITHOUT_GOODS = { itemNum: 'HIDDEN', itemName: 'HIDDEN', itemUnit: 'HIDDEN' };
