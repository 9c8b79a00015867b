import { findStockLots } from '#/trade/stock/stockLots';
import {
  nextStockSort,
  type StockFilter,
  type StockRow,
  type StockUnit,
  stockFigures,
  stockRequest,
} from '#/trade/stock/stockQuery';
import { answerWith, bindPlainSession } from '#test/wire';

const all: StockFilter = {
  notShowZero: false,
  branches: [],
  storehouses: [],
  categories: [],
  deps: [],
  itemMethod: '代销',
  status: [],
  itemUnit: '库存单位',
  filterNegativeItems: 0,
  tags: [],
  onlyManagementItem: false,
  suppliers: [],
  supplierType: '',
  brand: [],
  showDirectItem: false,
  inventoryType: 0,
};
const user = { branchs: [{ branchNum: 2 }, { branchNum: 11 }] as never, appUserDepartment: '生鲜,干货' };
const option = <Value>(value: Value, label = '') => ({ value, label });

test.each<[string, Partial<StockFilter>, object]>([
  [
    'nothing chosen asks for all of the user',
    {},
    { branchNums: [2, 11], itemDepartments: ['生鲜', '干货'], itemMethod: '代销' },
  ],
  ['one storehouse knows the valid quantity', { inventoryType: 1 }, { queryValidAmount: true }],
  [
    'brands go by name, labels as one text',
    { brand: [option('B1', '蒙牛')], tags: [option(3), option(4)] },
    { itemBrands: ['蒙牛'], itemLabelNums: '3,4' },
  ],
  ['direct sale has no business method', { showDirectItem: true }, { itemMethod: '', filterDirectItemType: 2 }],
  [
    'states are left out',
    { status: [option(1), option(4)] },
    { showSaleCeaseItem: false, showStockCeaseItem: undefined, filterSleepItems: true },
  ],
  ['negative stock', { filterNegativeItems: 2 }, { filterNegativeItems: false }],
])('%s', (_, filter, expected) =>
  expect(stockRequest({ page: 1, limit: 20, keywords: '', filter: { ...all, ...filter } }, user)).toMatchObject(
    expected,
  ),
);

const row = (more: Partial<StockRow>) =>
  ({
    inventoryUseAmount: 2,
    inventoryAmount: 24,
    inventoryMoney: 36,
    inventoryPrice: 1.5,
    itemRate: 12,
    ...more,
  }) as StockRow;
test.each<[Partial<StockRow>, StockUnit, boolean, object]>([
  [
    {},
    '配送单位',
    true,
    { inventoryUseAmount: '2.000', inventoryPrice: '18', inventoryMoney: '36.00', inventoryValidAmount: '' },
  ],
  [{ inventoryUseAmount: 0, inventoryMoney: 0 }, '配送单位', true, { inventoryPrice: '18' }],
  // The cost is that of the unit in which the quantity is shown.
  [{ itemLn: true }, '基本单位', true, { inventoryUseAmount: '24.000', inventoryPrice: '1.5' }],
  [
    { inventoryValidAmount: 6, inventorySaleMoney: 50 },
    '配送单位',
    false,
    { inventoryMoney: '***', inventoryPrice: '***', inventorySaleMoney: '50.00', inventoryValidAmount: '0.500' },
  ],
])('%j in %s', (more, unit, mayPrice, expected) =>
  expect(stockFigures(row(more), unit, mayPrice)).toMatchObject(expected),
);

test('a column sorts downwards, upwards and not at all', () => {
  const first = nextStockSort(undefined, 'inventoryMoney');
  const second = nextStockSort(first, 'inventoryMoney');
  expect([first, second, nextStockSort(second, 'inventoryMoney'), nextStockSort(second, 'inventoryPrice')]).toEqual([
    ['inventoryMoney', 'DESC'],
    ['inventoryMoney', 'ASC'],
    undefined,
    ['inventoryPrice', 'DESC'],
  ]);
});

test('the lots of a chosen storehouse are asked for at its branch', async () => {
  bindPlainSession();
  const requests = answerWith(() => ({ body: { code: 0, content: [] } }));
  await findStockLots(1001, { branches: [option(11)], storehouses: [option(1101)] });
  expect(JSON.parse(String(requests[0]!.body))).toMatchObject({ branchNum: 11, storehouseNum: 1101 });
});
