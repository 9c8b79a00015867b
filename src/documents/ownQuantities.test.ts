import { ownQuantities } from '#/documents/ownQuantities';
import type { OrderLine } from '#/services/goods/records';

test.each([
  [[24, 1], []],
  [[20, 1], ['牛奶：现为25箱，您改为21箱']],
])('goods that stand on two lines are told by what both hold: %j', (own, told) => {
  const holding = (quantities: number[]) => ({
    order: {
      details: quantities.map(
        (itemUseQty) => ({ itemNum: 1, itemName: '牛奶', itemUseUnit: '箱', itemUseQty }) as OrderLine,
      ),
    },
  });
  expect(ownQuantities(holding(own), holding([24, 1]))).toEqual(told);
});
