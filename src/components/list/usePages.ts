import { useEffect, useLayoutEffect, useState } from 'react';

export interface PageQuery {
  /** Counted from 1. */
  page: number;
  limit: number;
}

export interface PagesOptions<Item> {
  /** Loads one page. One with fewer records than `limit` is the last. */
  fetch: (query: PageQuery) => Promise<readonly Item[] | undefined>;
  limit: number;
  /** Reloads are ignored. */
  disabled: boolean;
  /** Records to show in place of those loaded. */
  data?: readonly Item[];
  /** The owner keeps the records: it gets all of them after each page and hands them back as `data`. */
  onChange?: (records: Item[]) => void;
  /** The first page has arrived, or failed. */
  onLoadEnd?: () => void;
  /** Tells the records apart. Without it each gets an `_id`. */
  keyOf?: (item: Item, index: number) => string;
}

interface LoadMoreState<Item> {
  loading: boolean;
  refreshing: boolean;
  /** Whether more pages may follow. */
  loadMore: 'possible' | 'running' | 'failed' | 'end';
  /** The last page that brought records. */
  page: number;
  data?: readonly Item[];
  /** False after a request that found no network. */
  network: boolean;
  errorMessage: string;
  /** Counts the reloads after which the rows start from the top again. */
  starts: number;
}

interface Failure {
  message?: string;
  response?: { data?: { msg?: string } };
}

const describe = (error: unknown): Pick<LoadMoreState<unknown>, 'network' | 'errorMessage'> => {
  if (error === 'Network Error') return { network: false, errorMessage: '' };
  const { message, response } = (error ?? {}) as Failure;
  return { network: true, errorMessage: message || response?.data?.msg || '' };
};

let lastId = 0;
const withId = <Item>(record: Item): Item => {
  lastId += 1;
  return { ...record, _id: String(lastId) };
};

const at = (record: unknown, path: string): unknown =>
  path.split('.').reduce<unknown>((value, key) => (value as Record<string, unknown> | undefined)?.[key], record);

/**
 * New documents push known ones to the next page, where they arrive once more: the later record takes the place of the
 * earlier one.
 */
function withoutDoubles<Item>(records: readonly Item[], keyOf: (item: Item, index: number) => string): Item[] {
  const byKey = new Map<string, Item>();
  for (const [index, record] of records.entries()) byKey.set(keyOf(record, index), record);
  return [...byKey.values()];
}

const initialState: LoadMoreState<never> = {
  loading: false,
  refreshing: false,
  loadMore: 'end',
  page: 1,
  network: true,
  errorMessage: '',
  starts: 0,
};

function createPages<Item>() {
  let options: PagesOptions<Item>;
  let publish: (state: LoadMoreState<Item>) => void;
  let gone = false;
  let lastFetchId = 0;
  /** Records removed since the last page. The back office has moved the following ones up by as many. */
  let removed = 0;
  let state: LoadMoreState<Item> = initialState;

  const change = (changes: Partial<LoadMoreState<Item>>) => {
    state = { ...state, ...changes };
    publish(state);
  };
  const shown = () => options.data ?? state.data;

  /** Undefined when a reload has overtaken the request or the list is gone. */
  const getData = async (page: number) => {
    const fetchId = lastFetchId;
    const { fetch, limit } = options;
    let records: readonly Item[] = [];
    let failure: ReturnType<typeof describe> | undefined;
    try {
      records = (await fetch({ page, limit })) ?? [];
    } catch (error) {
      failure = describe(error);
    }
    if (gone || fetchId !== lastFetchId) return;
    const loadMore = records.length < limit ? ('end' as const) : ('possible' as const);
    return { records: options.keyOf ? [...records] : records.map(withId), loadMore, failure };
  };

  /** Either the owner keeps the records or the list does. */
  const keep = (records: Item[], changes: Partial<LoadMoreState<Item>>) => {
    if (options.onChange) {
      change(changes);
      options.onChange(records);
    } else {
      change({ ...changes, data: records });
    }
  };

  const loadNext = async () => {
    const { loading, refreshing, loadMore } = state;
    if (loading || refreshing || (loadMore !== 'possible' && loadMore !== 'failed')) return;
    change({ loadMore: 'running' });
    const { limit } = options;
    const gap = removed;
    const again = Math.ceil(gap / limit);
    const page = state.page + 1 - again;
    const answer = await getData(page);
    if (!answer) return;
    if (answer.failure) return change({ loadMore: 'failed' });
    removed -= gap;
    const { records, loadMore: next } = answer;
    const known = shown() ?? [];
    const joined = options.keyOf
      ? withoutDoubles([...known, ...records], options.keyOf)
      : [...known, ...records.slice(again * limit - gap)];
    keep(joined, { loadMore: next, page: records.length ? page : state.page });
    // A page that has added nothing doesn't move the end, so nobody would ask for the next one.
    if (joined.length === known.length) await loadNext();
  };

  return {
    update(...latest: [typeof options, typeof publish]) {
      [options, publish] = latest;
    },
    mount() {
      gone = false;
      return () => {
        gone = true;
      };
    },
    shown,

    async reload(mode: number = 0) {
      if (options.disabled) return;
      lastFetchId += 1;
      removed = 0;
      change({
        [mode === 0 ? 'loading' : 'refreshing']: true,
        loadMore: 'possible',
        errorMessage: '',
        network: true,
      });
      const answer = await getData(1);
      if (!answer) return;
      options.onLoadEnd?.();
      keep(answer.records, {
        ...answer.failure,
        page: 1,
        loadMore: answer.loadMore,
        starts: state.starts + Number(state.loading),
        loading: false,
        refreshing: false,
      });
    },

    loadNext,
    /** After a failure the next page waits until it is asked for. */
    reachEnd: () => void (state.loadMore === 'possible' && loadNext()),

    /** These change the list's own records, never those of the owner. */
    remove(item: Item) {
      if (!state.data?.includes(item)) return;
      removed += 1;
      change({ data: state.data.filter((record) => record !== item) });
    },
    replace(index: number, item: Item) {
      const { data } = state;
      if (!data || !(index in data)) return;
      change({ data: data.map((record, place) => (place === index ? sameRow(record, item) : record)) });
    },
    merge(items: readonly Item[], path: string) {
      const merged = [...(state.data ?? [])];
      const places = new Map(merged.map((record, index) => [at(record, path), index]));
      for (const item of items) {
        const key = at(item, path);
        const place = places.get(key);
        if (place === undefined) {
          places.set(key, merged.length);
          merged.push(options.keyOf ? item : withId(item));
        } else {
          merged[place] = sameRow(merged[place]!, item);
        }
      }
      change({ data: merged });
    },
  };

  /** A record that takes another's place takes its row too, unless it has one of its own. */
  function sameRow(before: Item, item: Item): Item {
    if (options.keyOf || '_id' in (item as object)) return item;
    return { ...item, _id: (before as { _id?: string })._id };
  }
}

/** The records of a list that arrive page by page. An answer that a later reload has overtaken is dropped. */
export function usePages<Item>(options: PagesOptions<Item>) {
  const [pages] = useState(() => createPages<Item>());
  const [state, setState] = useState<LoadMoreState<Item>>(initialState);
  useLayoutEffect(() => pages.update(options, setState));
  useEffect(() => pages.mount(), [pages]);
  return { pages, state };
}
