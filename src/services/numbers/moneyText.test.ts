import { withYen, yuanText } from '#/services/numbers/moneyText';

test.each([
  [1234.5, '¥1,234.50'],
  [-300, '-¥300.00'],
  [-0.001, '¥0.00'],
  [undefined, '--'],
  ['***', '¥***'],
])('%p reads %s', (amount, text) => {
  expect(yuanText(amount)).toBe(text);
});

test.each([
  [-12.5, '-￥12.5'],
  [0, '￥0'],
  ['-', '-'],
  ['', ''],
])('%p with another sign reads %s', (amount, text) => expect(withYen(amount, '￥')).toBe(text));
