import { quantitiesByUnit, quantityText } from '#/services/documents/quantityText';
import { orderStatistic, type StatisticFields } from '#/services/documents/statistics';

const USUAL: StatisticFields = {
  price: 'itemUsePrice',
  quantity: 'itemUseQty',
  unit: 'itemUseUnit',
  money: 'itemMoney',
};
const read = (line: object, field = ''): unknown => (line as Record<string, unknown>)[field];

/** What the lines of a document come to, in words for the user. Lines without any quantity don't count. */
export function lineTotals(lines: readonly object[], fields: StatisticFields = USUAL) {
  const booked = lines.filter((line) => Number(read(line, fields.quantity)) || Number(read(line, fields.preQuantity)));
  const { money } = orderStatistic(booked, fields);
  const quantities = quantitiesByUnit(
    booked,
    (line) => Number(read(line, fields.quantity) || 0),
    (line) => read(line, fields.unit),
  );
  return { count: booked.length, quantity: quantityText(quantities), money };
}
