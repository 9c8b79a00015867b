import { getWholeSaleUseUnit } from '#/services/goods/wholesale';

test('the unit depends on the book, the goods and the branch', () => {
  const goods = {
    itemUnit: '个',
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
