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

/** Returns the filters and parameters of a question. Reports with their own requests send them too. */
export const paramsOf = ({ otherParams, params, filters }: Omit<ReportQuestion, 'query'>): ReportParams => ({
  ...present(otherParams),
  ...present(params),
  ...present(filters),
});

/**
 * Returns the request for a report. Later fields replace earlier ones: a pressed row replaces the branches of the bar,
 * and a sorted column sets the direction.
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

/** The order of rows in the form of other services than the report service. */
export interface SortForm {
  sortField: string;
  sortType: '' | 'asc' | 'desc';
}

/** Returns the order of rows as reports send it, or empty texts without an order. */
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
 * Returns the parameters given by the screen before, without hidden columns. Filters that this screen has itself are
 * also left out, so that only its own panel counts.
 */
export const handedOver = (
  given: ReportParams = {},
  filters: readonly ReportFilter[] = [],
  isHidden: (name: string) => boolean = () => false,
): ReportParams =>
  Object.fromEntries(
    Object.entries(given).filter(([name]) => !isHidden(name) && !filters.some(({ key }) => key === name)),
  );

/** Returns the chosen values of filters as they are sent. Empty ones are left out; 0 is a choice. */
export const sentFilters = (filters: readonly ReportFilter[], values: ReportParams): ReportParams =>
  Object.fromEntries(
    filters.flatMap((filter) => {
      const value = sent(filter, values[filter.key]);
      return value === undefined ? [] : [[filter.key, value]];
    }),
  );
