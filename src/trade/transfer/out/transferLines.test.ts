import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { settingSlice } from '#/services/session/setting';
import {
  changeSent,
  cutTransferToStock,
  describedByLot,
  isPriced,
  priced,
  withDeposit,
} from '#/trade/transfer/out/transferLines';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';
import { createTransferLine } from '#/trade/transfer/out/transferPrices';
import { bindPlainSession } from '#test/wire';

beforeEach(() => bindPlainSession({}));

const { initialState: setting } = settingSlice;
const water: GoodsRecord = {
  itemNum: 1,
  itemCode: '1',
  itemName: '水',
  itemUnit: '个',
  itemTransferUnit: '箱',
  itemTransferRate: 12,
  itemBranchTransferPrice: 1.5,
};
const line = (more: Partial<TransferOutLine> = {}): TransferOutLine => ({
  ...createTransferLine(water, setting, 'transfer'),
  ...more,
});

test.each([
  ['five in place of two', { itemUseQty: 2, otherFee: 4 }, { itemUseQty: 5 }, 10],
  ['six in place of three, to the cent', { itemUseQty: 3, otherFee: 4 }, { itemUseQty: 6 }, 8],
  ['a remark', { itemUseQty: 3, otherFee: 4 }, { itemMemo: '易碎' }, 4],
  ['goods without baskets', { itemUseQty: 2 }, { itemUseQty: 5 }, undefined],
  ['a lot that was chosen first', { itemUseQty: 2, otherFee: 4 }, { itemUseQty: 5, packPrice: 3 }, 15],
])('the deposit for baskets follows the quantity: %s', (_, stored, change, otherFee) => {
  const before = line(stored);
  expect(withDeposit({ ...before, ...change }, before).otherFee).toBe(otherFee);
});

test('a lot with stock brings unit, rate and price; one without only its number', () => {
  const lot = {
    itemNum: 1,
    lotNumber: 'L1',
    lotAmount: 20,
    lotUseUnit: '袋',
    lotRate: 5,
    lotCostPrice: 2,
  } as LotRecord;
  const three = changeSent(line(), { useQty: 3 }).line;
  const taken = changeSent(three, { lot: { ...lot, packPrice: 1.5 } }).line;
  expect(taken).toMatchObject({
    itemLotNumber: 'L1',
    itemUseUnit: '袋',
    itemUseQty: 7.2,
    itemQty: 36,
    itemUsePrice: 10,
    itemMoney: 72,
  });
  expect(withDeposit(taken).otherFee).toBe(10.8);
  // The content of one use unit, independent of the quantity.
  expect(describedByLot(taken, { ...lot, lotTare: 0.2 })).toMatchObject({ itemSpec: '5个/袋', itemTare: 0.2 });
  expect(changeSent(three, { lot: { ...lot, lotAmount: 0 } }).line).toMatchObject({
    itemLotNumber: 'L1',
    itemUseUnit: '箱',
    itemQty: 36,
  });
});

test('a scanned line gets its price in the unit that it is counted in', () => {
  const inBags = line({ itemUseUnit: '袋', itemUseRate: 6, itemUseQty: 4, itemQty: 24, awaitsPrice: true });
  expect(priced(inBags, water, setting)).toMatchObject({
    itemUseUnit: '袋',
    itemUseQty: 4,
    itemQty: 24,
    itemUsePrice: 9,
  });
});

test('a line scanned without its price waits for one, unless somebody gives it', () => {
  const scanned = createTransferLine({ ...water, itemBranchTransferPrice: null as never }, setting, 'transfer');
  const free = createTransferLine({ ...water, itemBranchTransferPrice: 0 }, setting, 'transfer');
  const lines = [scanned, { ...scanned, itemUsePrice: 5 }, priced(scanned, water, setting), free];
  expect(lines.map(isPriced)).toEqual([false, true, true, true]);
});

test.each<[string, [lot: string, qty: number][], number | undefined, [lot: string, qty: number, useQty: number][]]>([
  ['one line takes what there is', [['', 24]], 6, [['', 6, 0.5]]],
  ['a weight that reads like a whole kilo', [['', 24]], 0.996, [['', 0.996, 0.083]]],
  ['nothing left takes the line out', [['', 24]], 0, []],
  ['goods that were never in stock leave, too', [['', 24]], undefined, []],
  [
    'two lots of one product share it',
    [
      ['A', 24],
      ['B', 24],
    ],
    36,
    [
      ['A', 24, 2],
      ['B', 12, 1],
    ],
  ],
  [
    'the first lot may need it all',
    [
      ['A', 24],
      ['B', 24],
    ],
    24,
    [['A', 24, 2]],
  ],
])('%s', (_, lots, itemCenterQty, expected) => {
  const lines = lots.map(([itemLotNumber, itemQty]) => line({ itemLotNumber, itemQty, itemUseQty: itemQty / 12 }));
  const other = line({ itemNum: 2, itemQty: 12 });
  const cut = cutTransferToStock([...lines, other], [{ itemNum: 1, itemName: '水', itemCenterQty }]);
  expect(cut.slice(0, -1).map((each) => [each.itemLotNumber, each.itemQty, each.itemUseQty])).toEqual(expected);
  expect(cut.at(-1)).toBe(other);
});
