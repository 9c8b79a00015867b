import { holdsChanges, holdsTyped, withChanges } from '#/documents/readings';

const milk = { itemNum: 1, itemUseUnit: '箱', itemUseQty: 3, itemMemo: '' };

test('a line in another unit keeps the remark of a colleague, unless its goods stand there in two units', () => {
  const merge = (opened: object[], held: object[], now: object[]) =>
    withChanges({ opened: { details: opened }, held: { details: held }, now: { details: now } }, undefined);
  const inBottles = { ...milk, itemUseUnit: '瓶' };
  const remarked = { ...milk, itemMemo: '轻放' };
  expect(merge([milk], [inBottles], [remarked])).toEqual({ details: [{ ...inBottles, itemMemo: '轻放' }] });
  expect(merge([milk, inBottles], [inBottles], [remarked, inBottles])).toEqual({ details: [inBottles] });
});

test('what the back office makes of a document by itself is no change of a colleague', () => {
  const pears = { itemNum: 2, itemUseUnit: '斤', itemUseQty: 1.5, itemUsePrice: 10 / 3, itemMemo: '轻放 ' };
  const sent = { order: { orderMemo: ' 急 ', details: [milk, pears] } };
  const stored = { ...pears, itemUsePrice: 3.33, itemMemo: '轻放', itemMoney: 5 };
  const read = (line: object) => ({ order: { orderFid: 'A1', orderMemo: '急', details: [line, milk] } });
  const isAsSent = (now: object) => holdsTyped(now, sent);
  expect(isAsSent(read(stored))).toBe(true);
  for (const theirs of [{ itemUsePrice: 3.34 }, { itemUseQty: 2 }, { itemMemo: '' }, { itemUseUnit: '箱' }])
    expect(isAsSent(read({ ...stored, ...theirs }))).toBe(false);
});

test('the unit in which nothing comes free is no change of a colleague', () => {
  const held = { ...milk, itemUseQty: 4, itemPresentUseQty: 0, itemPresentUnit: '箱', itemPresentUseRate: 24 };
  const { itemPresentUseRate: _, ...stored } = held;
  const [opened, mine, now] = [milk, held, stored].map((line) => ({ order: { details: [line] } }));
  expect(holdsChanges({ opened, held: mine, now }, undefined)).toBe(true);
});

test('a request id alone is no change that a save without a reply has made', () => {
  const opened = { details: [milk] };
  const held = { ...opened, orderUuid: 'a1' };
  const now = { details: [{ ...milk, itemUseQty: 9 }] };
  expect(holdsChanges({ opened, held, now }, undefined)).toBe(false);
});

test('what was typed into an empty field of the header after a save isn’t part of that save', () => {
  const opened = { order: { orderMemo: '', details: [milk] } };
  const now = { order: { ...opened.order, orderMemo: '急' } };
  const held = { order: { ...now.order, innerNo: '7' } };
  expect(holdsChanges({ opened, held, now }, undefined)).toBe(false);
});

test.each<[string, object, object, boolean]>([
  ['arrived, and no reading returns the limit', { itemUseQty: 4, limit: 9 }, { itemUseQty: 4 }, true],
  ['only took a limit from the goods', { limit: 9 }, { itemUseQty: 5 }, false],
  ['never arrived, and a colleague has changed another field', { itemMemo: '轻放' }, { itemUseQty: 5 }, false],
  ['never arrived, and had emptied a field', { itemProductDate: undefined }, { itemUseQty: 5 }, false],
])('a save without a reply that %s', (_, mine, theirs, hasArrived) => {
  const line = { itemNum: 1, itemUseUnit: '箱', itemUseQty: 3, itemProductDate: '2026-12-01', limit: undefined };
  const [opened, held, now] = [{}, mine, theirs].map((changes) => ({ details: [{ ...line, ...changes }] }));
  expect(holdsChanges({ opened, held, now }, undefined)).toBe(hasArrived);
});
