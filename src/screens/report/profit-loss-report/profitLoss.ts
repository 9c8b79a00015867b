import { isMarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import { costRight } from '#/trade/report/costRight';
import { byBranch, byGoods } from '#/trade/report/groups';
import type { Figure, RowsQuestion } from '#/trade/report/loadReport';
import { reportRight } from '#/trade/report/ReportRight';
import type { GroupRow, Report, ReportColumn, ReportGroup, ReportParams } from '#/trade/report/report';
import { reportRequest } from '#/trade/report/reportRequest';
import {
  fetchReport,
  type ReportField,
  type ReportQuery,
  type ReportRecord,
  type ReportValue,
} from '#/trade/report/reportService';
import { monthAndDay, wholeDay } from '#/trade/report/timeRows';

export const profitLossRight = reportRight('损益分析');
const REPORT = 'newApi/lossProfitAnalysisReport';

/** A way in which stock is gained or lost outside sales. */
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

export const lossColumns = (): ReportColumn[] => [
  { key: 'lossMoney', name: $t({ defaultMessage: '损益金额' }), precision: 2 },
  { key: 'lossNum', name: $t({ defaultMessage: '损益数量' }), precision: 2 },
  { key: 'lossSaleMoney', name: $t({ defaultMessage: '损益零售金额' }), precision: 2 },
  { key: 'cost', name: $t({ defaultMessage: '商品销售成本' }), precision: 2, ...costRight('商品销售成本') },
  { key: 'totalAmount', name: $t({ defaultMessage: '商品销售数量' }), precision: 2 },
  { key: 'lossRate', name: $t({ defaultMessage: '损益率' }), precision: 1, unit: 'fraction' },
  { key: 'lossMoneyRate', name: $t({ defaultMessage: '金额损益率' }), precision: 1, unit: 'fraction' },
];

/** The report sends its figures whether they are asked for or not. */
const fields = (): ReportField[] =>
  lossColumns().flatMap(({ key }): ReportField[] => [
    [key, 0],
    [`*${key}`, 0],
  ]);
const UNMARKED = { autoVisible: false };
const number = (value: ReportValue): number => Number(value) || 0;

/** A way of gaining or losing stock, with its days. */
interface LossFigure extends Figure {
  days: ReportRecord[];
}

/** Every way at once. They stand or fall together. */
export function loadLosses(query: ReportQuery, dateType: string): Promise<LossFigure[]> {
  const shared = {
    bizday: ['DESC', 'VISIBLE'],
    summays: 'bizday',
    isMarket: isMarket() ? 'TRUE' : 'FALSE',
    dateType,
    vioReport: 'TRUE',
  };
  const load = async ({ key, name, params }: LossType): Promise<LossFigure> => {
    const { rows, summary } = await fetchReport(REPORT, reportRequest({ query, params: { ...shared, ...params } }), {
      ...UNMARKED,
      fields: [['bizday', ''], ...fields()],
      compare: true,
    });
    return {
      key,
      name,
      precision: 2,
      prev: number(summary['*lossMoney']),
      current: number(summary.lossMoney),
      source: rows.map((row) => [monthAndDay(row.bizday), number(row['*lossMoney']), number(row.lossMoney)]),
      days: rows,
    };
  };
  return Promise.all(lossTypes().map(load));
}

/** The group that the detail opens with. */
export const BY_DAY = 'date';

const groups = (): ReportGroup[] => [
  {
    key: BY_DAY,
    title: $t({ defaultMessage: '日期' }),
    primaryKey: 'bizday',
    labelKey: 'bizday',
    format: wholeDay,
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

/** One way of gaining or losing stock, divided in several ways. */
export const lossReport = (params: ReportParams): Report => ({
  name: REPORT,
  authority: profitLossRight,
  columns: lossColumns().map((column) => ({ ...column, compares: false })),
  groups: groups(),
  params: { ...params, vioReport: 'TRUE' },
});

/** Only goods can have a gain of 0. */
const filtersOf = ({ filterZeroLoss, ...filters }: ReportParams, { key }: ReportGroup): ReportParams =>
  key === 'item' ? { ...filters, filterZeroLoss } : filters;

export async function loadLossRows(_: Report, { filters = {}, ...question }: RowsQuestion): Promise<GroupRow[]> {
  const { group } = question;
  const { primaryKey, labelKey, format } = group;
  const { type: _type, ...request } = reportRequest({
    ...question,
    filters: filtersOf(filters, group),
    group: { params: { [primaryKey]: 'VISIBLE', [labelKey]: 'VISIBLE', ...group.params, summays: primaryKey } },
  });
  const { rows } = await fetchReport(REPORT, request, { ...UNMARKED, fields: fields() });
  return rows.map((values) => {
    const label = format ? format(values[labelKey], values) : String(values[labelKey] ?? '');
    return { key: String(values[primaryKey] ?? ''), label: label || $t({ defaultMessage: '未分类' }), values };
  });
}
