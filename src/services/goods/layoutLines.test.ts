import type { GoodsListKey } from '#/services/goods/goodsFields';
import { type ListedGoods, layoutLines, WHOLESALE_RULES } from '#/services/goods/layoutLines';
import type { FieldLayout } from '#/services/session/preferences';
import { type Setting, settingSlice } from '#/services/session/setting';
import { bindPlainSession } from '#test/wire';

const goods: ListedGoods = {
  itemNum: 1,
  itemCode: '001',
  itemName: '苹果',
  itemUnit: '个',
  itemSpec: '',
  itemTransferUnit: '箱',
  itemTransferRate: 12,
  itemWholesaleUnit: '箱',
  itemWholesaleRate: 12,
  itemInventoryQty: 150,
  itemCenterInventoryQty: 25,
  itemBranchTransferPrice: 1.23456,
  itemRegularPrice: 5,
  itemCostMode: '加权平均法',
  afloatQty: 30,
  itemSaleAmount: 9,
  itemSaleTimeQty: 4,
  cannotReturn: true,
  posItemMatrix: { itemExtendName2: '颜色', itemExtend2: '红' },
};
const user = { branchRdc: false, branchNum: 1 };
beforeEach(() => bindPlainSession({ user: { privileges: ['库存查询', '配送价查看', '订货价查询'] } }));

const lines = (
  list: GoodsListKey,
  layout: FieldLayout,
  more: Partial<Parameters<typeof layoutLines>[0]> & { set?: Partial<Setting> } = {},
  rules?: typeof WHOLESALE_RULES,
) => {
  const setting = { ...settingSlice.initialState, ...more.set };
  return layoutLines({ list, goods, user, ...more, setting }, layout, rules).map(
    ({ label, value, error }) => label + (value === undefined ? '' : `：${value}`) + (error ? '!' : ''),
  );
};

test.each<[GoodsListKey, string, number | undefined, string | undefined, Partial<Setting>?]>([
  ['goodsFiles', 'itemCode', undefined, '商品代码：001'],
  ['goodsFiles', 'itemSpec', undefined, '规格：--'],
  ['goodsFiles', 'nonsense', undefined, undefined],
  ['goodsFiles', 'itemRegularPrice', undefined, '标准售价：***'],
  ['transferOut', 'itemInventoryQty', undefined, '库存：150个'],
  ['transferOut', 'itemBranchTransferPrice', undefined, '配送价：¥1.2346/个'],
  ['replenishment', 'itemCenterInventoryQty', undefined, '中心库存：2.083箱'],
  ['replenishment', 'itemCenterInventoryQty', undefined, '中心库存：--', { requestCenterInvenoryIgnore: true }],
  ['replenishment', 'itemCenterInventoryQty', undefined, '中心库存：有货', { showCenterInventoryName: true }],
  ['purchaseOrder', 'itemCenterInventoryQty', undefined, '中心库存：25个'],
  ['replenishment', 'afloatQty', undefined, '配送在途数量：2.5箱'],
  ['replenishment', 'itemRequestOnlineQty', undefined, '要货在途数量：--'],
  ['replenishment', 'itemSaleAmount', 7, '7天内销售量：9'],
  ['replenishment', 'itemSaleTimeQty', 12, '12点前销售量：4'],
  ['replenishment', 'cannotReturn', undefined, '不允许退货!'],
  ['goodsFiles', 'itemExtend2Name', undefined, '颜色：红', { itemExtend2Name: '颜色' }],
  ['goodsFiles', 'itemExtend2Name', undefined, undefined],
])('%s: %s %s reads %s', (list, field, span, line, ...[set]) => {
  expect(lines(list, [[field, span]], { set })).toEqual(line ? [line] : []);
});

test('stock in two units, and hidden where the right is missing', () => {
  expect(lines('transferOut', [['itemInventoryQty']], { inventoryText: '12.5箱' })).toEqual(['库存：12.5箱(150个)']);
  bindPlainSession();
  expect(lines('transferOut', [['itemInventoryQty'], ['itemBranchTransferPrice']])).toEqual([
    '库存：***',
    '配送价：***',
  ]);
  expect(
    lines('replenishment', [['itemCenterInventoryQty']], {
      goods: { ...goods, itemCenterInventoryQty: 0 },
      set: { showCenterInventoryName: true },
    }),
  ).toEqual(['中心库存：无货!']);
});

test('a wholesale client sees wholesale units and prices', () => {
  const layout: FieldLayout = [['itemInventoryQty'], ['itemWholesalePrice'], ['posItemRegularPrice']];
  const sold = { goods: { ...goods, itemWholesalePrice: 2.00005 } };
  expect(lines('wholesale', layout, sold, WHOLESALE_RULES)).toEqual([
    '库存：12.5箱',
    '批发价：¥2.0001/个',
    '建议零售价：¥5.00/个',
  ]);
  expect(
    lines(
      'wholesale',
      [['itemInventoryQty']],
      { set: { bookIgnoreInventory: true, bookIgnoreInventoryBranchNums: [1] } },
      WHOLESALE_RULES,
    ),
  ).toEqual(['库存：***']);
});
