import { asToldBefore } from '#/components/filter/getDuration';
import { type KeyOf, withId, withoutDoubles } from '#/components/list/rowRecords';
import { messageOf } from '#/services/http/reply';

export interface PageQuery {
  /** Counted from 1. */
  page: number;
  limit: number;
}

export interface PagesOptions<Item> {
  /** Loads one page. A page with fewer records than `limit` is the last. A renewal repeats the last query. */
  fetch: (query: PageQuery, isRenewal?: true) => Promise<readonly Item[] | undefined>;
  limit: number;
  /** Reloads are ignored. */
  disabled: boolean;
  /** Records to show in place of those loaded. */
  data?: readonly Item[];
  /** Receives all records after each page, for owners that store them and pass them back as `data`. */
  onChange?: (records: Item[]) => void;
  /** Called when the first page has loaded or failed, and when a renewal replaces it. */
  onLoadEnd?: () => void;
  keyOf?: KeyOf<Item>;
}

export interface PagesState<Item> {
  loading: boolean;
  refreshing: boolean;
  /** The state of the next page. */
  loadMore: 'possible' | 'running' | 'failed' | 'end';
  /** The last page that brought records. */
  page: number;
  data?: readonly Item[];
  /** False after a request that found no network. */
  network: boolean;
  errorMessage: string;
  /** The rows couldn't be renewed, so they may differ from those of the back office. */
  isOld: boolean;
  /** Counts the reloads after which the rows start from the top again. */
  starts: number;
}

export const noPages: PagesState<never> = {
  loading: false,
  refreshing: false,
  loadMore: 'end',
  page: 1,
  network: true,
  errorMessage: '',
  isOld: false,
  starts: 0,
};

interface Failure {
  message?: string;
  response?: { data?: { msg?: string } };
}

const describe = (error: unknown): Pick<PagesState<unknown>, 'network' | 'errorMessage'> => {
  if (error === 'Network Error') return { network: false, errorMessage: '' };
  const { message, response } = (error ?? {}) as Failure;
  const said = error instanceof Error ? messageOf(error) : message;
  return { network: true, errorMessage: said || response?.data?.msg || '' };
};

/** The loaded pages of a list, and how it loads further ones. */
export type LoadedPages<Item> = ReturnType<typeof createLoadedPages<Item>>;
export function createLoadedPages<Item>() {
  let publish: (state: PagesState<Item>) => void;
  let isGone = false;
  /** Counts the reloads. Answers to requests before the latest one are dropped. */
  let starts = 0;

  const pages = {
    options: undefined as unknown as PagesOptions<Item>,
    state: noPages as PagesState<Item>,
    update(options: PagesOptions<Item>, tell: typeof publish) {
      pages.options = options;
      publish = tell;
    },
    mount() {
      isGone = false;
      return () => {
        isGone = true;
      };
    },
    startAnew() {
      starts += 1;
    },
    hasStarted: () => starts > 0,
    isBusy: () => pages.state.loading || pages.state.refreshing || pages.state.loadMore === 'running',
    shown: () => pages.options.data ?? pages.state.data,

    change(changes: Partial<PagesState<Item>>) {
      pages.state = { ...pages.state, ...changes };
      publish(pages.state);
    },
    /** Records are stored by the owner or by the list. */
    keep(records: Item[], changes: Partial<PagesState<Item>>) {
      const { onChange } = pages.options;
      pages.change(onChange ? changes : { ...changes, data: records });
      onChange?.(records);
    },

    /** Resolves to undefined when a reload was started meanwhile or the list was unmounted. */
    async load(page: number, isRenewal?: true) {
      const asked = starts;
      const { fetch, limit, keyOf } = pages.options;
      let records: readonly Item[] = [];
      let failure: ReturnType<typeof describe> | undefined;
      try {
        const ask = () => (isRenewal ? fetch({ page, limit }, isRenewal) : fetch({ page, limit }));
        records = (await (isRenewal || page > 1 ? asToldBefore(ask) : ask())) ?? [];
      } catch (error) {
        failure = describe(error);
      }
      if (isGone || asked !== starts) return;
      const loadMore = records.length < limit ? ('end' as const) : ('possible' as const);
      return { records: keyOf ? withoutDoubles(records, keyOf) : records.map(withId), loadMore, failure };
    },
  };
  return pages;
}
