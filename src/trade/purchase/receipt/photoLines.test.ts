import {
  linesOfNote,
  type NoteColumn,
  type RecognisedRow,
  recognisedGoods,
  rowsOfPhotos,
} from '#/trade/purchase/receipt/photoLines';
import type { ReceivedGoods } from '#/trade/purchase/receipt/receiptLines';
import { openBackOffice } from '#test/tradeOffice';

const goods: ReceivedGoods = {
  itemNum: 7,
  itemCode: '7',
  itemName: '苹果',
  itemUnit: '个',
  itemAssistUnit: '袋',
  itemAssistRate: 5,
  itemPurchaseUnit: '箱',
  itemPurchaseRate: 12,
  itemPurchasePrice: 0.7,
};
const row = (own: Partial<RecognisedRow> = {}): RecognisedRow => ({
  itemBarcode: '690',
  itemName: '苹果',
  itemQty: 2,
  itemUnit: '箱',
  itemPrice: 10,
  itemMoney: 20,
  checked: true,
  ...own,
});
const ALL: NoteColumn[] = ['itemBarcode', 'itemName', 'itemQty', 'itemUnit', 'itemPrice'];

beforeEach(() => void openBackOffice());

test.each<[string, Partial<RecognisedRow>, NoteColumn[], Partial<ReceivedGoods>, unknown[]]>([
  ['in its unit, at its price', {}, ALL, {}, ['箱', 2, 24, 0.8333, 9.9996]],
  ['in the base unit', { itemUnit: '个', itemQty: 12 }, ALL, {}, ['个', 12, 12, 10, 10]],
  ['in the assist unit', { itemUnit: '袋' }, ALL, {}, ['袋', 2, 10, 2, 10]],
  ['in the purchase unit when the note has another', { itemUnit: '托' }, ALL, {}, ['箱', 2, 24, 0.8333, 9.9996]],
  [
    'in the purchase unit when the unit is not taken',
    { itemUnit: '个' },
    ['itemName', 'itemQty'],
    {},
    ['箱', 2, 24, 0.7, 8.4],
  ],
  ['at the usual price when the note has none', { itemPrice: 0 }, ALL, {}, ['箱', 2, 24, 0.7, 8.4]],
  ['at a lower promotion price', {}, ALL, { policyPrice: 0.5 }, ['箱', 2, 24, 0.5, 6]],
  ['without a quantity that is not taken', {}, ['itemName'], {}, ['箱', 0, 0, 0.7, 8.4]],
])('a row of a note is received %s', (_, own, columns, more, expected) => {
  const [line] = linesOfNote([{ row: row(own), goods: { ...goods, ...more } }], columns, true);
  const { itemUseUnit, itemUseQty, itemQty, itemPrice, itemUsePrice } = line!;
  expect([itemUseUnit, itemUseQty, itemQty, itemPrice, itemUsePrice]).toEqual(expected);
});

test('two rows of one product add up: quantity and money, whatever their units', () => {
  const matched = [row({ itemPrice: 12 }), row({ itemUnit: '个', itemQty: 6, itemPrice: 2 })].map((each) => ({
    row: each,
    goods,
  }));
  const lines = linesOfNote([...matched, { row: row(), goods: { ...goods, itemNum: 8 } }], ALL, false);
  expect(lines).toHaveLength(2);
  expect(lines[0]).toMatchObject({ itemUseUnit: '箱', itemQty: 30, itemUseQty: 2.5, itemPrice: 1.2, itemMoney: 36 });
});

test('of two products with one name the barcode tells which is meant', () => {
  const found = [
    { ...goods, itemNum: 6, itemBarcode: '680' },
    { ...goods, itemBarcode: '690' },
  ];
  expect(recognisedGoods(row(), found, ALL)?.itemNum).toBe(7);
  expect(recognisedGoods(row({ itemBarcode: '' }), found, ALL)?.itemNum).toBe(6);
  expect(recognisedGoods(row(), found, ['itemName'])?.itemNum).toBe(6);
});

test('a note that was photographed twice counts once, a product that stands on it twice counts twice', () => {
  const [first, again, unnamed] = [row(), row({ itemQty: 5 }), row({ itemBarcode: '' })];
  expect(
    rowsOfPhotos([
      [first, again, unnamed],
      [first, unnamed],
    ]),
  ).toEqual([first, again, unnamed, unnamed]);
});
