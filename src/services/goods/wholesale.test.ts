import { formatWholesalePrice, getWholeSaleUseUnit } from '#/services/goods/wholesale';
import type { RoundType, RoundUnit } from '#/services/session/setting';

test.each<[number, RoundUnit, RoundType, number, number]>([
  [12.39, '角', '舍零', 0, 12.3],
  [12.31, '角', '舍入', 0, 12.4],
  [12.35, '角', '四舍五入', 0, 12.4],
  [12.34, '角', '四舍五入', 0, 12.3],
  [1.005, '分', '四舍五入', 0, 1.01],
  [9.6, '元', '四舍五入', 10, 9.6],
  [10.5, '元', '四舍五入', 10, 11],
])('%p to %s by %s from %p is %p', (price, to, type, from, rounded) => {
  const rule = { wholesalePriceRoundFrom: from, wholesalePriceRoundTo: to, wholesalePriceRoundType: type };
  expect(formatWholesalePrice(price, { ...rule, wholesalePriceRounding: true })).toBe(rounded);
  expect(formatWholesalePrice(price, { ...rule, wholesalePriceRounding: false })).toBe(price);
});

test('the unit depends on the book, the goods and the branch', () => {
  const goods = {
    itemAssistUnit: '件',
    itemAssistRate: 8,
    itemInventoryUnit: '板',
    itemInventoryRate: 60,
    itemWholesaleUnit: '箱',
    itemWholesaleRate: 12,
  };
  const unit = (enableAssistUnit: boolean, wholesaleInventoryUnit: boolean, branchRdc: boolean, of = goods) =>
    getWholeSaleUseUnit(of, { enableAssistUnit, wholesaleInventoryUnit }, { branchRdc }).itemUseUnit;
  expect(unit(true, true, true)).toBe('件');
  expect(unit(true, true, true, { ...goods, itemAssistUnit: '' })).toBe('板');
  expect(unit(false, true, false)).toBe('箱');
  expect(unit(false, false, true)).toBe('箱');
});
