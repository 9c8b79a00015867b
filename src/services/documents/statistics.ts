import { bookedMoney } from '#/services/documents/lineMoney';
import { quantitiesByUnit, quantityText, totalQuantity } from '#/services/documents/quantityText';
import type { OrderLine } from '#/services/goods/records';
import { product, round, sum } from '#/services/numbers/round';

/** Which fields of a line are added up. */
export interface StatisticFields {
  price?: string;
  quantity?: string;
  /** The field that holds the unit of the quantity, where it isn't the use unit. */
  unit?: string;
  areaSize?: string;
  preQuantity?: string;
  weight?: string;
  /** The field that holds the booked money of a line. A line may have it without a price. */
  money?: string;
  /** Decimals of the quantity totals. */
  amountPrecision?: number;
  /** Returns the money that the line itself shows. Without it the money is price times quantity. */
  moneyOf?(line: object): number;
}

interface OrderStatistic {
  count: number;
  money: number;
  /** A number, or "8瓶 + 5箱" where the lines count in different units. */
  amount: number | string;
  /** The total as a text, which also names a single unit. */
  quantity: string;
  present: number | string;
  areaSize: number;
  weight: number;
}

const USE_UNIT: StatisticFields = {
  price: 'itemUsePrice',
  quantity: 'itemUseQty',
  areaSize: 'itemAreaSize',
  preQuantity: 'itemPresentUseQty',
  weight: 'itemAreaWeight',
  money: 'itemMoney',
  moneyOf: bookedMoney,
};

/**
 * Returns the money of a document: "***" for users who may not see it, and nothing if no line says what it costs. An
 * empty document costs 0.
 */
export function shownMoney(lines: readonly object[], seesMoney: boolean, fields: StatisticFields = USE_UNIT) {
  if (!seesMoney) return '***';
  const isKnown = (line: object) => [fields.price, fields.money].some((field) => Number.isFinite(read(line, field)));
  return !lines.length || lines.some(isKnown) ? orderStatistic(lines, fields).money : undefined;
}

/** Returns the totals for the footer of a document. */
export function shownTotals(lines: readonly object[], seesMoney: boolean, fields?: StatisticFields) {
  const { count, amount } = orderStatistic(lines, fields);
  return { money: shownMoney(lines, seesMoney, fields), count, amount };
}

const read = (line: object, field = ''): unknown => (line as Record<string, unknown>)[field];
const figure = (line: object, field?: string): number => Number(read(line, field) || 0);

/** Returns the lines that have a quantity of goods or of free goods. */
export const countedLines = <Line extends object>(
  lines: readonly Line[],
  { quantity, preQuantity }: StatisticFields = USE_UNIT,
): Line[] => lines.filter((line) => figure(line, quantity) || figure(line, preQuantity));

/**
 * Returns the totals of a document. Each line's money is rounded before it is added, as it is printed and paid. The
 * caller's field map replaces the usual one as a whole: fields that it doesn't name aren't added up.
 */
export function orderStatistic(lines: readonly object[], fields: StatisticFields = USE_UNIT): OrderStatistic {
  const { amountPrecision = 3 } = fields;
  const total = (value: (line: object) => number) => sum(lines.map(value));
  const unitOf = (line: object) => read(line, fields.unit ?? 'itemUseUnit');
  const quantityOf = (line: object) => figure(line, fields.quantity);
  const perBaseUnit = (field?: string) => (line: object) =>
    product(product(figure(line, field), quantityOf(line)), figure(line, 'itemUseRate'));
  const quantities = quantitiesByUnit(lines, quantityOf, unitOf);
  const { moneyOf = (line) => round(product(quantityOf(line), figure(line, fields.price)), 2) } = fields;

  return {
    count: lines.length,
    money: total(moneyOf),
    amount: totalQuantity(quantities, amountPrecision),
    quantity: quantityText(quantities),
    present: totalQuantity(
      quantitiesByUnit(
        lines,
        (line) => figure(line, fields.preQuantity),
        (line) => read(line, 'itemPresentUnit') || unitOf(line),
      ),
      amountPrecision,
    ),
    areaSize: round(total(perBaseUnit(fields.areaSize)), 4),
    weight: round(total(perBaseUnit(fields.weight)), 2),
  };
}

type Named = Pick<OrderLine, 'itemNum' | 'itemName'>;

/** Returns the quantity of a product in the lines, such as "2箱". */
export const heldOf = ({ itemNum }: Named, lines: readonly Named[]): string =>
  orderStatistic(lines.filter((line) => line.itemNum === itemNum)).quantity;

/** Returns the goods with their quantities now and afterwards: "苹果 6箱 → 3箱". */
export const quantityChanges = (goods: readonly Named[], now: readonly Named[], later: readonly Named[]): string[] =>
  goods.map((each) => `${each.itemName} ${heldOf(each, now)} → ${heldOf(each, later)}`);
