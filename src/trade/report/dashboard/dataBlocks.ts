import { backOffice } from '#/services/http/calls';
import { sum } from '#/services/numbers/round';
import { buildTree } from '#/services/platform/tree';
import { averageOf, isAverage, isStock, WEIGHTS } from '#/trade/report/dashboard/averages';
import { dataBlockMap } from '#/trade/report/dashboard/grantedBlocks';
import { type DatedEntry, formatComparison } from '#/trade/report/shaping';
import { ofBranches } from '#/trade/report/summaries';

const report = backOffice('/vireon-report/cloud/v2/report', 'content');

// Values

export interface DataBlockForm {
  /** Branch numbers joined by ",". */
  branchNums: string;
  dateFrom: string;
  dateTo: string;
  dateRange: '天' | '周' | '月' | '自定义';
  /** Also returns the compared period. */
  queryMonth?: true;
  dataBlockKey?: number;
  /** The other blocks of the group. */
  refDataBlockKeys?: string;
  /** For blocks of goods, joined by ",". */
  dataBlockKeys?: string;
  categoryCode?: string;
  itemNum?: number;
}

/** A figure of the report service, which has separate fields for whole numbers and others. Without them it is 0. */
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

/** A block found by a search, with the product or category that it is limited to. */
export interface BlockSearchResult {
  dataBlockKey: number;
  dataBlockName: string;
  /** The name of the product or category. */
  name?: string;
  itemNum?: number;
  categoryCode?: string;
}
const findBlocks = report.getList<BlockSearchResult, { var: string }>('/findDataBlocks');
/** Returns the blocks that match the words and that the user may see. */
export const searchBlocks = async (words: string): Promise<BlockSearchResult[]> =>
  (await findBlocks({ var: words })).filter(({ dataBlockKey }) => dataBlockMap.has(dataBlockKey));

export const getDataBlockSummary = ofBranches(
  report.postList<DataBlockValue, DataBlockForm>('/findDataBlockSummaries', { form: true, read: byKey }),
  () => [],
);
export const getItemDataBlockSummary = ofBranches(
  report.postList<DataBlockValue, DataBlockForm>('/findItemDataBlockSummariesV2', { form: true, read: byKey }),
  () => [],
);

interface DatedValue {
  date: string | number;
  value: number;
  prevValue: number;
}

/** The greatest date that stands for an hour. Days are written as YYYYMMDD, which is larger. */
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

export const getDataBlockDateSummary = ofBranches(
  report.postList<DatedValue, DataBlockForm>('/findDataBlockDateSummaries', {
    form: true,
    write: (form) => ({ ...form, dateType: form.dateRange === '天' ? '小时' : '天' }),
    read: readDated,
  }),
  () => [],
);

/** The figure of a branch, and its rank in the period before. */
export interface BranchRank {
  branchNum: number;
  branchName: string;
  /** The branch's name for outsiders. */
  outBranchName?: string;
  compareRank: number;
  dataBlockIntValue?: number;
  dataBlockValue?: number;
}
export const getDataBlockBranchSummary = ofBranches(
  report.postList<BranchRank, DataBlockForm & { queryRank: true }>('/findDataBlockBranchSummaries', { form: true }),
  () => [],
);

/** The figure of a branch on a date, or a region with its name. */
interface BranchDateRow extends ValueRow {
  branchNum?: number;
  branchName?: string;
  branchRegionNum?: number;
  branchRegionName?: string;
  parentRegionNum?: number;
}

/** A branch or a region with a figure for each date. */
export interface BranchDateNode {
  id: number;
  name: string;
  /** Undefined for averages that can't be worked out. */
  value: readonly (number | undefined)[];
  children: BranchDateNode[];
  summary: number | undefined;
}

const findBranchDates = ofBranches(
  report.postList<BranchDateRow, DataBlockForm>('/findDataBlockBranchDateSummaries', { form: true }),
  () => [],
);

type Figures = readonly (number | undefined)[];
/** A branch or region with the figures that weight its averages. */
interface Weighted extends BranchDateNode {
  weight: Figures;
  children: Weighted[];
}

const isBranch = ({ branchNum }: BranchDateRow): boolean => branchNum !== undefined && branchNum !== null;
/** Branches and regions may have the same numbers, so their keys differ. */
const placeOf = (row: BranchDateRow): string =>
  isBranch(row) ? `branch/${row.branchNum}` : `region/${row.branchRegionNum ?? 0}`;
const figuresAt = (rows: readonly BranchDateRow[]): Map<string, number> =>
  new Map(rows.filter(isBranch).map((row) => [`${placeOf(row)}/${row.date ?? 0}`, currentOf(row)]));

/**
 * Returns the tree of regions and branches. The figures of a region are worked out from its branches, and the
 * summary from all dates.
 */
function growBranches(
  rows: readonly BranchDateRow[],
  weights: readonly BranchDateRow[] | undefined,
  together: (values: Figures, weights: Figures) => number | undefined,
  ofPeriod = together,
): { rows: BranchDateNode[]; cols: number[] } {
  const places = new Map<string, BranchDateRow>();
  for (const row of rows) if (!places.has(placeOf(row))) places.set(placeOf(row), row);
  const cols = [...new Set(rows.filter(isBranch).map(({ date }) => date ?? 0))].sort((one, other) => one - other);
  const [values, weightAt] = [figuresAt(rows), weights && figuresAt(weights)];

  const nodes = buildTree<BranchDateRow, Weighted>([...places.values()], {
    id: placeOf,
    parent: (row) => {
      const region = `region/${isBranch(row) ? row.branchRegionNum : row.parentRegionNum}`;
      // Branches of an unknown region are on the top level, so that the totals include them.
      return places.has(region) ? region : undefined;
    },
    node: (row, children) => {
      const own = (figures: Map<string, number>) => cols.map((date) => figures.get(`${placeOf(row)}/${date}`) ?? 0);
      const below = (figure: 'value' | 'weight', i: number) => children.map((child) => child[figure][i]);
      const weight = !weightAt
        ? cols.map(() => undefined)
        : children.length
          ? cols.map((_, i) => sum(below('weight', i)))
          : own(weightAt);
      const value = children.length ? cols.map((_, i) => together(below('value', i), below('weight', i))) : own(values);
      const named = isBranch(row)
        ? { id: row.branchNum!, name: row.branchName ?? '' }
        : { id: row.branchRegionNum ?? 0, name: row.branchRegionName ?? '' };
      return { ...named, value, weight, children, summary: ofPeriod(value, weight) };
    },
  });
  return { rows: nodes, cols };
}

/** Returns a figure for each branch and date. Averages also load the figure that weights them. */
export async function getDataBlockBranchDateSummary(form: DataBlockForm) {
  const { name = '' } = dataBlockMap.get(form.dataBlockKey ?? 0) ?? {};
  if (!isAverage(name)) {
    const ofPeriod = isStock(name) ? (days: Figures) => days.at(-1) : sum;
    return growBranches(await findBranchDates(form), undefined, sum, ofPeriod);
  }
  const weight = [...dataBlockMap.values()].find((block) => block.name === WEIGHTS[name]);
  const [rows, weights] = await Promise.all([
    findBranchDates(form),
    weight && findBranchDates({ ...form, dataBlockKey: weight.id }),
  ]);
  return growBranches(rows, weights, averageOf);
}
