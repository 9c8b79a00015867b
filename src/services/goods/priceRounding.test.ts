import { formatWholesalePrice, roundUsePrice } from '#/services/goods/priceRounding';
import { product, quotient } from '#/services/numbers/round';
import { type RoundType, type RoundUnit, settingSlice } from '#/services/session/setting';

test.each<[number, RoundUnit, RoundType, number, number]>([
  [12.39, '角', '舍零', 0, 12.3],
  [12.31, '角', '舍入', 0, 12.4],
  [12.35, '角', '四舍五入', 0, 12.4],
  [12.34, '角', '四舍五入', 0, 12.3],
  [12.3496, '角', '四舍五入', 0, 12.3],
  [12.3004, '角', '舍入', 0, 12.4],
  [1.005, '分', '四舍五入', 0, 1.01],
  [9.6, '元', '四舍五入', 10, 9.6],
  [10.5, '元', '四舍五入', 10, 11],
])('wholesale: %p to %s by %s from %p is %p', (price, to, type, from, rounded) => {
  const rule = { wholesalePriceRoundFrom: from, wholesalePriceRoundTo: to, wholesalePriceRoundType: type };
  expect(formatWholesalePrice(price, { ...rule, wholesalePriceRounding: true })).toBe(rounded);
  expect(formatWholesalePrice(price, { ...rule, wholesalePriceRounding: false })).toBe(price);
});

test.each<[number, number, RoundType]>([
  [0.43, 3, '舍零'],
  [1.234, 12, '舍入'],
  [1.234, 7, '舍入'],
])('a rounded price of %p × %p, %s, stays when it is rounded again', (basePrice, rate, type) => {
  const setting = {
    ...settingSlice.initialState,
    wholesalePriceRounding: true,
    wholesalePriceRoundType: type,
    transferPriceRounding: true,
    transferPriceRoundType: type,
  };
  for (const rounding of [formatWholesalePrice, roundUsePrice]) {
    const once = rounding(product(basePrice, rate), setting);
    expect(rounding(product(quotient(once, rate), rate), setting)).toBe(once);
  }
});
