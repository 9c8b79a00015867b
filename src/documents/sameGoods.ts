import type { OrderLine } from '#/services/goods/records';
import { round, sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';

type Counted = Pick<OrderLine, 'itemNum' | 'itemQty'>;

/** Documents that are saved halfway also store lines without a quantity. */
const amounts = (lines: readonly Counted[]): string =>
  Array.from(
    groupBy(
      lines.filter(({ itemQty }) => itemQty),
      ({ itemNum }) => itemNum,
    ),
    ([itemNum, same]) => `${itemNum}:${round(sum(same.map(({ itemQty }) => itemQty)), 3)}`,
  )
    .sort()
    .join();

/** Whether two documents hold the same quantities of the same goods, however these are divided among their lines. */
export const holdSameGoods = (lines: readonly Counted[], others: readonly Counted[]): boolean =>
  amounts(lines) === amounts(others);
