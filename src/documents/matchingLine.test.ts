import { listedLine } from '#/documents/matchingLine';
import type { OrderLine } from '#/services/goods/records';

test.each([
  ['a product without grades, saved with 0', { itemNum: 1 }, 1],
  ['a graded product, by the first grade that was entered', { itemNum: 2 }, 2],
  ['one of its grades', { itemNum: 2, itemGradeNum: 22 }, 3],
  ['a grade that nobody has entered', { itemNum: 2, itemGradeNum: 23 }, undefined],
])('a list of goods shows the line of %s', (_, goods, orderDetailNum) => {
  const lines = [
    { orderDetailNum: 1, itemNum: 1, itemGradeNum: 0 },
    { orderDetailNum: 2, itemNum: 2, itemGradeNum: 21 },
    { orderDetailNum: 3, itemNum: 2, itemGradeNum: 22 },
  ] as OrderLine[];
  expect(listedLine(lines, goods)?.orderDetailNum).toBe(orderDetailNum);
});
