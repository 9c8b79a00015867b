import { getRegions } from '#/services/branch/branches';
import {
  type DashboardColumn,
  type DashboardRow,
  underRegions,
  weightColumns,
} from '#/trade/report/dashboard/tableReport';
import type { ColumnSort } from '#/trade/report/report';
import { reportRequest } from '#/trade/report/reportRequest';
import { getReport, isEmpty, numeric, type ReportQuery, recordsOf } from '#/trade/report/reportService';
import { wholeDay } from '#/trade/report/timeRows';

export type TableReportGroup = 'Date' | 'Branch' | 'Goods' | 'GoodsTemplate';

/** The settings of the table besides period and branches. */
export interface TableView {
  group: TableReportGroup;
  /** The template whose goods are shown. */
  itemFlag?: { itemFlagNum: number; itemFlagName: string };
  /** The order of goods. By default the highest values of the first column come first. */
  sort?: ColumnSort;
}

/** The report for each group, and its columns that aren't figures. */
const DIVISIONS: Record<TableReportGroup, { report: string; names: string[] }> = {
  Date: { report: 'comprehensiveDateReport', names: ['shiftTableBizday'] },
  Branch: { report: 'comprehensiveBranchReport', names: ['branchNum', 'branchName', 'branchRegionNum'] },
  Goods: { report: 'comprehensiveItemReport', names: ['itemNum', 'itemName'] },
  GoodsTemplate: { report: 'comprehensiveItemReport', names: ['itemNum', 'itemName'] },
};
/** The greatest number of goods. There is no second page. */
const LIMIT = 40;

export const isByGoods = (group: TableReportGroup): boolean => DIVISIONS[group].names[0] === 'itemNum';

/** Returns the order of the goods: the chosen one if its column exists, or else by the first column. */
export const sortOf = ({ sort }: TableView, columns: readonly DashboardColumn[]): ColumnSort | undefined => {
  if (sort && columns.some(({ key }) => key === sort[0])) return sort;
  return columns[0] && [columns[0].key, 'DESC'];
};

/** Loads the figures, with the keys of the columns that the report has. */
export async function loadDashboardTable(
  query: ReportQuery,
  view: TableView,
  columns: readonly DashboardColumn[],
): Promise<{ columns: string[]; rows: DashboardRow[] }> {
  const { report, names } = DIVISIONS[view.group];
  const weights = view.group === 'Branch' ? weightColumns(columns) : [];
  const wanted = [...names, ...columns.map(({ key }) => key), ...weights];
  const sort = isByGoods(view.group) ? sortOf(view, columns) : undefined;
  const params = {
    ...(view.group === 'GoodsTemplate' && { itemFlagNum: view.itemFlag?.itemFlagNum }),
    ...(isByGoods(view.group) && { LIMIT }),
    ...Object.fromEntries(wanted.map((column) => [column, 'VISIBLE'])),
  };
  const table = await getReport(report, reportRequest({ query, params, sort }));
  const figures = wanted.slice(names.length).filter((name) => table.header.includes(name));
  const [key, name, region] = names;
  const named = recordsOf(table).map((row) => ({
    key: String(row[key!]),
    name: name ? String(row[name] ?? '') : wholeDay(row[key!]),
    region: region && row[region],
    values: figures.map((figure) => (isEmpty(row[figure]) ? 0 : numeric(row[figure]))),
  }));
  if (view.group !== 'Branch') return { columns: figures, rows: named };
  return {
    columns: figures.filter((key) => !weights.includes(key)),
    rows: underRegions(named, await getRegions(), figures),
  };
}
