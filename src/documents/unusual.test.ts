import type { Alarm } from '#/documents/auditQuestion';
import { amountsOf, type Judged, type Known, readSoon, unusualIn } from '#/documents/unusual';
import { unbroken } from '#/services/documents/quantityText';
import { bindPlainSession } from '#test/wire';

const line = (itemName: string, itemQty: number, more: Partial<Judged> = {}): Judged => ({
  itemNum: itemName.charCodeAt(0),
  itemName,
  itemQty,
  itemUnit: '盒',
  itemPrice: 3,
  ...more,
});
const milk = line('牛奶', 24);
const lines = [milk, { ...milk, itemQty: 12 }, line('苹果', 5)];
const now = new Date('2026-12-24T12:00:00');

beforeEach(() => bindPlainSession({ user: { privileges: ['库存查询'] } }));

const repeated = { alarm: `这些商品已按原单收发过，可能重复出入库：牛奶${unbroken('(24/6盒)')}` };

test.each<[string, readonly Judged[], Known<Judged>, (string | Alarm)[]]>([
  ['nothing is unusual about enough', lines, { stock: [{ itemNum: milk.itemNum, quantity: 36 }] }, []],
  ['less came free than was ordered', [{ ...milk, orderDetailPresentQty: 1 }], {}, ['赠品少于原单：牛奶']],
  [
    'lines of one product share the stock',
    lines,
    { stock: [{ itemNum: milk.itemNum, quantity: 30 }] },
    [`超过库存：牛奶${unbroken('(36/30盒)')}`],
  ],
  [
    'what is gone counts as nothing',
    [milk],
    { stock: [{ itemNum: milk.itemNum, quantity: -5 }] },
    [`超过库存：牛奶${unbroken('(24/-5盒)')}`],
  ],
  [
    'more than came, over all its lines',
    lines,
    { expected: amountsOf([milk]) },
    [`超过原单数量：牛奶${unbroken('(36/24盒)')}`],
  ],
  [
    'boxes are told in boxes',
    [{ ...milk, itemUseUnit: '箱', itemUseRate: 12 }],
    { expected: amountsOf([line('牛奶', 12)]) },
    [`超过原单数量：牛奶${unbroken('(2/1箱)')}`],
  ],
  [
    'boxes and pieces in pieces',
    [
      { ...milk, itemUseUnit: '箱', itemUseRate: 12 },
      { ...milk, itemUseUnit: '盒', itemUseRate: 1 },
    ],
    { expected: amountsOf([milk]) },
    [`超过原单数量：牛奶${unbroken('(48/24盒)')}`],
  ],
  ['goods that came free go back', [milk], { expected: amountsOf([{ ...milk, itemQty: 0, itemPresentQty: 24 }]) }, []],
  [
    'nothing was ordered but what comes free',
    [milk],
    { expected: [{ itemNum: milk.itemNum, quantity: 0 }] },
    [`超过原单数量：牛奶${unbroken('(24/0盒)')}`],
  ],
  [
    'as much was booked since, so that it may be the same delivery',
    [milk],
    { expected: [{ itemNum: milk.itemNum, quantity: 6, booked: 24 }] },
    [repeated],
  ],
  [
    'less was booked since, and more has come than was ordered',
    [milk],
    { expected: [{ itemNum: milk.itemNum, quantity: 14, booked: 10 }] },
    [`超过原单数量：牛奶${unbroken('(24/14盒)')}`],
  ],
  ['another part was booked since', [milk], { expected: [{ itemNum: milk.itemNum, quantity: 24, booked: 24 }] }, []],
  ['lines of red orders are as large', [line('牛奶', -24)], { expected: amountsOf([line('牛奶', -24)]) }, []],
  [
    'below cost, or for nothing',
    [milk, line('苹果', 5, { itemPrice: 0 })],
    { cost: () => 4, isPriced: true },
    ['低于成本价：牛奶', '单价为0：苹果'],
  ],
  ['without a price', [milk, line('苹果', 5, { itemPrice: undefined })], { isPriced: true }, ['没有单价：苹果']],
  [
    'a day ends at midnight',
    lines,
    {
      days: [
        ['交货日期', '2026-12-24'],
        ['截止日期', '2026-12-24 11:59:59'],
      ],
    },
    ['截止日期已过：2026-12-24 11:59:59'],
  ],
  [
    'many goods are counted',
    ['甲', '乙', '丙', '丁'].map((name) => line(name, 1, { itemPrice: 0 })),
    { isPriced: true },
    ['单价为0：甲、乙、丙等4个商品'],
  ],
])('%s', (_, judged, known, warnings) => expect(unusualIn(judged, known, now).filter(Boolean)).toEqual(warnings));

test('nobody waits for a warning whose reply fails or takes long', async () => {
  expect(await readSoon(Promise.resolve([1]))).toEqual([1]);
  expect(await readSoon(Promise.reject(new Error()))).toEqual([]);
  jest.useFakeTimers();
  const late = readSoon(new Promise<never>(() => {}));
  jest.advanceTimersByTime(3000);
  expect(await late).toEqual([]);
  jest.useRealTimers();
});

test('the stock is named to those who may know it', () => {
  bindPlainSession();
  expect(unusualIn([milk], { stock: [{ itemNum: milk.itemNum, quantity: 3 }] })[0]).toBe('超过库存：牛奶');
});
