import { orderStatistic, type StatisticFields } from '#/services/documents/statistics';
import { round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

export interface LineFields extends StatisticFields {
  /** The field that holds the unit of the quantity. */
  unit?: string;
}

const USUAL: LineFields = {
  price: 'itemUsePrice',
  quantity: 'itemUseQty',
  unit: 'itemUseUnit',
  money: 'itemMoney',
};
/** More units than these are hard to read, and are left to the document itself. */
const MOST_UNITS = 3;

const read = (line: object, field = ''): unknown => (line as Record<string, unknown>)[field];

/** Quantities as people say them, such as "8瓶 + 5箱": those of different units don't add up. */
export function quantityText(lines: readonly object[], { quantity, unit }: LineFields = USUAL): string {
  const byUnit = new Map<string, number>();
  for (const line of lines) {
    const amount = Number(read(line, quantity) || 0);
    const name = String(read(line, unit) ?? '');
    if (amount) byUnit.set(name, sum([byUnit.get(name) ?? 0, amount]));
  }
  const texts = [...byUnit].map(([name, amount]) => `${round(amount, 3)}${name}`);
  if (texts.length <= MOST_UNITS) return texts.join(' + ') || '0';
  return $t(
    { defaultMessage: '{units}等{count}种单位' },
    { units: texts.slice(0, MOST_UNITS).join(' + '), count: texts.length },
  );
}

/** What the lines of a document come to, in words for the user. Lines without any quantity don't count. */
export function lineTotals(lines: readonly object[], fields: LineFields = USUAL) {
  const booked = lines.filter((line) => Number(read(line, fields.quantity)) || Number(read(line, fields.preQuantity)));
  const { money } = orderStatistic(booked, fields);
  return { count: booked.length, quantity: quantityText(booked, fields), money };
}
