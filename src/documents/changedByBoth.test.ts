import { changedByBoth } from '#/documents/changedByBoth';
import { unbroken } from '#/services/documents/quantityText';
import type { OrderLine } from '#/services/goods/records';

const milk = { itemNum: 1, itemName: '牛奶', itemUseUnit: '箱', itemUseQty: 24, itemPrice: 3 } as OrderLine;
const holding = (...details: object[]) => ({ order: { details: details.map((line) => ({ ...milk, ...line })) } });
const remarked = (orderMemo: string) => ({ order: { orderMemo } });
const applying = (innerOrderDetailUseQty: number, innerOrderMemo = '') => ({
  order: {
    innerOrderMemo,
    innerOrderDetails: [
      { itemNum: 1, innerOrderDetailName: '牛奶', innerOrderDetailUseUnit: '箱', innerOrderDetailUseQty },
    ],
  },
});

test.each([
  ['only one has changed it', holding({}), holding({ itemUseQty: 20 }), holding({}), []],
  ['both have changed it alike', holding({}), holding({ itemUseQty: 20 }), holding({ itemUseQty: 20 }), []],
  [
    'quantities of all lines together',
    holding({}),
    holding({ itemUseQty: 20 }, { itemUseQty: 1 }),
    holding({}, { itemUseQty: 1 }),
    [`牛奶：现为${unbroken('25箱')}，保留您的修改则为${unbroken('21箱')}`],
  ],
  [
    'a line that was taken out here',
    holding({}),
    holding(),
    holding({ itemUseQty: 25 }),
    [`牛奶：现为${unbroken('25箱')}，保留您的修改则为0`],
  ],
  [
    'a price, without its figures, and a remark',
    holding({}),
    holding({ itemPrice: 4, itemMemo: '加急' }),
    holding({ itemPrice: 5, itemMemo: '少冰' }),
    ['牛奶：单价已在别处修改', '牛奶：现为少冰，保留您的修改则为加急'],
  ],
  [
    'the lines of a requisition',
    { details: [{ ...milk, count: 1 }] },
    { details: [{ ...milk, count: 2 }] },
    { details: [{ ...milk, count: 3, itemUseUnit: '盒' }] },
    [`牛奶：现为${unbroken('3盒')}，保留您的修改则为${unbroken('2箱')}`],
  ],
  [
    'the parts of a kit, which is opened alone where several are made at once',
    { orders: [{ details: [milk] }] },
    { orders: [{ details: [{ ...milk, itemUseQty: 2 }] }] },
    { orders: [{ details: [{ ...milk, itemUseQty: 3 }] }] },
    [`牛奶：现为${unbroken('3箱')}，保留您的修改则为${unbroken('2箱')}`],
  ],
  [
    'an internal application, which has names of its own',
    applying(1),
    applying(2, '早送'),
    applying(3, '晚送'),
    ['单据备注：现为晚送，保留您的修改则为早送', `牛奶：现为${unbroken('3箱')}，保留您的修改则为${unbroken('2箱')}`],
  ],
  [
    'the remark of the document',
    remarked(''),
    remarked('早送'),
    remarked('晚送'),
    ['单据备注：现为晚送，保留您的修改则为早送'],
  ],
])('what both have changed: %s', (_, opened, held, now, expected) => {
  expect(changedByBoth({ opened, held, now }).filter(Boolean)).toEqual(expected);
});
