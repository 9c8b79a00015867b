import type { Booked } from '#/documents/auditQuestion';
import type { Attempt } from '#/services/documents/orderFields';
import { quantityIn, unbroken } from '#/services/documents/quantityText';
import { getItemInventories } from '#/services/goods/goodsService';
import type { OrderLine } from '#/services/goods/records';
import { serverNow } from '#/services/http/serverClock';
import { quotient, round, sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { within } from '#/services/platform/within';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';

/** A line to check. Kinds with other field names pass them under these. */
export type Judged = Pick<OrderLine, 'itemNum' | 'itemName'> &
  Partial<Pick<OrderLine, 'itemQty' | 'itemPresentQty' | 'itemPrice' | 'itemUnit' | 'itemUseUnit' | 'itemUseRate'>> & {
    /** The expected quantity of free goods, in base units. */
    orderDetailPresentQty?: number;
  };

/** A quantity of a product, in base units, which all its lines share. */
interface Amount {
  itemNum: number;
  quantity: number;
  /** How much of it was booked since the document was begun. */
  booked?: number;
}

/** The data that the lines of a document are compared with. Absent members aren't compared. */
export interface Known<Line extends Judged> {
  /** The stock of the storehouse that the goods leave, read by `stockOf`. */
  stock?: readonly Amount[];
  /** Quantities that were ordered, sent or received before. More is unusual. Free goods aren't compared. */
  expected?: readonly Amount[];
  /** The cost of a base unit, for goods that shouldn't be sold below it. */
  cost?: (line: Line) => number | null | undefined;
  /** Its lines are meant to have a price. */
  isPriced?: boolean;
  /** Days by which something has to happen, with the names that users know. "YYYY-MM-DD", or with the time. */
  days?: readonly (readonly [name: string, day: string | undefined])[];
}

/** Of longer lists, only the first names are shown. */
const MOST_NAMES = 3;

function named(names: readonly string[]): string {
  const separator = $t({ defaultMessage: '、' });
  const different = [...new Set(names)];
  if (different.length <= MOST_NAMES) return different.join(separator);
  return $t(
    { defaultMessage: '{names}等{count}个商品' },
    { names: different.slice(0, MOST_NAMES).join(separator), count: different.length },
  );
}

/** Quantities that were converted from another unit are compared with the decimals that can be typed. */
const typed = (quantity: number): number => round(quantity, 3);

/** The unit that all lines of a product count in, else its base unit. */
function sharedUnit(lines: readonly Judged[]): { unit?: string; rate: number } {
  const { itemUnit, itemUseUnit, itemUseRate } = lines[0]!;
  const isShared = lines.every((line) => line.itemUseUnit === itemUseUnit && line.itemUseRate === itemUseRate);
  return itemUseUnit && isShared ? { unit: itemUseUnit, rate: itemUseRate || 1 } : { unit: itemUnit, rate: 1 };
}

/** Names the goods whose lines together hold more than there is, with both figures where the user may see them. */
function beyond(
  lines: readonly Judged[],
  amounts: readonly Amount[],
  exceeds: (quantity: number, limit: number, booked: number) => boolean,
  { quantityOf, isShown }: { quantityOf: (line: Judged) => number; isShown: boolean },
): string[] {
  const limits = groupBy(amounts, ({ itemNum }) => itemNum);
  return [...groupBy(lines, ({ itemNum }) => itemNum)].flatMap(([itemNum, same]) => {
    const { itemName } = same[0]!;
    const quantity = typed(sum(same.map(quantityOf)));
    const known = limits.get(itemNum) ?? [];
    const limit = typed(sum(known.map((amount) => amount.quantity)));
    const since = typed(sum(known.map(({ booked }) => booked)));
    if (!known.length || !exceeds(quantity, limit, since)) return [];
    if (!isShown) return itemName;
    const { unit, rate } = sharedUnit(same);
    return itemName + unbroken(`(${quantityIn(quotient(quantity, rate))}/${quantityIn(quotient(limit, rate), unit)})`);
  });
}

/** Returns the warnings about a document, for the question before its audit. */
export function unusualIn<Line extends Judged>(
  lines: readonly Line[],
  { stock = [], expected = [], cost, isPriced, days = [] }: Known<Line>,
  now = new Date(serverNow()),
): NonNullable<Booked['warnings']> {
  const goods = lines.filter(({ itemQty }) => itemQty);
  const isBelowCost = (line: Line): boolean => !!line.itemPrice && line.itemPrice < (cost?.(line) ?? 0);
  const short = beyond(lines, stock, (quantity, there) => quantity > Math.max(there, 0), {
    quantityOf: ({ itemQty, itemPresentQty }) => sum([itemQty, itemPresentQty]),
    isShown: may('库存查询'),
  });
  // The goods may be booked a second time only where as much was booked since. Lines of red orders are negative.
  const beyondExpected = (isAgain: boolean) =>
    beyond(
      lines,
      expected,
      (quantity, most, since) => Math.abs(quantity) > Math.abs(most) && since / quantity >= 1 === isAgain,
      { quantityOf: ({ itemQty = 0 }) => itemQty, isShown: true },
    );
  const [again, more] = [beyondExpected(true), beyondExpected(false)];
  const fewer = lines.filter((line) => (line.itemPresentQty ?? 0) < (line.orderDetailPresentQty ?? 0));
  const cheap = goods.filter(isBelowCost);
  const free = isPriced ? goods.filter(({ itemPrice }) => itemPrice === 0) : [];
  const unpriced = isPriced ? goods.filter(({ itemPrice }) => !Number.isFinite(itemPrice)) : [];
  return [
    short.length > 0 && $t({ defaultMessage: '超过库存：{goods}' }, { goods: named(short) }),
    again.length > 0 && {
      alarm: $t({ defaultMessage: '这些商品已按原单收发过，可能重复出入库：{goods}' }, { goods: named(again) }),
    },
    more.length > 0 && $t({ defaultMessage: '超过原单数量：{goods}' }, { goods: named(more) }),
    fewer.length > 0 && $t({ defaultMessage: '赠品少于原单：{goods}' }, { goods: goodsNamed(fewer) }),
    cheap.length > 0 && $t({ defaultMessage: '低于成本价：{goods}' }, { goods: goodsNamed(cheap) }),
    free.length > 0 && $t({ defaultMessage: '单价为0：{goods}' }, { goods: goodsNamed(free) }),
    unpriced.length > 0 && $t({ defaultMessage: '没有单价：{goods}' }, { goods: goodsNamed(unpriced) }),
    ...days.map(
      ([name, day]) => !!day && isPast(day, now) && $t({ defaultMessage: '{name}已过：{day}' }, { name, day }),
    ),
  ];
}

/** A day has passed when the next one has begun, a time as soon as it is over. */
const isPast = (day: string, now: Date): boolean =>
  new Date(`${day.slice(0, 10)}T${day.slice(11) || '23:59:59'}`) < now;

const PATIENCE = 3000;

/** Returns data that a user can do without, such as that of a warning, or none where it can't be read within seconds. */
export const readSoon = <Row>(rows: Promise<Row[]>): Promise<Row[]> =>
  within(PATIENCE, rows, 'too late for a warning').catch(() => []);

/** The document that takes the goods, or the place that it takes them from. */
interface Place {
  branchNum: number;
  storehouseNum?: number;
  attempt?: Attempt;
}

/** Reads the stock of the goods at a place. Returns none after an audit without a reply, which may have taken it already. */
export async function stockOf(
  { branchNum, storehouseNum, attempt }: Place,
  lines: readonly Pick<Judged, 'itemNum'>[],
): Promise<Amount[]> {
  const itemNums = [...new Set(lines.map(({ itemNum }) => itemNum))];
  if (!itemNums.length || (attempt?.state === 'sent' && attempt.audit)) return [];
  const found = await readSoon(getItemInventories({ itemNums, branchNum, storehouseNum }));
  return found.map(({ itemNum, inventoryAmount }) => ({ itemNum, quantity: inventoryAmount || 0 }));
}

/** The lines of another document as the most that was to be expected. Goods that only came free aren't compared. */
export const amountsOf = (lines: readonly Judged[]): Amount[] =>
  lines.flatMap(({ itemNum, itemQty }) => (itemQty ? { itemNum, quantity: itemQty } : []));

/** Names the goods of lines: a few names, and the count where there are more. */
export const goodsNamed = (lines: readonly Pick<Judged, 'itemName'>[]): string =>
  named(lines.map(({ itemName }) => itemName));
