import { useEffect, useLayoutEffect, useState } from 'react';
import { isSameRecord } from '#/services/documents/changes';
import { messageOf } from '#/services/http/reply';

export interface PageQuery {
  /** Counted from 1. */
  page: number;
  limit: number;
}

interface PagesOptions<Item> {
  /** Loads one page. One with fewer records than `limit` is the last. A renewal repeats the last question. */
  fetch: (query: PageQuery, isRenewal?: true) => Promise<readonly Item[] | undefined>;
  limit: number;
  /** Reloads are ignored. */
  disabled: boolean;
  /** Records to show in place of those loaded. */
  data?: readonly Item[];
  /** Receives all records after each page, for owners that store them and pass them back as `data`. */
  onChange?: (records: Item[]) => void;
  /** Called when the first page has arrived or failed, and when a renewal takes its place. */
  onLoadEnd?: () => void;
  /** Returns the key of a record. Without it each record gets an `_id`. */
  keyOf?: (item: Item, index: number) => string;
}

interface LoadMoreState<Item> {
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
  const said = error instanceof Error ? messageOf(error) : message;
  return { network: true, errorMessage: said || response?.data?.msg || '' };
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
  /** The renewal that is under way, or waits for what the user has asked for. */
  let renewal: object | undefined;
  let state: LoadMoreState<Item> = initialState;

  const change = (changes: Partial<LoadMoreState<Item>>) => {
    state = { ...state, ...changes };
    publish(state);
  };
  const shown = () => options.data ?? state.data;

  /** Resolves to undefined when a reload was started meanwhile or the list was unmounted. */
  const getData = async (page: number, isRenewal?: true) => {
    const fetchId = lastFetchId;
    const { fetch, limit } = options;
    let records: readonly Item[] = [];
    let failure: ReturnType<typeof describe> | undefined;
    try {
      records = (await (isRenewal ? fetch({ page, limit }, isRenewal) : fetch({ page, limit }))) ?? [];
    } catch (error) {
      failure = describe(error);
    }
    if (gone || fetchId !== lastFetchId) return;
    const loadMore = records.length < limit ? ('end' as const) : ('possible' as const);
    return { records: options.keyOf ? [...records] : records.map(withId), loadMore, failure };
  };

  /** Records are stored by the owner or by the list. */
  const keep = (records: Item[], changes: Partial<LoadMoreState<Item>>) => {
    if (options.onChange) {
      change(changes);
      options.onChange(records);
    } else {
      change({ ...changes, data: records });
    }
  };

  const isBusy = () => state.loading || state.refreshing || state.loadMore === 'running';

  /** Records that have come back as they were stay the same objects, so that their rows aren't drawn again. */
  const renewed = (records: readonly Item[]): Item[] => {
    const known = shown() ?? [];
    const { keyOf } = options;
    const byKey = keyOf && new Map(known.map((record, index) => [keyOf(record, index), record]));
    return records.map((record, index) => {
      const before = byKey ? byKey.get(keyOf!(record, index)) : known[index];
      if (before === undefined) return record;
      const row = byKey ? record : { ...record, _id: (before as { _id?: string })._id };
      return isSameRecord(before, row) ? before : row;
    });
  };

  /**
   * Asks once more for the pages that are shown. The rows stay until all of them are here, and for good when one fails.
   * What the user waits for goes first, and the renewal starts after it.
   */
  const renew = async () => {
    if (options.disabled || lastFetchId === 0) return;
    const request = {};
    renewal = request;
    if (isBusy()) return;
    const pages = Array.from({ length: state.page }, (_, index) => getData(index + 1, true));
    const answers = await Promise.all(pages);
    if (renewal !== request || isBusy()) return;
    renewal = undefined;
    const found: Item[] = [];
    for (const answer of answers) {
      if (!answer || answer.failure) return;
      found.push(...answer.records);
    }
    const records = renewed(options.keyOf ? withoutDoubles(found, options.keyOf) : found);
    removed = 0;
    options.onLoadEnd?.();
    keep(records, {
      network: true,
      errorMessage: '',
      // The platform's list reports its end again only after its height has changed.
      loadMore: records.length === shown()?.length ? state.loadMore : answers.at(-1)!.loadMore,
    });
  };
  /** For changes of the rows: a renewal that began before them doesn't know them. */
  const renewAgain = () => void (renewal && renew());
  const changeOwn = (data: readonly Item[]) => {
    change({ data });
    renewAgain();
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
    if (answer.failure) {
      change({ loadMore: 'failed' });
      return renewAgain();
    }
    removed -= gap;
    const { records, loadMore: next } = answer;
    const known = shown() ?? [];
    const joined = options.keyOf
      ? withoutDoubles([...known, ...records], options.keyOf)
      : [...known, ...records.slice(again * limit - gap)];
    keep(joined, { loadMore: next, page: records.length ? page : state.page });
    // A page that added no rows doesn't change the height, so the platform's list would not report its end again.
    if (joined.length === known.length && next === 'possible') return loadNext();
    renewAgain();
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
      renewal = undefined;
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
      renewAgain();
    },

    renew,
    loadNext,
    /** After a failure the next page is loaded by a press on the footer. */
    reachEnd: () => void (state.loadMore === 'possible' && loadNext()),

    /** These functions change the list's own records, not those stored by an owner. */
    remove(item: Item) {
      if (!state.data?.includes(item)) return;
      removed += 1;
      changeOwn(state.data.filter((record) => record !== item));
    },
    replace(index: number, item: Item) {
      const { data } = state;
      if (!data || !(index in data)) return;
      changeOwn(data.map((record, place) => (place === index ? sameRow(record, item) : record)));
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
      changeOwn(merged);
    },
  };

  /** A replacing record keeps the `_id` of the replaced one, unless it has its own. */
  function sameRow(before: Item, item: Item): Item {
    if (options.keyOf || '_id' in (item as object)) return item;
    return { ...item, _id: (before as { _id?: string })._id };
  }
}

/** The paged records of a list. Answers to requests before the latest reload are dropped. */
export function usePages<Item>(options: PagesOptions<Item>) {
  const [pages] = useState(() => createPages<Item>());
  const [state, setState] = useState<LoadMoreState<Item>>(initialState);
  useLayoutEffect(() => pages.update(options, setState));
  useEffect(() => pages.mount(), [pages]);
  return { pages, state };
}
