import { businessTypeFormat } from '#/trade/payment/businessType';
import { formatChartLegend } from '#/trade/report/chartLegend';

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
