import { assistQuantity } from '#/services/documents/assistQuantity';

test.each([
  ['what two of them weigh', { itemUseQty: 2, itemQty: 12 }, 6],
  ['5 of 24, which are 0.208', { itemUseQty: 0.208, itemQty: 5 }, 24],
  ['nothing counted yet', { itemUseQty: 0, itemQty: 5 }, 24],
  ['nothing at all', { itemUseQty: 0, itemQty: 0 }, 24],
])('a line in its assist unit is saved with the rate that it has: %s', (_, quantities, itemUseRate) => {
  const line = { itemUseUnit: '箱', itemAssistUnit: '箱', itemUseRate: 24, ...quantities };
  expect(assistQuantity(line)).toEqual({ itemAssistQty: quantities.itemUseQty, itemUseRate });
});
