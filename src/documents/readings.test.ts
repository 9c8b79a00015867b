import { withChanges } from '#/documents/readings';

const milk = { itemNum: 1, itemUseUnit: '箱', itemUseQty: 3, itemMemo: '' };

test('a line in another unit keeps the remark of a colleague, unless its goods stand there in two units', () => {
  const merge = (opened: object[], held: object[], now: object[]) =>
    withChanges({ opened: { details: opened }, held: { details: held }, now: { details: now } }, undefined);
  const inBottles = { ...milk, itemUseUnit: '瓶' };
  const remarked = { ...milk, itemMemo: '轻放' };
  expect(merge([milk], [inBottles], [remarked])).toEqual({ details: [{ ...inBottles, itemMemo: '轻放' }] });
  expect(merge([milk, inBottles], [inBottles], [remarked, inBottles])).toEqual({ details: [inBottles] });
});
