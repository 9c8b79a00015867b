import type { LoadedPages } from '#/components/list/loadedPages';
import { renewedRows, withoutDoubles } from '#/components/list/rowRecords';

/**
 * Asks once more for the pages that are shown. The rows stay until all of them are here, and for good when one fails.
 * What the user waits for goes first, and the renewal starts after it.
 */
export function createRenewal<Item>(pages: LoadedPages<Item>, onRenewed: (lacksNext: boolean) => void) {
  /** The renewal that is under way, or waits for what the user has asked for. */
  let current: object | undefined;

  async function renew() {
    if (pages.options.disabled || !pages.hasStarted()) return;
    const own = {};
    current = own;
    if (pages.isBusy()) return;
    const answers = await Promise.all(Array.from({ length: pages.state.page }, (_, i) => pages.load(i + 1, true)));
    if (current !== own || pages.isBusy()) return;
    current = undefined;
    if (answers.some((answer) => !answer || answer.failure)) return;
    const { keyOf, onLoadEnd } = pages.options;
    const known = pages.shown() ?? [];
    const found = answers.flatMap((answer) => answer!.records);
    const records = renewedRows(known, keyOf ? withoutDoubles(found, keyOf) : found, keyOf);
    const before = pages.state.loadMore;
    const { loadMore } = answers.at(-1)!;
    onLoadEnd?.();
    pages.keep(records, { network: true, errorMessage: '', loadMore });
    // The platform's list reports its end again only after its height has changed.
    onRenewed(loadMore === 'possible' && before !== 'possible' && records.length === known.length);
  }

  return {
    renew,
    /** For changes of the rows: a renewal that began before them doesn't know them. */
    renewAgain: () => void (current && renew()),
    drop() {
      current = undefined;
    },
  };
}
