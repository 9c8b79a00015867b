import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';

test.each([
  [1234.5, undefined, '1,234.50'],
  [0.125, 2, '0.13'],
  [-0.125, 2, '-0.13'],
  [1.005, 2, '1.01'],
  [7.5, 0, '8'],
  [-1234567.891, 1, '-1,234,567.9'],
  [999999.999, 2, '1,000,000.00'],
  [-0.001, 2, '0.00'],
  [1e21, 0, '1,000,000,000,000,000,000,000'],
  ['--', 2, '--'],
  [undefined, 2, undefined],
  [Number.NaN, 2, Number.NaN],
])('%p with %p decimals reads %p', (value, digits, text) => {
  expect(formatNumberWithCommas(value, digits)).toBe(text);
});
