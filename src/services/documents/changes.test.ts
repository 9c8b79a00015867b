import { byKey, byValue, changesIn, isSameRecord, joinedLine, layOver } from '#/services/documents/changes';

interface Goods {
  name: string;
  price?: number;
  param?: { days: number; hours: number };
  units: { id: number; rate: number; code?: string }[];
  shops?: number[];
  from: string;
  to: string;
}

const opened: Goods = {
  name: '苹果',
  price: 5,
  param: { days: 1, hours: 2 },
  units: [
    { id: 1, rate: 1 },
    { id: 2, rate: 10 },
    { id: 3, rate: 20 },
  ],
  shops: [1, 2],
  from: '11:00',
  to: '13:00',
};
const parts = { param: layOver, units: byKey(({ id }: Goods['units'][number]) => id), shops: byValue };
const saved = (held: Partial<Goods>, now: Partial<Goods>) =>
  layOver({ opened, held: { ...opened, ...held }, now: { ...opened, ...now } }, parts, [['from', 'to']]);

test.each<[string, Partial<Goods>, Partial<Goods>, Partial<Goods>]>([
  ['another field', { price: 6 }, { name: '红苹果' }, { price: 6, name: '红苹果' }],
  ['the same field', { price: 6 }, { price: 7 }, { price: 6 }],
  ['a field that was emptied here', { price: undefined }, { price: 7 }, { price: undefined }],
  ['nothing was changed here', { units: [...opened.units] }, { price: 7, units: [] }, { price: 7, units: [] }],
  ['a part', { param: { days: 1, hours: 3 } }, { param: { days: 4, hours: 2 } }, { param: { days: 4, hours: 3 } }],
  ['a part that is gone', { param: { days: 1, hours: 3 } }, { param: undefined }, { param: { days: 1, hours: 3 } }],
  ['choices that were added and removed', { shops: [1, 4] }, { shops: [1, 2, 3] }, { shops: [1, 3, 4] }],
  ['a start and an end', { from: '12:30' }, { to: '12:00' }, { from: '12:30', to: '13:00' }],
  [
    'lines that were changed, added and removed',
    {
      units: [
        { id: 6, rate: 60 },
        { id: 1, rate: 1 },
        { id: 2, rate: 12 },
        { id: 5, rate: 50 },
      ],
    },
    {
      units: [
        { id: 4, rate: 40 },
        { id: 2, rate: 10, code: 'B' },
        { id: 3, rate: 20 },
      ],
    },
    {
      units: [
        { id: 6, rate: 60 },
        { id: 4, rate: 40 },
        { id: 2, rate: 12, code: 'B' },
        { id: 5, rate: 50 },
      ],
    },
  ],
])('what others have changed stays: %s', (_, held, now, expected) => {
  expect(saved(held, now)).toEqual({ ...opened, ...now, ...expected });
});

test('lines that share a key are all there, each with the fields that belong together', () => {
  const lines = (...quantities: number[]) => quantities.map((quantity) => ({ item: 1, quantity, money: quantity * 2 }));
  const lay = byKey(({ item }: { item: number }) => item, joinedLine);
  expect(lay({ opened: lines(1, 2), held: lines(1, 3), now: lines(5, 4) })).toEqual(lines(5, 3));
});

test.each([
  ['a remark here, a quantity there', { itemMemo: '我的' }, { quantity: 3, money: 6 }, { quantity: 3, money: 6 }],
  ['a quantity here, a remark there', { quantity: 3, money: 6 }, { itemMemo: '我的' }, { quantity: 3, money: 6 }],
  ['a quantity here, a price there', { quantity: 3, money: 6 }, { price: 5, money: 5 }, { quantity: 3, money: 6 }],
])('a line with %s keeps both, or money that fits', (_, mine, theirs, expected) => {
  const line = { quantity: 1, price: 2, money: 2, itemMemo: '' };
  const lay = joinedLine({ opened: line, held: { ...line, ...mine }, now: { ...line, ...theirs } });
  const itemMemo = 'itemMemo' in { ...mine, ...theirs } ? '我的' : '';
  expect(lay).toEqual({ ...line, ...expected, itemMemo });
});

test('a remark on an ordered line, which isn’t sent then, leaves the quantity and unit of others', () => {
  const line = { count: 1, itemUseUnit: '盒', notes: '' };
  const now = { ...line, count: 7, itemUseUnit: '箱' };
  const held = { ...line, notes: '我的', confirmed: false };
  expect(joinedLine({ opened: line, held, now })).toMatchObject({ ...now, notes: '我的' });
});

test('what was changed here and is so already is no change any more', () => {
  const changes = changesIn(opened, { ...opened, name: '梨', price: 6 });
  expect(changesIn({ ...opened, name: '梨' }, changes)).toEqual({ price: 6 });
});

test.each<[string, unknown, unknown, boolean]>([
  ['a text that was typed and taken out again', { memo: '' }, {}, true],
  ['one in a part that was missing', { properties: { 3: '' } }, {}, true],
  ['a typed 0', { amount: 0 }, {}, false],
  ['a list that was emptied', { shops: [] }, { shops: [1] }, false],
])('%s: does the record say the same?', (_, held, opened, isSame) => {
  expect([isSameRecord(held, opened), isSameRecord(opened, held)]).toEqual([isSame, isSame]);
});
