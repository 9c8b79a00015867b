import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** A text with more units is hard to read; only the document itself lists them. */
const MOST_UNITS = 3;

/**
 * Returns a quantity with its unit, if it has one: "3.667箱". Pieces have no decimals, and an unknown quantity is "--".
 * Texts, such as "***", stay.
 */
export function quantityIn(quantity: number | string | null | undefined, unit?: string | null, digits = 3): string {
  if (typeof quantity === 'string') return quantity + (unit ?? '');
  if (!Number.isFinite(quantity)) return '--';
  const rounded = round(quantity!, digits, 'halfUp');
  const decimals = String(rounded).split('.')[1]?.length ?? 0;
  return `${formatNumberWithCommas(rounded, decimals)}${unit ?? ''}`;
}

/** Returns the title of a quantity with its unit, if it has one: "数量(箱)". */
export const titleIn = (title: string, unit: string | null | undefined): string => (unit ? `${title}(${unit})` : title);

/** Keeps the text on one line. Chinese lines may break anywhere, also between a figure and its unit. */
export const unbroken = (text: string): string => [...text].join('\u2060');

type Quantities = readonly (readonly [unit: string, total: number])[];

/** Returns the total of the lines in each unit, in the order of the document. */
export function quantitiesByUnit<Line>(
  lines: readonly Line[],
  quantityOf: (line: Line) => number,
  unitOf: (line: Line) => unknown,
): Quantities {
  const byUnit = new Map<string, number>();
  for (const line of lines) {
    const quantity = quantityOf(line);
    const unit = String(unitOf(line) ?? '');
    if (quantity) byUnit.set(unit, sum([byUnit.get(unit) ?? 0, quantity]));
  }
  return [...byUnit];
}

/** Returns a text such as "8瓶 + 5箱", as quantities in different units can't be added. */
export function quantityText(quantities: Quantities): string {
  const texts = quantities.map(([unit, total]) => unbroken(quantityIn(total, unit)));
  if (texts.length <= MOST_UNITS) return texts.join(' + ') || '0';
  return $t(
    { defaultMessage: '{units}等{count}种单位' },
    { units: texts.slice(0, MOST_UNITS).join(' + '), count: texts.length },
  );
}

/** Returns a total without its unit, where all lines have the same one. */
export const totalQuantity = (quantities: Quantities, digits: number): number | string =>
  quantities.length > 1 ? quantityText(quantities) : round(quantities[0]?.[1] ?? 0, digits);
