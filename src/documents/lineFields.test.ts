import { giftField, lineFields } from '#/documents/lineFields';
import { beginEdit, editsOf } from '#/services/documents/lineEdit';
import type { OrderLine } from '#/services/goods/records';
import { settingSlice } from '#/services/session/setting';

test.each([
  ['a typed amount as it was typed', 29.99, 29.99],
  ['what a line without one costs', undefined, 30],
])('the editor shows %s', (_, itemMoney, shown) => {
  const line = { itemUseQty: 3, itemQty: 3, itemPrice: 10, itemUsePrice: 10, itemMoney } as OrderLine;
  const fields = lineFields(line, {} as never, { quantityTitle: '数量', unit: '件', hidden: false });
  expect(fields.at(-1)!.value).toBe(shown);
});

test('free goods without a unit are typed in the one that they are shown in', () => {
  const line = { itemUseUnit: '箱', itemUseRate: 10, itemUnit: '公斤' } as OrderLine;
  const subject = { kind: 'purchase' } as const;
  let edit = beginEdit(line, subject);
  const { change } = editsOf(subject, settingSlice.initialState, (step) => {
    edit = step(edit);
  });
  giftField(line, change, []).onChange?.(2);
  expect(edit.working).toMatchObject({ itemPresentUnit: '箱', itemPresentUseQty: 2, itemPresentQty: 20 });
});
