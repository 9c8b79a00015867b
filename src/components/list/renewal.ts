import type { LoadedPages } from '#/components/list/loadedPages';
import { renewedRows, withoutDoubles } from '#/components/list/rowRecords';

/**
 * Loads the shown pages again. The old rows stay until all pages have arrived, and are called old when one fails.
 * Requests of the user go first, and the renewal starts after them.
 */
export function createRenewal<Item>(pages: LoadedPages<Item>, onRenewed: (lacksNext: boolean) => void) {
  /** The running renewal, or one that waits for a request of the user. */
  let current: object | undefined;

  async function renew() {
    if (pages.options.disabled || !pages.hasStarted()) return;
    const own = {};
    current = own;
    if (pages.isBusy()) return;
    const answers = await Promise.all(Array.from({ length: pages.state.page }, (_, i) => pages.load(i + 1, true)));
    if (current !== own || pages.isBusy()) return;
    current = undefined;
    if (answers.some((answer) => !answer)) return;
    if (answers.some((answer) => answer!.failure)) return pages.change({ isOld: true });
    const { keyOf, onLoadEnd } = pages.options;
    const known = pages.shown() ?? [];
    const found = answers.flatMap((answer) => answer!.records);
    const records = renewedRows(known, keyOf ? withoutDoubles(found, keyOf) : found, keyOf);
    const before = pages.state.loadMore;
    const { loadMore } = answers.at(-1)!;
    onLoadEnd?.();
    pages.keep(records, { network: true, errorMessage: '', isOld: false, loadMore });
    // The platform's list reports its end again only after its height has changed.
    onRenewed(loadMore === 'possible' && before !== 'possible' && records.length === known.length);
  }

  return {
    renew,
    /** Called after a change of the rows, which a running renewal doesn't include. */
    renewAgain: () => void (current && renew()),
    drop() {
      current = undefined;
    },
  };
}
