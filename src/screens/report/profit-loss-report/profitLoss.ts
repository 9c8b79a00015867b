import { isMarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch, byGoods } from '#/trade/report/groups';
import { comparisonOf, datedPoints, figureFields, figuresIn, isLater, loadRows } from '#/trade/report/loadReport';
import { amount } from '#/trade/report/measures';
import type { Figure, Report, ReportColumn, ReportGroup, ReportParams } from '#/trade/report/report';
import { reportRequest } from '#/trade/report/reportRequest';
import { fetchReport, type ReportQuery, type ReportRecord, type ReportValue } from '#/trade/report/reportService';
import { monthAndDay, wholeDay } from '#/trade/report/timeRows';

const REPORT = 'newApi/lossProfitAnalysisReport';

/** A kind of gains or losses outside sales. */
export interface LossType {
  key: 'profit' | 'loss' | 'lossAndProfit' | 'damage' | 'adjust';
  name: string;
  params: ReportParams;
}

/** The report service misspells `isChechUp`. */
export const lossTypes = (): LossType[] => [
  {
    key: 'profit',
    name: $t({ defaultMessage: '盘盈金额' }),
    params: { lossTypes: '盘点单', isChechUp: 'TRUE' },
  },
  {
    key: 'loss',
    name: $t({ defaultMessage: '盘亏金额' }),
    params: { lossTypes: '盘点单', isChechUp: 'FALSE' },
  },
  { key: 'lossAndProfit', name: $t({ defaultMessage: '盘盈盘亏' }), params: { lossTypes: '盘点单' } },
  {
    key: 'damage',
    name: $t({ defaultMessage: '报损金额' }),
    params: { lossTypes: '调整单', causeType: '报损', isSum: 'TRUE' },
  },
  {
    key: 'adjust',
    name: $t({ defaultMessage: '调整金额' }),
    params: { lossTypes: '调整单', causeType: '调整', isSum: 'TRUE' },
  },
];

export function lossColumns(): ReportColumn[] {
  const cost = costRight('商品销售成本');
  return [
    amount('lossMoney', $t({ defaultMessage: '损益金额' })),
    amount('lossNum', $t({ defaultMessage: '损益数量' })),
    amount('lossSaleMoney', $t({ defaultMessage: '损益零售金额' })),
    amount('cost', $t({ defaultMessage: '商品销售成本' }), cost),
    amount('totalAmount', $t({ defaultMessage: '商品销售数量' })),
    { key: 'lossRate', name: $t({ defaultMessage: '损益率' }), precision: 1, unit: 'fraction' },
    // Gains and this rate together would reveal the cost.
    { key: 'lossMoneyRate', name: $t({ defaultMessage: '金额损益率' }), precision: 1, unit: 'fraction', ...cost },
  ];
}

/** The figure of a kind, with its days. */
interface LossFigure extends Figure {
  days: ReportRecord[];
}

/** Returns the figures of all kinds. A single failure rejects the whole. */
export function loadLosses(query: ReportQuery, dateType: string): Promise<LossFigure[]> {
  const shared = {
    bizday: ['DESC', 'VISIBLE'],
    summays: 'bizday',
    isMarket: isMarket() ? 'TRUE' : 'FALSE',
    dateType,
    vioReport: 'TRUE',
  };
  const columns = lossColumns();
  const load = async ({ key, name, params }: LossType): Promise<LossFigure> => {
    const { rows, summary } = await fetchReport(REPORT, reportRequest({ query, params: { ...shared, ...params } }), {
      autoVisible: false,
      fields: figureFields(columns),
      comparison: comparisonOf({}, columns),
    });
    // The list is sorted from the last day, the chart from the first.
    const points = datedPoints(rows, { field: 'bizday', label: monthAndDay }, query, columns).reverse();
    const [figure] = figuresIn([{ key: 'lossMoney', name, precision: 2 }], points, summary);
    return { ...figure!, key, days: rows.filter(({ bizday }) => !isLater(bizday, query)) };
  };
  return Promise.all(lossTypes().map(load));
}

const groups = (): ReportGroup[] => [
  {
    key: 'date',
    title: $t({ defaultMessage: '日期' }),
    primaryKey: 'bizday',
    labelKey: 'bizday',
    format: wholeDay,
    isRanked: false,
  },
  byBranch({ title: $t({ defaultMessage: '门店' }) }),
  byGoods({ title: $t({ defaultMessage: '商品' }) }),
  {
    key: 'category',
    title: $t({ defaultMessage: '类别' }),
    primaryKey: 'itemCategoryCode',
    labelKey: 'itemCategoryName',
  },
];

const plain = (name: ReportValue): string => String(name ?? '');

/** Only rows of goods can have a gain of 0. */
const loadLossRows: typeof loadRows = (report, { filters: { filterZeroLoss, ...filters } = {}, ...question }) =>
  loadRows(report, { ...question, filters: question.group.key === 'item' ? { ...filters, filterZeroLoss } : filters });

/** The report about one kind of gains or losses, with its groups. */
export const lossReport = (params: ReportParams): Report => ({
  name: REPORT,
  columns: lossColumns().map((column) => ({ ...column, compares: false })),
  groups: groups().map(({ primaryKey, labelKey, params: own, format = plain, ...group }) => ({
    ...{ ...group, primaryKey, labelKey },
    format: (name, row) => format(name, row) || $t({ defaultMessage: '未分类' }),
    params: { [primaryKey]: 'VISIBLE', [labelKey]: 'VISIBLE', ...own, summays: primaryKey },
  })),
  params: { ...params, vioReport: 'TRUE' },
  sendsAll: true,
  keepsView: false,
  loadRows: loadLossRows,
});
