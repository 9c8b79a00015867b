import { giftField, lineFields } from '#/documents/lineFields';
import type { OrderLine } from '#/services/goods/records';

test.each([
  ['a typed amount as it was typed', 29.99, 29.99],
  ['what a line without one costs', undefined, 30],
])('the editor shows %s', (_, itemMoney, shown) => {
  const line = { itemUseQty: 3, itemQty: 3, itemPrice: 10, itemUsePrice: 10, itemMoney } as OrderLine;
  const fields = lineFields(line, {} as never, { quantityTitle: '数量', unit: '件', hidden: false });
  expect(fields.at(-1)!.value).toBe(shown);
});

test('free goods without a unit are typed in the one that they are shown in', () => {
  const edits = { presentUnit: jest.fn(), presentUseQty: jest.fn() };
  const line = { itemUseUnit: '箱', itemUseRate: 10, itemUnit: '公斤' } as OrderLine;
  giftField(line, edits, []).onChange?.(2);
  expect(edits.presentUnit).toHaveBeenCalledWith('箱', [{ label: '箱', value: 10 }]);
  expect(edits.presentUseQty).toHaveBeenCalledWith(2);
});
