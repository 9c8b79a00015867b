import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { changedByBoth } from '#/documents/changedByBoth';
import { draftOf } from '#/documents/documentStore';
import { loadDraft, type Show } from '#/documents/loadDraft';
import { centerLock, type TakeLock } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { showsOthersWork } from '#/documents/takenUpAgain';
import { mayReplace, workIn } from '#/documents/unfinished';
import { PRESET } from '#/services/dates/presets';
import { changeLine } from '#/services/documents/changeLine';
import { keyWithUnit } from '#/services/documents/lineKey';
import { navigate } from '#/services/navigation/rootNavigation';
import { difference } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { getSession } from '#/services/session/session';
import { getUserInfo } from '#/services/session/userInfo';
import { $t } from '#/services/text/intl';
import { getTransferInOrder, type ReadOptions, saveTransferInReview } from '#/trade/transfer/in/chainTransferService';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { branchReviewSlice, type Review } from '#/trade/transfer/in/transferConfirm';
import {
  getBranchReviews,
  saveBranchReview,
  type TransferInCheckOrder,
} from '#/trade/transfer/review/branchReviewService';
import { isReviewed, leftToCount, reviewedCount, shareCount } from '#/trade/transfer/review/counting';
import { mergeForReview } from '#/trade/transfer/review/mergeForReview';
import { type ReviewFilter, reviewQuery, usualReviews } from '#/trade/transfer/review/reviewList';

const SCREEN = 'vio/branch-review/order';

/** Divides the counts of merged lines among their orders. */
export function splitReview({ items, orders }: Pick<Review, 'items' | 'orders'>): ReceivedOrder[] {
  const all = [...orders.values()];
  const counts = new Map<ReceivedLine, number>();
  for (const item of items) {
    const key = keyWithUnit(item);
    const parts = all.flatMap(({ details }) => details.filter((line) => keyWithUnit(line) === key));
    const shares = shareCount(
      reviewedCount(item),
      parts.map(({ itemUseQty }) => itemUseQty),
    );
    for (const [i, part] of parts.entries()) counts.set(part, shares[i]!);
  }
  return all.map((order) => ({
    ...order,
    details: order.details.map((line) => ({ ...line, checkUseQty: counts.get(line) ?? 0 })),
  }));
}

const missingLines = (items: readonly ReceivedLine[]): ReceivedLine[] =>
  items
    .filter((line) => !isReviewed(line))
    .map((line) => {
      const useQty = difference(line.itemUseQty, reviewedCount(line));
      return changeLine(line, { useQty }, { kind: 'transferReceipt' }).line;
    });

/** Returns the missing goods as one return document for each sending branch. */
export function missingBySender(review: Pick<Review, 'items' | 'orders'>): ReceivedOrder[] {
  const bySender = groupBy(splitReview(review), ({ outBranchNum }) => outBranchNum);
  return [...bySender.values()]
    .map((orders) => ({ ...orders[0]!, details: missingLines(mergeForReview(orders)) }))
    .filter(({ details }) => details.length);
}

const isExact = (line: ReceivedLine): boolean => !leftToCount(line);

/** Returns the shares of the reviewed order with their creators, as others may begin shares at the same time. */
async function findShares({ orders }: Review) {
  const [inOrderFid = ''] = orders.keys();
  const month: ReviewFilter = { ...usualReviews, date: PRESET.month };
  const shares = await getBranchReviews(1, 100, reviewQuery(inOrderFid, month));
  return alike(shares, 'orderFid', { inOrderFid }, 'creator');
}

/** Returns the counts of the lines as `itemUseQty`, the quantity field of other documents. */
const counted = (lines: readonly ReceivedLine[]) => ({
  details: lines.map((line) => ({ ...line, itemUseQty: reviewedCount(line) })),
});
const savedCounts = ({ orders }: Review) => counted(mergeForReview([...orders.values()]));

/** A review can be saved any number of times. Only a new share creates a new document. */
export const branchReviewKind: SavedKind<Review, unknown> = {
  number: {
    get: ({ multiReviewOrderFid, orders }) => multiReviewOrderFid ?? [...orders.keys()].join(','),
    set: (review, number = '') =>
      review.multiReviewOrderFid === undefined ? review : { ...review, multiReviewOrderFid: number },
  },
  find: findShares,
  checks: [
    showsOthersWork(
      readCounted,
      ({ items }) => items.map(reviewedCount),
      (held, now) => changedByBoth({ opened: savedCounts(held), held: counted(now.items), now: savedCounts(now) }),
    ),
    ({ items }) =>
      confirm(
        items.every(isExact)
          ? $t({ defaultMessage: '确认保存?' })
          : $t({ defaultMessage: '当前存在未复核完成的商品，是否确认保存?' }),
      ),
  ],
  send(review) {
    const orders = splitReview(review);
    const { multiReviewOrderFid } = review;
    if (multiReviewOrderFid === undefined) {
      return saveTransferInReview({
        transferInOrderList: orders.map(({ orderFid, details }) => ({ orderFid, details })),
      });
    }
    const [{ orderFid: inOrderFid, branchNum, details }] = orders as [ReceivedOrder];
    const user = getUserInfo(getSession().user);
    return saveBranchReview({ orderFid: multiReviewOrderFid, inOrderFid, branchNum, details, user });
  },
};

const draft = () => draftOf(branchReviewSlice);

interface Opening {
  orderFids: readonly string[];
  options: ReadOptions;
  lock?: TakeLock;
  /** The number of a share in a review by several people. */
  share?: string;
}

const readOrders = (orderFids: readonly string[], options: ReadOptions) =>
  Promise.all(orderFids.map((orderFid) => getTransferInOrder(orderFid, { queryParentItemBarcode: true, ...options })));

/** Reads the orders, sorted by number, and stores them as the review. */
async function load({ orderFids, options, lock, share }: Opening): Promise<void> {
  const { reducer, actions, initialState } = branchReviewSlice;
  await loadDraft({
    slice: branchReviewSlice,
    lock,
    screens: [SCREEN],
    read: async () => {
      const orders = await readOrders([...orderFids].sort(), options);
      return reducer(initialState, actions.setState({ orders, storage: false, multiReviewOrderFid: share }));
    },
  });
}

/**
 * Returns the lock of an unsaved review: that of its orders or of its share. New shares have none, as several users may
 * begin one for the same order.
 */
function lockOf({ multiReviewOrderFid, orders }: Review): TakeLock | undefined {
  if (multiReviewOrderFid === undefined) return centerLock('调入单', [...orders.keys()].join(','));
  return multiReviewOrderFid ? centerLock('复核单', multiReviewOrderFid) : undefined;
}

/** Opens the review. Orders with shares of other users are read-only. */
const showing =
  (checkOrderFids: string[]): Show =>
  () =>
    navigate(SCREEN, checkOrderFids.length ? { checkOrderFids } : {});

const sharesOf = (orders: Iterable<{ checkOrderFids?: string[] }>): string[] =>
  [...orders].flatMap(({ checkOrderFids }) => checkOrderFids ?? []);

/** Returns the review with the latest counts of others. Lines counted on this device keep their count. */
export function withCountsOfOthers(review: Review, orders: ReceivedOrder[]): Review {
  const countsOf = (lines: readonly ReceivedLine[]) =>
    new Map(lines.map((line) => [keyWithUnit(line), reviewedCount(line)]));
  const { reducer, actions } = branchReviewSlice;
  const now = reducer(review, actions.setState({ orders }));
  const [before, since] = [countsOf(mergeForReview([...review.orders.values()])), countsOf(now.items)];
  const items = review.items.map((item) => {
    const key = keyWithUnit(item);
    return reviewedCount(item) === before.get(key) ? { ...item, checkUseQty: since.get(key) } : item;
  });
  return { ...review, orders: now.orders, items };
}

async function readCounted(review: Review): Promise<Review> {
  const { multiReviewOrderFid: share, orders } = review;
  // An unsaved new share exists on this device only.
  if (share === '') return review;
  const options = share === undefined ? { findCheckOrder: true } : { multiCheck: true, checkOrderFid: share };
  return withCountsOfOthers(review, await readOrders([...orders.keys()], options));
}

/** Continues the review with its unsaved counts. */
export async function resumeBranchReview(): Promise<Show> {
  const review = draft().get();
  await loadDraft({
    slice: branchReviewSlice,
    lock: lockOf(review),
    read: () => readCounted(review),
    screens: [SCREEN],
  });
  return showing(review.multiReviewOrderFid === undefined ? sharesOf(draft().get().orders.values()) : []);
}

/** Begins another review, or continues the last one if that is `about` the same. */
async function inPlaceOfLast(about: string | undefined, begin: () => Promise<Show>): Promise<Show | undefined> {
  if (about && workIn(branchReviewSlice, draft().get())?.about === about) return resumeBranchReview();
  return (await mayReplace({ slice: branchReviewSlice })) ? begin() : undefined;
}

/** Opens orders that one user reviews alone. */
export const reviewOrders = (orderFids: readonly string[]): Promise<Show | undefined> =>
  inPlaceOfLast(orderFids.length > 1 ? undefined : orderFids[0], async () => {
    const isAlone = orderFids.length === 1;
    await load({
      orderFids,
      options: isAlone ? { findCheckOrder: true } : {},
      lock: centerLock('调入单', orderFids.join(',')),
    });
    return showing(isAlone ? sharesOf(draft().get().orders.values()) : []);
  });

/** Continues a share of a review by several people. */
export const reviewShare = ({ orderFid, inOrderFid }: TransferInCheckOrder): Promise<Show | undefined> =>
  inPlaceOfLast(orderFid, async () => {
    const options = { multiCheck: true, checkOrderFid: orderFid };
    await load({ orderFids: [inOrderFid], options, lock: centerLock('复核单', orderFid), share: orderFid });
    return showing([]);
  });

/** Opens the choice of an order for a review by several people. */
export const chooseForShare = (filter: ReviewFilter): Promise<Show | undefined> =>
  inPlaceOfLast(undefined, async () => {
    draft().dispatch(branchReviewSlice.actions.clear());
    return () => navigate('vio/branch-review/select-orders', filter);
  });

/** Begins a new share. Several users may do so at the same time, so nothing is locked. */
export const beginShare = (inOrderFid: string): Promise<Show | undefined> =>
  inPlaceOfLast(undefined, async () => {
    await load({ orderFids: [inOrderFid], options: { multiCheck: true }, share: '' });
    return showing([]);
  });
