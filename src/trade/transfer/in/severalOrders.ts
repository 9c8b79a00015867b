import Big from 'big.js';
import { isSameRecord } from '#/services/documents/changes';
import { keyWithUnit } from '#/services/documents/lineKey';
import { bookedMoney, lineMoney } from '#/services/documents/lineMoney';
import { getItemPresentInfo } from '#/services/goods/presentInfo';
import { inUnit, rateOf } from '#/services/goods/units';
import { product, quotient, round, sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { depositOf, type ReceivedLine, type ReceivedOrder } from '#/trade/transfer/in/receivedLine';

type Orders = Iterable<Pick<ReceivedOrder, 'orderFid' | 'details'>>;

/** The line of one order. Lines of the same goods, lot, grade and unit are received as one. */
interface Part {
  orderFid: string;
  line: ReceivedLine;
}

const partsByKey = (orders: Orders): Map<string, Part[]> =>
  groupBy(
    [...orders].flatMap(({ orderFid, details }) => details.map((line) => ({ orderFid, line }))),
    ({ line }) => keyWithUnit(line),
  );

const sentRateOf = (line: ReceivedLine): number => line.sentRate ?? rateOf(line);

/** The largest quantity of presents of one order's line. */
const mostPresents = (line: ReceivedLine): number => line.maxPresentQty ?? getItemPresentInfo(line).itemPresentQty;

/** Returns the rate of several quantities together. Pieces that weigh differently keep their number. */
function rateTogether(amounts: readonly [quantity: number | undefined, rate: number][]): number {
  const [[, first]] = amounts as [[number, number]];
  const sizes = amounts.map(([quantity, rate]) => [Math.abs(quantity ?? 0), rate] as const);
  const pieces = sum(sizes.map(([size, rate]) => quotient(size, rate)));
  return !pieces || amounts.every(([, rate]) => rate === first)
    ? first
    : quotient(sum(sizes.map(([size]) => size)), pieces);
}

/** Returns the lines of several orders as one. It shows the texts and the price of the first order. */
function merged(lines: readonly ReceivedLine[]): ReceivedLine {
  const first = lines[0]!;
  const { itemPresentUnit, ...presents } = getItemPresentInfo(first);
  const one = { ...first, ...presents, itemPresentUnit, maxPresentQty: sum(lines.map(mostPresents)) };
  if (lines.length === 1) return one;

  const total = (field: keyof ReceivedLine) => sum(lines.map((line) => line[field]));
  const sentRate = rateTogether(lines.map((line) => [line.maxItemQty, sentRateOf(line)]));
  const [itemQty, maxItemQty] = [total('itemQty'), total('maxItemQty')];
  const itemUseRate = itemQty ? rateTogether(lines.map((line) => [line.itemQty, rateOf(line)])) : sentRate;
  const isCounted = lines.some((line) => line.isCounted) || first.isCounted;
  // Free goods come with the first scan of the goods that are still to be counted.
  const isToCount = isCounted === false && !itemQty && !!maxItemQty;
  const itemPresentQty = isToCount ? 0 : sum(lines.map((line) => getItemPresentInfo(line).itemPresentQty));
  const itemPresentUseRate = itemPresentUnit === first.itemUseUnit ? sentRate : presents.itemPresentUseRate;
  return {
    ...one,
    ...(itemUseRate !== rateOf(first) && { itemUsePrice: product(first.itemPrice || 0, itemUseRate) }),
    sentRate,
    itemUseRate,
    itemQty,
    itemUseQty: inUnit(itemQty, itemUseRate),
    itemMoney: sum(lines.map(bookedMoney)),
    isCounted,
    confirmed: lines.some(({ confirmed }) => confirmed),
    outOrderDetailInQty: total('outOrderDetailInQty'),
    maxItemQty,
    maxItemUseQty: inUnit(maxItemQty, sentRate),
    itemPresentUseRate,
    itemPresentQty,
    itemPresentUseQty: quotient(itemPresentQty, itemPresentUseRate),
  };
}

/** Returns the lines of the orders as they are received, by their keys. */
export const receivedTogether = (orders: Orders): Map<string, ReceivedLine> =>
  new Map(Array.from(partsByKey(orders), ([key, parts]) => [key, merged(parts.map(({ line }) => line))]));

/**
 * Divides a quantity among orders, up to the quantity of each. A red order takes goods back, so its quantity is booked
 * in full, and the other orders share the rest. Where the quantities of the orders cancel each other out, all are booked
 * in full.
 */
function divide(quantity: number, maxima: readonly number[]): Big[] {
  if (!quantity && sum(maxima)) return maxima.map(() => new Big(0));
  const isAgainst = (maximum: number): boolean => maximum * (quantity || 1) < 0;
  let left = new Big(quantity).minus(sum(maxima.filter(isAgainst)));
  return maxima.map((maximum) => {
    if (isAgainst(maximum)) return new Big(maximum);
    const part = left.abs().gt(Math.abs(maximum)) ? new Big(maximum) : left;
    left = left.minus(part);
    return part;
  });
}

/**
 * Returns how much each order can take, and the rate of its unit. Where the user has corrected the weight of a box, ten
 * boxes stay ten boxes.
 */
function limitsOf({ itemQty, itemUseRate: now, sentRate }: ReceivedLine, parts: readonly Part[]) {
  const sent = parts.map(({ line }) => ({ most: line.maxItemQty ?? 0, rate: sentRateOf(line) }));
  const before = sentRate ?? sent[0]!.rate;
  if (now === before) return sent;
  const rated = sent.map(({ most, rate }) => ({ most, rate: quotient(product(rate, now), before) }));
  // Rounded up, so that the orders together can take the whole weight.
  const reweighed = sent.map(({ most }) => round(inUnit(product(most, now), before), 4, 'up'));
  // Boxes of several weights may need more.
  if (Math.abs(sum(reweighed)) < Math.abs(itemQty)) return rated;
  return rated.map(({ rate }, i) => ({ most: reweighed[i]!, rate }));
}

/**
 * Returns the fields of one order's line. A merged line shows those of the first order, and a change of the user
 * applies to all orders.
 */
function ownFields(line: ReceivedLine, first: ReceivedLine, own: ReceivedLine): Partial<ReceivedLine> {
  const fields = Object.keys({ ...first, ...own }) as (keyof ReceivedLine)[];
  const untouched = fields.filter((field) => isSameRecord(line[field], first[field]));
  return Object.fromEntries(untouched.map((field) => [field, own[field]]));
}

/** Returns the money of a share. All that was sent costs what it was sent for: the price of a typed amount is rounded. */
function shareMoney(share: ReceivedLine, own: ReceivedLine): number {
  const isQuantity = (quantity?: number) => share.itemPrice === own.itemPrice && share.itemQty === quantity;
  if (isQuantity(own.itemQty)) return bookedMoney(own);
  return (isQuantity(own.maxItemQty) && own.sentMoney) || lineMoney(share);
}

/** Divides a merged line among its orders, in their order. The last one gets the remaining presents. */
function shares(line: ReceivedLine, parts: readonly Part[]): Part[] {
  const limits = limitsOf(line, parts);
  const quantities = divide(
    line.itemQty,
    limits.map(({ most }) => most),
  );
  const { itemPresentQty } = getItemPresentInfo(line);
  const presents = divide(
    itemPresentQty,
    parts.map((part) => mostPresents(part.line)),
  );
  const remaining = new Big(itemPresentQty).minus(sum(presents.map(Number)));
  return parts.flatMap(({ orderFid, line: own }, i) => {
    const taken = quantities[i]!;
    const given = i === parts.length - 1 ? presents[i]!.plus(remaining) : presents[i]!;
    if (taken.eq(0) && given.eq(0)) return [];
    const itemUseRate = limits[i]!.rate;
    const { itemPresentUnit, itemPresentUseRate } = getItemPresentInfo(own);
    const share: ReceivedLine = {
      ...line,
      ...ownFields(line, parts[0]!.line, own),
      orderDetailNum: own.orderDetailNum,
      confirmed: line.confirmed,
      itemQty: taken.toNumber(),
      itemUseQty: taken.div(itemUseRate).toNumber(),
      itemUseRate,
      itemPresentQty: given.toNumber(),
      itemPresentUseQty: given.div(itemPresentUseRate).toNumber(),
      itemPresentUnit,
      itemPresentUseRate,
    };
    share.itemUsePrice = product(share.itemPrice || 0, itemUseRate);
    share.itemMoney = shareMoney(share, own);
    share.otherFee = depositOf(share);
    return { orderFid, line: share };
  });
}

/**
 * Divides received lines among the orders that they come from. Orders without received goods are left out; the others
 * stand in the order of their first received line.
 */
export function dividedAmong(orders: Orders, received: readonly ReceivedLine[]): Map<string, ReceivedLine[]> {
  const parts = partsByKey(orders);
  // Goods of a saved receipt may belong to a line that is closed by now.
  const divided = received.flatMap((line) => {
    const own = parts.get(keyWithUnit(line));
    return own ? shares(line, own) : [];
  });
  const byOrder = groupBy(divided, ({ orderFid }) => orderFid);
  return new Map(Array.from(byOrder, ([orderFid, own]) => [orderFid, own.map(({ line }) => line)]));
}
