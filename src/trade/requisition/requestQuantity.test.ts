import type { RequestOrderLine } from '#/trade/requisition/requestLine';
import { allowedCount, type QuantityRules, scannedCount } from '#/trade/requisition/requestQuantity';

const setting: QuantityRules['setting'] = {
  requestOrderIntegerOnly: false,
  inItemNoCheckCenterInventory: false,
  requestNotOverCenterStock: false,
  requestAssembleItem: false,
  orderForbidNegative: false,
};
const line = { count: 0, itemUseRate: 1, itemUseUnit: '箱' } as RequestOrderLine;
type Case = [
  string,
  Partial<typeof line>,
  wanted: number,
  kind: 'add' | 'subtract' | 'input',
  more: Partial<QuantityRules['setting']> & Pick<QuantityRules, 'orderType'>,
  expected: number | string,
  notice?: string,
];

test.each<Case>([
  ['rounds to the multiple', { dcmRequestMultiple: 6 }, 8, 'input', {}, 6],
  ['takes one multiple at least of what is typed', { dcmRequestMultiple: 12 }, 5, 'input', {}, 12],
  ['and nothing after a minus', { dcmRequestMultiple: 12, count: 12 }, 5, 'subtract', {}, 0],
  ['rounds half up', { dcmRequestMultiple: 6 }, 9, 'input', {}, 12],
  [
    'stops at the stock of the centre',
    { dcmRequestMultiple: 4, centerInventoryQty: 10 },
    12,
    'input',
    {},
    8,
    '不可以超过中心库存10箱',
  ],
  ['says the last limit', { centerInventoryQty: 30, requestUpperLimit: 20 }, 40, 'input', {}, 20, '不可以超过上限20箱'],
  ['begins with the lower limit', { dcmRequestMultiple: 2, requestLowerLimit: 5 }, 2, 'add', {}, 6],
  ['leaves out what falls below it', { dcmRequestMultiple: 2, requestLowerLimit: 5, count: 6 }, 4, 'subtract', {}, 0],
  [
    'is refused where the centre has less than the least quantity',
    { requestLowerLimit: 5, centerInventoryQty: 3 },
    2,
    'add',
    {},
    '不可以超过中心库存3箱',
  ],
  [
    'stops at the upper limit, also below the least quantity',
    { requestLowerLimit: 68, requestUpperLimit: 50 },
    60,
    'input',
    {},
    50,
    '不可以超过上限50箱',
  ],
  ['takes the last pieces of a box', { itemUseRate: 24, centerInventoryQty: 10 }, 0.417, 'input', {}, 0.417],
  ['takes whole numbers', {}, 2.5, 'input', { requestOrderIntegerOnly: true }, 3],
  [
    'lets head office decide',
    { dcmRequestMultiple: 6, centerInventoryQty: 0, boundGood: true },
    7.5,
    'input',
    { orderType: 3 },
    7.5,
  ],
  ['keeps what must be ordered', { boundGood: true, count: 2 }, 0, 'subtract', {}, '该商品为必选商品'],
  [
    'unless the centre has none',
    { boundGood: true, count: 2, noStockNoRequest: true, centerInventoryQty: 0 },
    0,
    'subtract',
    {},
    0,
  ],
  ['refuses less than nothing', { count: 2 }, -2, 'input', {}, '不允许录入负数'],
  ['does not cap what must be ordered', { boundGood: true, centerInventoryQty: 1 }, 5, 'input', {}, 5],
  [
    'nor goods that may exceed the stock',
    { centerInventoryQty: 1, requestOverCenterInventoryQty: true },
    5,
    'input',
    {},
    5,
  ],
  [
    'checks no stock where the account set does not',
    { centerInventoryQty: 1, requestUpperLimit: 2 },
    5,
    'input',
    { inItemNoCheckCenterInventory: true },
    5,
  ],
])('a wanted quantity %s', (...each) => {
  const [, own, wanted, kind, { orderType, ...more }, expected, notice] = each;
  const rules = { setting: { ...setting, ...more }, orderType };
  const allowed = allowedCount({ ...line, ...own }, wanted, kind, rules);
  expect(allowed).toEqual(typeof expected === 'string' ? expected : { count: expected, notice });
});

test.each<[string, Partial<typeof line>, number | undefined, number | undefined, number, string?]>([
  ['adds one multiple', { count: 7, dcmRequestMultiple: 6 }, undefined, undefined, 12],
  ['begins with the lower limit', { dcmRequestMultiple: 1, requestLowerLimit: 10 }, undefined, undefined, 10],
  ['stays at the upper limit', { count: 20, requestUpperLimit: 20 }, undefined, undefined, 20, '不可以超过20箱'],
  [
    'adds nothing that the centre does not have',
    { centerInventoryQty: 0 },
    undefined,
    undefined,
    0,
    '不可以超过中心库存0箱',
  ],
  ['adds 1 to an imposed order', { count: 2, dcmRequestMultiple: 6, centerInventoryQty: 0 }, 3, undefined, 3],
  ['takes a typed quantity as it is', { dcmRequestMultiple: 2 }, undefined, 2.5, 2.5],
  ['removes the goods for a typed 0', { count: 6, requestLowerLimit: 5, centerInventoryQty: 3 }, undefined, 0, 0],
])('a scan %s', (...each) => {
  const [, own, orderType, typed, count, notice] = each;
  expect(scannedCount({ ...line, ...own }, { setting, orderType }, typed)).toEqual({
    count,
    ...(notice && { notice }),
  });
});

test.each<[string, Partial<typeof line>, other: Partial<typeof line>, wanted: number, expected: number | string]>([
  ['the upper limit', { requestUpperLimit: 20 }, { count: 12, requestUpperLimit: 20 }, 10, 8],
  ['the stock, in units of their own', { centerInventoryQty: 48 }, { count: 24, itemUseRate: 1 }, 2, 1],
  ['the lower limit', { requestLowerLimit: 5 }, { count: 4, requestLowerLimit: 5 }, 1, 1],
  [
    'all of a limit',
    { requestUpperLimit: 20, count: 1 },
    { count: 20, requestUpperLimit: 20 },
    2,
    '不可以超过上限20箱',
  ],
  ['what must be ordered', { boundGood: true, count: 2 }, { count: 1 }, 0, 0],
])('two lines of a product share %s', (_, own, other, wanted, expected) => {
  const cases = { ...line, itemUseRate: 24 };
  const others = [{ ...cases, ...other }];
  const allowed = allowedCount({ ...cases, ...own }, wanted, 'input', { setting, others });
  expect(typeof allowed === 'string' ? allowed : allowed.count).toBe(expected);
});
