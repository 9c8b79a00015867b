import { quantitiesByUnit, totalQuantity } from '#/services/documents/quantityText';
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
  /** Holds what a line is booked with, where it has a field for that. Else its price and its quantity say it. */
  money?: string;
  /** Decimals of the quantity totals. */
  amountPrecision?: number;
}

interface OrderStatistic {
  count: number;
  money: number;
  /** A number, or "8瓶 + 5箱" where the lines count in different units. */
  amount: number | string;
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
};

/** What a document's footer shows of its totals: "***" in place of money that the user may not see. */
export function shownTotals(lines: readonly object[], seesMoney: boolean, fields?: StatisticFields) {
  const { money, count, amount } = orderStatistic(lines, fields);
  return { money: seesMoney ? money : '***', count, amount };
}

/**
 * The totals of a document. Each line's money is rounded before it is added, as it is printed and paid.
 * A caller's own field map replaces the usual one whole: what it doesn't name isn't added up.
 */
export function orderStatistic(lines: readonly object[], fields: StatisticFields = USE_UNIT): OrderStatistic {
  const { amountPrecision = 3 } = fields;
  const read = (line: object, field?: string) => Number((field && (line as Record<string, unknown>)[field]) || 0);
  const total = (value: (line: object) => number) => sum(lines.map(value));

  const unitOf = (line: object, field = 'itemUseUnit') => (line as Record<string, unknown>)[field];
  const quantity = (line: object) => read(line, fields.quantity);
  const perBaseUnit = (field?: string) => (line: object) =>
    product(product(read(line, field), quantity(line)), (line as Partial<OrderLine>).itemUseRate ?? 0);

  return {
    count: lines.length,
    money: total((line) => round(read(line, fields.money) || product(quantity(line), read(line, fields.price)), 2)),
    amount: totalQuantity(
      quantitiesByUnit(lines, quantity, (line) => unitOf(line, fields.unit)),
      amountPrecision,
    ),
    present: totalQuantity(
      quantitiesByUnit(
        lines,
        (line) => read(line, fields.preQuantity),
        (line) => unitOf(line, 'itemPresentUnit') || unitOf(line, fields.unit),
      ),
      amountPrecision,
    ),
    areaSize: round(total(perBaseUnit(fields.areaSize)), 4),
    weight: round(total(perBaseUnit(fields.weight)), 2),
  };
}
