import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';
import { branchReviewSlice } from '#/trade/transfer/in/transferConfirm';
import { missingBySender, splitReview, withCountsOfOthers } from '#/trade/transfer/review/branchReview';
import {
  counted,
  isOvercounted,
  isReviewed,
  type ReviewedLine,
  reviewedLinesOfTab,
  shareCount,
} from '#/trade/transfer/review/counting';
import { bindPlainSession } from '#test/wire';

beforeEach(() => bindPlainSession());

const line = (itemNum: number, itemUseQty: number, checkUseQty?: number, more: Partial<ReceivedLine> = {}) =>
  ({
    itemNum,
    itemUseQty,
    itemQty: itemUseQty * 6,
    checkUseQty,
    itemUseUnit: '箱',
    itemUseRate: 6,
    itemPrice: 2,
    ...more,
  }) as ReceivedLine;

test('what was counted comes first, unless the user goes through the whole list', () => {
  const lines: ReviewedLine[] = [line(1, 2), line(2, 2.5, 3), line(3, 1, 1)];
  const numbers = (all: ReviewedLine[]) => all.map(({ itemNum, checkUseQty }) => [itemNum, checkUseQty]);
  expect(numbers(counted(lines, lines[2]!, 0))[0]).toEqual([3, 0]);
  expect(numbers(counted(lines, lines[2]!, 0, true))[2]).toEqual([3, 0]);
  // Lines with more than the sent quantity stand first, as the user has to check them.
  expect(numbers(reviewedLinesOfTab([lines[2]!, lines[1]!], 'reviewed'))).toEqual([
    [2, 3],
    [3, 1],
  ]);
  expect(numbers(reviewedLinesOfTab(lines, 'open'))).toEqual([[1, undefined]]);
  // 5 of 24 and 16 of 24, as users type them.
  const parts = [line(4, 0.208333333333333, 0.208), line(5, 0.666666666666667, 0.667)];
  expect(parts.map((part) => [isReviewed(part), isOvercounted(part)])).toEqual([
    [true, false],
    [true, false],
  ]);
});

test.each([
  [3, [2, 4], [2, 1]],
  [7, [2, 4], [2, 5]],
  [0, [2, 4], [0, 0]],
  [0.3, [0.1, 0.2], [0.1, 0.2]],
])('a count of %p for %j is shared as %j', (count, quantities, shares) => {
  expect(shareCount(count, quantities)).toEqual(shares);
});

test('the counts of a batch go back to the orders, and what is missing is sent back in base units, too', () => {
  const order = (orderFid: string, ...details: ReceivedLine[]) => ({ orderFid, details }) as ReceivedOrder;
  const orders = [order('A', line(1, 2), line(2, 5)), order('B', line(1, 4), line(1, 1, 0, { itemUseUnit: '个' }))];
  const { reducer, actions } = branchReviewSlice;
  const review = reducer(undefined, actions.setState({ orders }));
  const items = review.items.map((item) => ({ ...item, checkUseQty: item.itemNum === 1 ? 3 : 1 }));
  expect(splitReview({ ...review, items }).map(({ details }) => details.map(({ checkUseQty }) => checkUseQty))).toEqual(
    [
      [2, 1],
      [1, 3],
    ],
  );
  const missing = (given: typeof review) => missingBySender(given).map(({ details }) => details);
  expect(missing({ ...review, items })).toMatchObject([
    [
      { itemNum: 1, itemUseQty: 3, itemQty: 18, itemMoney: 36 },
      { itemNum: 2, itemUseQty: 4, itemQty: 24, itemMoney: 48 },
    ],
  ]);
  // No pieces of the first goods were found, in either order.
  expect(missing(review)[0]![0]).toMatchObject({ itemNum: 1, itemUseQty: 6, itemQty: 36, itemMoney: 72 });
  // Goods of another sending branch are returned to that branch.
  const [first, second] = orders;
  const mixed = reducer(undefined, actions.setState({ orders: [first!, { ...second!, outBranchNum: 12 }] }));
  expect(missing({ ...mixed, items })).toMatchObject([
    [{ itemNum: 2, itemUseQty: 4 }],
    [{ itemNum: 1, itemUseQty: 3, itemQty: 18 }],
  ]);
});

test('whoever goes on with a review keeps what others have counted of other lines', () => {
  const order = (...details: ReceivedLine[]) => [{ orderFid: 'A', details }] as ReceivedOrder[];
  const { reducer, actions } = branchReviewSlice;
  const begun = reducer(undefined, actions.setState({ orders: order(line(1, 5), line(2, 5), line(3, 5, 1)) }));
  const review = reducer(begun, actions.setItem({ ...begun.items[0]!, checkUseQty: 4 }));
  const { items } = withCountsOfOthers(review, order(line(1, 5, 2), line(2, 5, 3), line(3, 5, 1)));
  expect(items.map(({ checkUseQty }) => checkUseQty)).toEqual([4, 3, 1]);
});
