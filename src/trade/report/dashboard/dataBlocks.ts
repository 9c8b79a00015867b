import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import { sum } from '#/services/numbers/round';
import { buildTree } from '#/services/platform/tree';
import { authUserReport } from '#/services/rights/rights';
import type { Dashboard } from '#/services/session/basicData';
import { type DatedEntry, formatComparison } from '#/trade/report/shaping';

const report = backOffice('/vireon-report/cloud/v2/report', 'content');
const center = backOffice('/vireon-center/v2/report', 'content');

/** One business figure that the report service computes on demand. */
export interface DataBlockRow {
  dataBlockKey: number;
  dataBlockName: string;
  dataBlockGroup?: string;
  /** Absent for a top-level block. */
  dataBlockParentKey?: number;
  /** The block can be narrowed to one product or category. */
  supportItems?: boolean | number;
  /** The report right that grants it. */
  privilegeResourceName: string;
}

export interface DataBlockInfo {
  id: number;
  name: string;
  chart: 'line';
  supportItems: boolean;
  /** Blocks of one group can be asked for together. */
  group?: string;
  parent?: DataBlockInfo;
  children?: DataBlockInfo[];
}

export const getDataBlocks = report.getList<DataBlockRow>('/findAllDataBlocksV2');

/** The blocks that the signed-in user may see: all of them, … */
export const dataBlockMap = new Map<number, DataBlockInfo>();
/** … the top ones that stand for themselves, … */
export const dataBlocks: DataBlockInfo[] = [];
/** … and the top ones that can be narrowed to goods. */
export const itemDataBlocks: DataBlockInfo[] = [];

/** The lists are refilled in place, because other modules hold them. */
export function initDataBlocks(rows: DataBlockRow[]): void {
  dataBlockMap.clear();
  dataBlocks.length = 0;
  itemDataBlocks.length = 0;

  const granted = rows.filter(({ privilegeResourceName }) => authUserReport(privilegeResourceName));
  for (const { dataBlockKey, dataBlockName, dataBlockGroup, supportItems } of granted) {
    dataBlockMap.set(dataBlockKey, {
      id: dataBlockKey,
      name: dataBlockName,
      chart: 'line',
      supportItems: Boolean(supportItems),
      group: dataBlockGroup,
    });
  }
  for (const { dataBlockKey, dataBlockParentKey } of granted) {
    const block = dataBlockMap.get(dataBlockKey)!;
    if (!dataBlockParentKey) {
      (block.supportItems ? itemDataBlocks : dataBlocks).push(block);
      continue;
    }
    const parent = dataBlockMap.get(dataBlockParentKey);
    if (!parent) continue;
    block.parent = parent;
    parent.children = [...(parent.children ?? []), block];
  }
}

// Values

export interface DataBlockForm {
  /** Branch numbers joined by ",". */
  branchNums: string;
  dateFrom: string;
  dateTo: string;
  dateRange: '天' | '周' | '月' | '自定义';
  /** Asks for the compared period as well. */
  queryMonth: true;
  dataBlockKey?: number;
  /** The other blocks of the group. */
  refDataBlockKeys?: string;
  /** For blocks of goods, joined by ",". */
  dataBlockKeys?: string;
  categoryCode?: string;
  itemNum?: number;
}

/** A figure as the report service sends it: whole numbers and others lie in different fields. */
interface ValueRow {
  dataBlockKey?: number;
  date?: number;
  dataBlockValue?: number;
  dataBlockIntValue?: number;
  dataBlockCompareValue?: number;
  dataBlockCompareIntValue?: number;
}

export interface DataBlockValue {
  id: number;
  value: number;
  prevValue: number;
}

const currentOf = ({ dataBlockIntValue, dataBlockValue }: ValueRow): number => dataBlockIntValue || dataBlockValue || 0;
const prevValueOf = ({ dataBlockCompareIntValue, dataBlockCompareValue }: ValueRow): number =>
  dataBlockCompareIntValue || dataBlockCompareValue || 0;

const byKey = (rows: ValueRow[]): DataBlockValue[] =>
  rows.map((row) => ({ id: Number(row.dataBlockKey), value: currentOf(row), prevValue: prevValueOf(row) }));

/** A block that a search has found, with the goods or the category that it is narrowed to. */
export interface BlockSearchResult {
  dataBlockKey: number;
  dataBlockName: string;
  /** That of the goods or the category. */
  name?: string;
  itemNum?: number;
  categoryCode?: string;
}
const findBlocks = report.getList<BlockSearchResult, { var: string }>('/findDataBlocks');
/** The blocks that fit the words, as far as the user may see them. */
export const searchBlocks = async (words: string): Promise<BlockSearchResult[]> =>
  (await findBlocks({ var: words })).filter(({ dataBlockKey }) => dataBlockMap.has(dataBlockKey));

export const getDataBlockSummary = report.postList<DataBlockValue, DataBlockForm>('/findDataBlockSummaries', {
  form: true,
  read: byKey,
});
export const getItemDataBlockSummary = report.postList<DataBlockValue, DataBlockForm>('/findItemDataBlockSummariesV2', {
  form: true,
  read: byKey,
});

export interface DatedValue {
  date: string | number;
  value: number;
  prevValue: number;
}

/** Days are written YYYYMMDD, hours as they are. */
const LAST_HOUR = 99;

function readDated(rows: ValueRow[], { dateFrom, dateTo, dateRange }: DataBlockForm): DatedValue[] {
  const values = rows.map((row) => ({
    date: row.date ?? 0,
    value: currentOf(row),
    prevValue: prevValueOf(row),
  }));
  if (!values[0] || values[0].date <= LAST_HOUR) return values;

  const start = Number(dateFrom.replaceAll('-', ''));
  const figures = (dated: DatedValue[], figure: 'value' | 'prevValue'): DatedEntry[] =>
    dated.map((each) => ({ date: each.date, value: each[figure] }));
  const summary = {
    details: figures(
      values.filter(({ date }) => date >= start),
      'value',
    ),
    detailMonths: figures(
      values.filter(({ date }) => date < start),
      'prevValue',
    ),
  };
  const type = dateRange === '天' ? '日' : dateRange;
  const [series] = formatComparison(['value'], summary, dateFrom, dateTo, type, false);
  return series!.source.map(([date, prevValue, value]) => ({ date, prevValue, value }));
}

export const getDataBlockDateSummary = report.postList<DatedValue, DataBlockForm>('/findDataBlockDateSummaries', {
  form: true,
  write: (form) => ({ ...form, dateType: form.dateRange === '天' ? '小时' : '天' }),
  read: readDated,
});

/** What one branch has reached, and its place in the period before. */
export interface BranchRank {
  branchNum: number;
  branchName: string;
  /** What outsiders call it. */
  outBranchName?: string;
  compareRank: number;
  dataBlockIntValue?: number;
  dataBlockValue?: number;
}
export const getDataBlockBranchSummary = report.postList<BranchRank, DataBlockForm & { queryRank: true }>(
  '/findDataBlockBranchSummaries',
  {
    form: true,
  },
);

/** A branch's figure on one date, or the name of a region. */
interface BranchDateRow extends ValueRow {
  branchNum?: number;
  branchName?: string;
  branchRegionNum?: number;
  branchRegionName?: string;
  parentRegionNum?: number;
}

/** A branch or a region with one number per date. */
export interface BranchDateNode {
  id: number;
  name: string;
  parent?: number | '';
  value: number[];
  children: BranchDateNode[];
  summary: number;
}

/** The figures of a region are the sums of its branches. */
function growBranches(rows: BranchDateRow[] = []): { rows: BranchDateNode[]; cols: number[] } {
  interface Place {
    id: number;
    name: string;
    parent?: number;
    values: Map<number, number>;
  }
  const places = new Map<string, Place>();
  const dates = new Set<number>();
  for (const row of rows) {
    const isBranch = row.branchNum !== undefined && row.branchNum !== null;
    const place: Omit<Place, 'values'> = isBranch
      ? { id: row.branchNum!, name: row.branchName ?? '', parent: row.branchRegionNum }
      : { id: row.branchRegionNum ?? 0, name: row.branchRegionName ?? '', parent: row.parentRegionNum };
    // Branches and regions are numbered apart.
    const key = `${isBranch ? 'branch' : 'region'}/${place.id}`;
    const known = places.get(key) ?? { ...place, values: new Map() };
    places.set(key, known);
    if (!isBranch) continue;
    known.values.set(row.date ?? 0, currentOf(row));
    dates.add(row.date ?? 0);
  }

  const cols = [...dates].sort((one, other) => one - other);
  const nodes = buildTree<[string, Place], BranchDateNode>([...places], {
    id: ([key]) => key,
    parent: ([, { parent }]) => (parent ? `region/${parent}` : undefined),
    node: ([, { id, name, parent, values }], children) => {
      const value = cols.map((date, i) =>
        children.length > 0 ? sum(children.map((child) => child.value[i]!)) : (values.get(date) ?? 0),
      );
      return { id, name, parent, value, children, summary: sum(value) };
    },
  });
  return { rows: nodes, cols };
}

export const getDataBlockBranchDateSummary = report.post<{ rows: BranchDateNode[]; cols: number[] }, DataBlockForm>(
  '/findDataBlockBranchDateSummaries',
  { form: true, read: growBranches },
);

// Dashboards: users' own arrangements of data blocks

const findDashboards = center.getList<Dashboard, { appUserNum: string | number }>('/findDataBlockDashboards', {
  read: (dashboards: Dashboard[]) => dashboards.map((each) => ({ ...each, subscribe: true })),
});
export const getDashboards = (appUserNum: string | number) => findDashboards({ appUserNum });

/** A card of a dashboard: the block that it shows, and its place. */
export interface DashboardDetail {
  /** Counts the cards from 1, row by row. */
  dashboardDetailNum: number;
  dashboardId: number;
  dataBlockKey: number;
  /** Both counted from 0. */
  rowNum: number;
  columnNum: number;
  /** For blocks that are narrowed to one product or one category, which has this name. */
  itemNum?: number;
  categoryCode?: string;
  dashboardDetailName?: string;
}
type DashboardKey = { dashboardId: number };
const findDashboardDetails = center.getList<DashboardDetail, DashboardKey>('/findDataBlockDashboardDetails');
/** The cards of a dashboard, each with its place. */
export const getDashboardDetails = (dashboardId: number) => findDashboardDetails({ dashboardId });
interface DashboardQuery extends Partial<Paging> {
  appUserNum?: number;
  dashboardName?: string;
}
export const getHotDashboards = center.getList<Dashboard, DashboardQuery>('/findHotDataBlockDashboards');
export const searchDashboards = center.getList<Dashboard, DashboardQuery>('/findOtherDataBlockDashboards');

/** 0 stands for a new dashboard, which has no number yet. */
export const saveDashboard = center.post<Dashboard, Dashboard>('/saveOrUpdateDashboard', {
  write: ({ dashboardId, ...dashboard }) => (dashboardId ? { dashboardId, ...dashboard } : dashboard),
});
export const saveDashboardDetails = center.post<void, DashboardKey & { details: DashboardDetail[] }>(
  '/batchSaveDashboardDetails',
);
export const removeDashboard = center.post<void, DashboardKey>('/deleteDashboard');
export const subscribeDashboard = center.post<void, DashboardKey>('/subscribeDashboard');
export const unsubscribeDashboard = center.post<void, DashboardKey>('/cancelSubscribeDashboard');
