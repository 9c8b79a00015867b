import { numberPrecision, percentToYuan } from '#/services/numbers/numberPrecision';

test.each([
  [1234.567, '1,234.57'],
  [1000, '1,000'],
  [-1234.5, '-1,234.50'],
  [0.001, '0.00'],
  [1.005, '1.01'],
  [0, '0'],
  ['1234567.8', '1,234,567.80'],
  [percentToYuan(123456), '1,234.56'],
  [percentToYuan('-50000'), '-500'],
  ['', '-'],
  ['未知', '-'],
  [null, '-'],
  [undefined, '-'],
  [percentToYuan(undefined), '-'],
])('%p reads %s', (value, text) => expect(numberPrecision(value)).toBe(text));
