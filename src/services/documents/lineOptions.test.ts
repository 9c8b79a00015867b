import { type LineSubject, lineOptions } from '#/services/documents/lineOptions';
import type { OrderLine } from '#/services/goods/records';
import { type Setting, settingSlice } from '#/services/session/setting';

/** Two pieces of cheese of 2.6 kg each. */
const cheese: OrderLine = {
  itemNum: 1,
  itemCode: '001',
  itemName: '奶酪',
  itemUnit: 'kg',
  itemUseUnit: '块',
  itemAssistUnit: '块',
  itemUseRate: 2.6,
  itemUseQty: 2,
  itemQty: 5.2,
  itemPrice: 50,
  itemUsePrice: 130,
  itemCostMode: '加权平均法',
};
const milk: OrderLine = { ...cheese, itemUseUnit: '箱', itemAssistUnit: undefined };
const carton: OrderLine = { ...cheese, itemUnit: '盒', itemUseUnit: '箱', itemAssistUnit: '箱' };
const ASSIST = { enableAssistUnit: true };
const LOT = { enableInventoryLnDetailRate: true };

const optionsOf = (line: OrderLine, subject: LineSubject, setting: Partial<Setting>) =>
  lineOptions(line, subject, { ...settingSlice.initialState, ...setting });

test.each<[boolean, string, OrderLine, LineSubject, Partial<Setting>]>([
  [false, 'an assist unit', cheese, { kind: 'transfer' }, ASSIST],
  [true, 'an assist unit that the account set does not use', cheese, { kind: 'transfer' }, {}],
  [false, 'an assist unit that is returned to its supplier', cheese, { kind: 'purchaseReturn' }, {}],
  [true, 'cases of cartons that are returned', carton, { kind: 'purchaseReturn' }, ASSIST],
  [true, 'an assist unit without assist quantities', cheese, { kind: 'assembly' }, ASSIST],
  [true, 'another unit', { ...cheese, itemUseUnit: '箱' }, { kind: 'transfer' }, ASSIST],
  [false, 'a lot with its own rate', milk, { kind: 'receipt', isLotLine: true }, LOT],
  [true, 'a lot whose rate is that of the goods', milk, { kind: 'receipt', isLotLine: true }, {}],
  [true, 'a wholesale lot whose quantity is fixed', milk, { kind: 'wholesale', isLotLine: true }, LOT],
])('cascade is %p for %s', (cascade, _, line, subject, setting) =>
  expect(optionsOf(line, subject, setting).cascade).toBe(cascade),
);

test('only goods at an average cost and without an assist unit fall back to the base unit', () => {
  const adjusts = (line: OrderLine) => optionsOf(line, { kind: 'adjustment' }, {}).autoAdjustUseUnit;
  expect([milk, cheese, { ...milk, itemCostMode: '手工指定' }].map(adjusts)).toEqual([true, false, false]);
});

test('each kind keeps the use price by its own field of the goods', () => {
  const goods = { itemFixAssistTransferPrice: true };
  const keeps = (kind: LineSubject['kind'], setting = ASSIST) =>
    optionsOf(cheese, { kind, goods }, setting).changeQtyFixUsePrice;
  expect([keeps('transfer'), keeps('receipt'), keeps('transfer', { enableAssistUnit: false })]).toEqual([
    true,
    false,
    false,
  ]);
});
