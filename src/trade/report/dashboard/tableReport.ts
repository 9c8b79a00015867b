import type { TableRow } from '#/components/table/tableRow';
import type { BranchRegion } from '#/services/branch/branches';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { product, sum } from '#/services/numbers/round';
import { averageOf, WEIGHTS } from '#/trade/report/dashboard/averages';
import type { DashboardDetail } from '#/trade/report/dashboard/dashboardService';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';
import { rowsInSight } from '#/trade/report/dashboard/openRows';
import type { ReportValue } from '#/trade/report/reportService';

/** The columns of the comprehensive reports by the names of business figures. */
const TABLE_REPORT_COLUMNS: Readonly<Record<string, string>> = {
  营业额: 'totalMoney',
  销售额: 'totalMoney',
  客单量: 'orderCount',
  发卡数量: 'newCardUserCount',
  卡回收数量: 'revokeCardUserCount',
  卡存款: 'depositMoney',
  产生积分: 'producedPoint',
  客单价: 'orderPrice',
  折扣金额: 'discount',
  会员折扣金额: 'cardUserDiscount',
  促销折扣金额: 'policyDiscount',
  其他折扣金额: 'otherDiscount',
  四舍五入金额: 'orderRound',
  客户折扣金额: 'clientDiscount',
  经理折扣金额: 'mgrDiscount',
  会员销售额: 'memberTotalMoney',
  会员卡消费占比: 'memberSaleRatio',
  会员客单量: 'memberOrderCount',
  会员客单价: 'memberOrderPrice',
  非会员销售额: 'notMemberTotalMoney',
  异常收银金额: 'totalRetailPosLogMoney',
  异常收银次数: 'totalRetailPosLogCount',
  整单取消次数: 'retailPosLogCount&retailPosLogType=整单取消',
  单品删除次数: 'retailPosLogCount&retailPosLogType=删除',
  单品删除金额: 'retailPosLogMoney&retailPosLogType=删除',
  退货次数: 'retailPosLogCount&retailPosLogType=退货',
  退货金额: 'retailPosLogMoney&retailPosLogType=退货',
  反结账金额: 'retailPosLogMoney&retailPosLogType=反结账',
  反结账次数: 'retailPosLogCount&retailPosLogType=反结账',
  修改单价次数: 'retailPosLogCount&retailPosLogType=修改价格',
  修改单价金额: 'retailPosLogMoney&retailPosLogType=修改价格',
  经理折扣次数: 'mgrDiscountCount',
  赠送次数: 'retailPosLogCount&retailPosLogType=赠送',
  赠送金额: 'retailPosLogMoney&retailPosLogType=赠送',
  挂单次数: 'retailPosLogCount&retailPosLogType=挂单',
  挂单金额: 'retailPosLogMoney&retailPosLogType=挂单',
  打开钱箱次数: 'retailPosLogCount&retailPosLogType=打开钱箱',
  毛利: 'profit',
  毛利率: 'profitRatio',
  销售成本: 'cost',
  不含税金额: 'totalNoTaxMoney',
  发券数: 'sendTicketCount',
  发券金额: 'sendTicketMoney',
  核销券金额: 'useTicketMoney',
  核销券数: 'useTicketCount',
};

const RATIOS = ['profitRatio', 'memberSaleRatio'];

/** The columns with averages, each with the column that weights it. */
const WEIGHT_OF = new Map(
  Object.entries(WEIGHTS).map(([name, weight]) => [TABLE_REPORT_COLUMNS[name]!, TABLE_REPORT_COLUMNS[weight]!]),
);

/** Returns further columns that the averages of regions need and that the user may see. */
export const weightColumns = (columns: readonly DashboardColumn[]): string[] => {
  const known = columns.map(({ key }) => key);
  const visible = [...dataBlockMap.values()].map(({ name }) => TABLE_REPORT_COLUMNS[name]);
  const needed = new Set(known.flatMap((key) => WEIGHT_OF.get(key) ?? []));
  return [...needed].filter((key) => !known.includes(key) && visible.includes(key));
};

export interface DashboardColumn {
  key: string;
  name: string;
}

/** Returns the columns for the cards of a dashboard, as far as the reports have them. */
export const columnsOf = (cards: readonly DashboardDetail[]): DashboardColumn[] => {
  const columns = cards.flatMap((card) => {
    const block = dataBlockMap.get(card?.dataBlockKey);
    const key = block && !block.supportItems && TABLE_REPORT_COLUMNS[block.name];
    return key ? [{ key, name: block.name }] : [];
  });
  return columns.filter(({ key }, index) => columns.findIndex((other) => other.key === key) === index);
};

/** A row with a value for each column, and its child rows. */
export interface DashboardRow {
  key: string;
  name: string;
  values: ReportValue[];
  children?: DashboardRow[];
}

/** Returns the branches as children of their regions. Branches of an unknown region are on the top level. */
export function underRegions(
  branches: readonly (DashboardRow & { region: unknown })[],
  regions: readonly BranchRegion[],
  columns: readonly string[],
): DashboardRow[] {
  const rowOf = new Map<number, Required<DashboardRow>>();
  for (const { branchRegionNum: num, branchRegionName: name } of regions) {
    const children: DashboardRow[] = branches.filter(({ region }) => Number(region) === num);
    if (children.length) rowOf.set(num, { key: `region/${num}`, name, values: [], children });
  }
  const top: Required<DashboardRow>[] = [];
  for (const { branchRegionNum, parentRegionNum } of regions) {
    const row = rowOf.get(branchRegionNum);
    if (row) (rowOf.get(parentRegionNum ?? 0)?.children ?? top).push(row);
  }
  const total = (row: DashboardRow): DashboardRow => {
    if (!row.children) return row;
    const children = row.children.map(total);
    const below = (place: number) => children.map((child) => child.values[place]);
    const values = columns.map((column, i) => {
      const weight = WEIGHT_OF.get(column);
      return weight ? (averageOf(below(i), below(columns.indexOf(weight))) ?? '--') : sum(below(i));
    });
    return { ...row, children, values };
  };
  return [...branches.filter(({ region }) => !rowOf.has(Number(region))), ...top.map(total)];
}

const shown = (value: ReportValue, column: string): string => {
  if (typeof value !== 'number') return String(value ?? '');
  return RATIOS.includes(column) ? `${formatNumberWithCommas(product(value, 100))}%` : formatNumberWithCommas(value);
};

/** Returns the visible rows. The branches of an open region follow it. */
export const figureTableRows = (
  rows: readonly DashboardRow[],
  columns: readonly string[],
  open: ReadonlySet<string>,
): TableRow[] =>
  rowsInSight(rows, open, ({ key, name, values, children }, level) => ({
    key,
    name,
    cells: columns.map((column, i) => shown(values[i], column)),
    level: children ? (level + 1) % 3 : level,
  }));
