import { useEffect, useLayoutEffect, useState } from 'react';
import { createLoadedPages, noPages, type PagesOptions, type PagesState } from '#/components/list/loadedPages';
import { createRenewal } from '#/components/list/renewal';
import { inRowOf, mergedRows, withoutDoubles } from '#/components/list/rowRecords';

function createPages<Item>() {
  const pages = createLoadedPages<Item>();
  /** Records removed since the last page. The back office has moved the following ones up by as many. */
  let removed = 0;
  const renewal = createRenewal(pages, (lacksNext) => {
    removed = 0;
    if (lacksNext) void loadNext();
  });

  async function reload(mode: number = 0) {
    if (pages.options.disabled) return;
    pages.startAnew();
    renewal.drop();
    removed = 0;
    const begun = { loadMore: 'possible', errorMessage: '', network: true, isOld: false } as const;
    pages.change({ ...begun, [mode === 0 ? 'loading' : 'refreshing']: true });
    const answer = await pages.load(1);
    if (!answer) return;
    const { records, loadMore, failure } = answer;
    const starts = pages.state.starts + Number(pages.state.loading);
    pages.options.onLoadEnd?.();
    pages.keep(records, { ...failure, page: 1, loadMore, starts, loading: false, refreshing: false });
    renewal.renewAgain();
  }

  async function loadNext(): Promise<void> {
    if (pages.isBusy() || pages.state.loadMore === 'end') return;
    pages.change({ loadMore: 'running' });
    const { limit, keyOf } = pages.options;
    const gap = removed;
    const again = Math.ceil(gap / limit);
    const page = pages.state.page + 1 - again;
    const answer = await pages.load(page);
    if (!answer) return;
    if (answer.failure) {
      pages.change({ loadMore: 'failed' });
      return renewal.renewAgain();
    }
    removed -= gap;
    const { records, loadMore } = answer;
    const known = pages.shown() ?? [];
    const joined = keyOf
      ? withoutDoubles([...known, ...records], keyOf)
      : [...known, ...records.slice(again * limit - gap)];
    pages.keep(joined, { loadMore, page: records.length ? page : pages.state.page });
    // A page that added no rows doesn't change the height, so the platform's list would not report its end again.
    if (joined.length === known.length && loadMore === 'possible') return loadNext();
    renewal.renewAgain();
  }

  const changeOwn = (data: readonly Item[]) => {
    pages.change({ data });
    renewal.renewAgain();
  };

  return {
    update: pages.update,
    mount() {
      const leave = pages.mount();
      // Answers that came while the list was in a hidden tab were dropped.
      if (pages.isBusy()) void reload();
      return leave;
    },
    shown: pages.shown,
    reload,
    renew: renewal.renew,
    /** Loads old rows again on request. They stay, as the user may still be offline. */
    renewOld() {
      pages.change({ isOld: false });
      void renewal.renew();
    },
    loadNext,
    /** After a failure the next page is loaded by a press on the footer. */
    reachEnd: () => void (pages.state.loadMore === 'possible' && loadNext()),

    /** These functions change the list's own records, not those stored by an owner. */
    remove(item: Item) {
      const { data } = pages.state;
      if (!data?.includes(item)) return;
      removed += 1;
      changeOwn(data.filter((record) => record !== item));
    },
    replace(index: number, item: Item) {
      const { data } = pages.state;
      if (!data || !(index in data)) return;
      changeOwn(data.map((record, place) => (place === index ? inRowOf(record, item, pages.options.keyOf) : record)));
    },
    merge: (items: readonly Item[], path: string) =>
      changeOwn(mergedRows(pages.state.data ?? [], items, path, pages.options.keyOf)),
  };
}

/** The paged records of a list. Answers to requests before the latest reload are dropped. */
export function usePages<Item>(options: PagesOptions<Item>) {
  const [pages] = useState(() => createPages<Item>());
  const [state, setState] = useState<PagesState<Item>>(noPages);
  useLayoutEffect(() => pages.update(options, setState));
  useEffect(() => pages.mount(), [pages]);
  return { pages, state };
}
