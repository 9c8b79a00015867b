import type { PageQuery } from '#/components/list/loadedPages';
import type {
  ColumnSort,
  Report,
  ReportFilter,
  ReportGroup,
  ReportParams,
  ReportQuestion,
} from '#/trade/report/report';
import { present, type ReportRequest } from '#/trade/report/reportService';

export interface Layers extends ReportQuestion {
  page?: PageQuery;
  group?: Pick<ReportGroup, 'params'>;
  sort?: ColumnSort;
}

/** What a question is narrowed by. A report with a request of its own sends all of it, too. */
export const paramsOf = ({ otherParams, params, filters }: Omit<ReportQuestion, 'query'>): ReportParams => ({
  ...present(otherParams),
  ...present(params),
  ...present(filters),
});

/**
 * What a report is asked for. Where two layers name the same field, the later one wins, in this order: a row that was
 * pressed narrows the branches of the bar, and a column that is sorted by carries the direction.
 */
export const reportRequest = (
  { query: { start, end, type, branches }, page, group, sort, ...narrowed }: Layers,
  { namesOrder }: Pick<Report, 'namesOrder'> = {},
): ReportRequest => ({
  start,
  end,
  type,
  branchNums: branches.map(({ branchNum }) => branchNum),
  ...(page && { OFFSET: page.page > 1 ? (page.page - 1) * page.limit : 0 }),
  ...(page && Number.isFinite(page.limit) && { LIMIT: page.limit }),
  ...paramsOf(narrowed),
  ...present(group?.params),
  ...(sort && { [sort[0]]: sort[1] }),
  ...(sort && namesOrder && { sortField: sort[0], sortType: sort[1] }),
});

/** The order of rows as services other than the table reports take it. */
export interface SortForm {
  sortField: string;
  sortType: '' | 'asc' | 'desc';
}

/** The order of rows as reports ask for it; empty texts until the rows are ordered. */
export const sortForm = (sort: ColumnSort | undefined): SortForm =>
  sort ? { sortField: sort[0], sortType: sort[1] === 'ASC' ? 'asc' : 'desc' } : { sortField: '', sortType: '' };

interface Chosen {
  label?: unknown;
  value?: unknown;
}

function sent({ labelValue, isLocal }: ReportFilter, value: unknown): unknown {
  if (isLocal) return undefined;
  if (value === true) return 'TRUE';
  if (Array.isArray(value)) return value.length ? value.map((each: Chosen) => each.value) : undefined;
  if (value && typeof value === 'object') return labelValue ? (value as Chosen).label : (value as Chosen).value;
  return value === false || value === '' || value === null ? undefined : value;
}

/**
 * What the screen before has handed over, but for the filters that this screen has too: its panel shows what counts, also
 * when nothing is chosen there. Columns that are hidden from the user can't be asked for this way either.
 */
export const handedOver = (
  given: ReportParams = {},
  filters: readonly ReportFilter[] = [],
  isHidden: (name: string) => boolean = () => false,
): ReportParams =>
  Object.fromEntries(
    Object.entries(given).filter(([name]) => !isHidden(name) && !filters.some(({ key }) => key === name)),
  );

/** The chosen values of filters as they are sent. What isn't chosen is left out; 0 is a choice. */
export const sentFilters = (filters: readonly ReportFilter[], values: ReportParams): ReportParams =>
  Object.fromEntries(
    filters.flatMap((filter) => {
      const value = sent(filter, values[filter.key]);
      return value === undefined ? [] : [[filter.key, value]];
    }),
  );
