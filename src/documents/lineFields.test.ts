import { lineFields } from '#/documents/lineFields';
import type { OrderLine } from '#/services/goods/records';

test.each([
  ['a typed amount as it was typed', 29.99, 29.99],
  ['what a line without one costs', undefined, 30],
])('the editor shows %s', (_, itemMoney, shown) => {
  const line = { itemUseQty: 3, itemQty: 3, itemPrice: 10, itemUsePrice: 10, itemMoney } as OrderLine;
  const fields = lineFields(line, {} as never, { quantityTitle: '数量', unit: '件', hidden: false });
  expect(fields.at(-1)!.value).toBe(shown);
});
