import { formatChartLegend } from '#/services/report/chartLegend';
import { businessTypeFormat } from '#/services/rules/businessType';
import { formatNumberWithCommas } from '#/services/rules/formatNumberWithCommas';

test.each<[unknown, number | undefined, unknown]>([
  [1234.5, undefined, '1,234.50'],
  [-1234567.891, 1, '-1,234,567.9'],
  [0.125, 2, '0.13'],
  [-0.125, 2, '-0.13'],
  [1.005, 2, '1.01'],
  [-0.001, 2, '0.00'],
  [7.5, 0, '8'],
  ['--', 2, '--'],
  [undefined, 2, undefined],
  [Number.NaN, 2, Number.NaN],
])('%p with %p decimals reads %p', (value, digits, text) => {
  expect(formatNumberWithCommas(value, digits)).toBe(text);
});

test.each([
  ['自定义', false, '上周期', '本周期'],
  ['季', false, '上 季', '本 季'],
  ['去年', false, '往年', '当年'],
  ['半年', false, '上 半年', '本 半年'],
  ['日', true, '基期', '当前期'],
])('a chart by %s (base period: %p) compares %s with %s', (type, base, previous, current) => {
  expect(formatChartLegend(type, '销售额', base)).toEqual(['销售额', previous, current]);
});

test('a settlement names all its kinds of business, else its one', () => {
  expect(businessTypeFormat({ business_type_infos: [{ name: 'A' }, { name: 'B' }], business_types: ['x'] })).toEqual([
    'A',
    'B',
  ]);
  expect(businessTypeFormat({ business_type_info: { name: '' }, business_type: 'FREEZE' })).toBe('FREEZE');
});
