import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';

test.each([
  [12.3, '12.30'],
  [1234.5, '1,234.50'],
  [0.33333, '0.3333'],
  [0.125, '0.125'],
  [0, '0.00'],
  [undefined, '--'],
  [null, '--'],
  ['***', '***'],
])('%p reads %s', (price, text) => {
  expect(unitPriceText(price)).toBe(text);
});

test('goods without a unit have a plain price', () => {
  expect(['箱', '', null, undefined].map((unit) => perUnit('¥5.00', unit))).toEqual([
    '¥5.00/箱',
    '¥5.00',
    '¥5.00',
    '¥5.00',
  ]);
});
