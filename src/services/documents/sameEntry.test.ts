import { isSameEntry } from '#/services/documents/sameEntry';

const line = { itemNum: 1, itemUseUnit: '箱', itemUseRate: 24, itemUseQty: 1, itemQty: 24, itemPrice: 3 };

test.each([
  ['its money is written out', { itemMoney: 72 }, true],
  ['another price was agreed', { itemMoney: 70 }, false],
  ['nothing comes free', { itemPresentUnit: '箱', itemPresentUseQty: 0, itemPresentQty: 0 }, true],
  ['one comes free', { itemPresentUnit: '箱', itemPresentUseQty: 1, itemPresentQty: 24 }, false],
  ['it is ticked, and its price typed again', { confirmed: true, isCounted: true, hasOwnPrice: true }, true],
  ['a remark was typed and taken out', { itemMemo: '' }, true],
  ['there is a remark', { itemMemo: '轻放' }, false],
])('a line in which %s', (_, changes, isSame) => {
  const changed = { ...line, ...changes };
  expect(isSameEntry(line, changed)).toBe(isSame);
  expect(isSameEntry([line, ['a.png']], [changed, ['a.png']])).toBe(isSame);
  expect(isSameEntry([line, ['a.png']], [changed, []])).toBe(false);
});
