import dayjs from 'dayjs';
import {
  addedLine,
  billLine,
  getUnitRate,
  isLotItemVio,
  linesFor,
  materialFromLot,
  materialInUnit,
  type ProcessingMaterialLine,
  selectUnitOptionsVio,
} from '#/trade/production/order/materials';
import { processingOrder } from '#/trade/production/order/processingOrder';

const apple = {
  item_num: 7,
  item_material_num: 7,
  item_name: '苹果',
  item_unit: '公斤',
  item_inventory_unit: '箱',
  item_inventory_rate: 10,
  item_purchase_unit: '箱',
  item_purchase_rate: 12,
  item_transfer_unit: '筐',
  item_transfer_rate: 0,
  item_assist_unit: '个',
  item_assist_rate: 0.25,
  item_fixed_is: true,
  price: 6,
};
const line = (changes: Partial<ProcessingMaterialLine> = {}): ProcessingMaterialLine => ({
  ...billLine(apple, '1'),
  ...changes,
});

test.each([
  ['箱', 12], // The purchase unit comes before the inventory unit of the same name.
  ['筐', 1],
  ['个', 0.25],
  ['公斤', 1],
  [undefined, 1],
])('a line in %s has the rate %d', (item_use_unit, rate) => expect(getUnitRate(line({ item_use_unit }))).toBe(rate));

test('units are offered once, and lots are named where the goods ask for it', () => {
  expect(selectUnitOptionsVio(line(), ['item_unit']).map(({ value }) => value)).toEqual(['箱', '筐', '个', '公斤']);
  const asks = (item_cost_mode: string, branchRdc?: boolean) => isLotItemVio({ item_cost_mode }, { branchRdc });
  expect([asks('手工指定'), asks('中心手工指定'), asks('中心手工指定', true), asks('加权平均法', true)]).toEqual([
    true,
    false,
    true,
    false,
  ]);
});

test('materials follow the quantity that is made, as far as the bill knows them', () => {
  const inBill = line({ pos_item_material_amount: 1, processing_order_detail_rate: 3, processing_order_qty: 9 });
  const added = line({ _id: '2', pos_item_material_amount: 0, processing_order_qty: 5 });
  const quantities = (made: number) => linesFor([inBill, added], made).map((each) => each.processing_order_qty);
  expect(quantities(3)).toEqual([1, 5]);
  expect(quantities(1)).toEqual([0.3333, 5]);
  expect(addedLine(apple, '3', [{ ...apple, pos_item_material_amount: 20 }], 2, []).processing_order_qty).toBe(4);
  expect(addedLine(apple, '3', [], 2, []).processing_order_qty).toBe(0);
  // A third of a box is exactly one kilogram of the stock.
  const small = { ...apple, item_inventory_rate: 3, pos_item_material_amount: 1 };
  const third = addedLine(small, '3', [small], 1, []);
  expect(third.processing_order_qty).toBeCloseTo(1 / 3, 10);
  expect(addedLine(small, '4', [small], 1, [third]).processing_order_qty).toBe(0);
});

test.each([
  ['公斤', 20, 20, 1],
  ['个', 20, 80, 0.25],
  // A typed number of two stays two.
  ['公斤', undefined, 2, 1],
])('two boxes in the unit %s, of which %s kilograms are needed, are %d', (unit, needed, processing_order_qty, rate) => {
  const changed = materialInUnit(line({ processing_order_qty: 2, needed }), unit, {});
  expect(changed).toMatchObject({ processing_order_qty, processing_order_detail_rate: rate });
});

test('a third of a box of 15 kilograms is 5 kilograms', () => {
  const box = line({ pos_item_material_amount: 5, processing_order_detail_rate: 15 });
  const [inBoxes] = linesFor([box], 1);
  expect(inBoxes!.processing_order_qty).toBe(0.3333);
  expect(materialInUnit(inBoxes!, '公斤', {}).processing_order_qty).toBe(5);
});

test('a lot still says what a box of it holds after the line was counted in kilograms', () => {
  const lot = { inventory_ln_detail_lot_number: 'B2', inventory_ln_detail_use_rate: 10.5 };
  const choice = { hasOwnRate: true };
  const fromLot = materialFromLot(line({ processing_order_qty: 2 }), lot, choice);
  const inKilograms = materialInUnit(fromLot, '公斤', choice, lot);
  expect(inKilograms.processing_order_detail_rate).toBe(1);
  expect(materialInUnit(inKilograms, fromLot.item_use_unit!, choice, lot)).toEqual(fromLot);

  const inBaskets = materialInUnit(line({ item_transfer_rate: 20 }), '筐', choice);
  expect(materialFromLot(inBaskets, lot, choice).processing_order_detail_rate).toBe(20);
  const unrated = { inventory_ln_detail_lot_number: 'B3' };
  expect(materialFromLot(fromLot, unrated, choice).processing_order_detail_rate).toBe(10);
});

test('two lots of one material share what is needed of it', () => {
  const bill = [{ ...apple, pos_item_material_amount: 10 }];
  const first = line({ pos_item_material_amount: 10, processing_order_detail_rate: 10, processing_order_qty: 6 });
  // The first lot has 6 of 10 boxes, so the second one gives 4.
  const second = addedLine(apple, '2', bill, 10, [first]);
  const quantities = (lines: ProcessingMaterialLine[]) => lines.map((each) => each.processing_order_qty);
  expect(quantities([second])).toEqual([4]);
  const typed = [0, 2, 20].reduce(linesFor, [first, second]);
  expect(quantities(typed)).toEqual([12, 8]);
  expect(
    quantities(
      linesFor(
        [first, second].map((lot) => ({ ...lot, processing_order_qty: 0, needed: undefined })),
        5,
      ),
    ),
  ).toEqual([5, 0]);
});

test('the money of an order is that of its lines, also after a change of lot', () => {
  const lot = {
    inventory_ln_detail_lot_number: 'B2',
    inventory_ln_detail_use_rate: 11,
    inventory_ln_detail_producing_date: '2026-12-01',
  };
  const fromLot = materialFromLot(line({ processing_order_qty: 2, inventory_ln_detail_num: 5 }), lot, {
    hasOwnRate: true,
  });
  const inBaseUnits = line({ item_use_unit: '公斤', processing_order_detail_rate: 1 });
  expect(materialFromLot(inBaseUnits, lot, { hasOwnRate: true }).processing_order_detail_rate).toBe(1);
  // The quantity from the bill is the same for every lot.
  expect(materialFromLot(line({ processing_order_qty: 2.2, needed: 22 }), lot, { hasOwnRate: true })).toMatchObject({
    processing_order_qty: 2,
    processing_order_detail_rate: 11,
  });
  const loose = { ...billLine({ ...apple, item_fixed_is: false }, '2'), processing_order_qty: 3 };
  // A missing rate counts as 1, whatever the assist unit is.
  const unrated = line({ processing_order_detail_rate: undefined, processing_order_qty: 2 });
  const order = processingOrder(
    { item_num: 1, item_name: '果切', processing_order_qty: 8, processing_order_details: [fromLot, loose, unrated] },
    { storehouse_num: 1, in_storehouse_num: 2 },
    { bookCode: '1', branchNum: 11, branchName: '人民路店', userName: '林悦' },
    dayjs('2026-12-23 15:30:00'),
  );
  expect(order).toMatchObject({
    processing_order_date: '2026-12-23 15:30:00',
    processing_order_money: 6 * 22 + 6 * 0.75 + 6 * 2,
    processing_order_details: [
      {
        processing_order_detail_qty: 22,
        processing_order_detail_production_date: '2026-12-01',
        inventory_ln_detail_num: undefined,
        processing_order_detail_assist_unit: '箱',
        processing_order_detail_assist_qty: undefined,
      },
      {
        processing_order_detail_qty: 0.75,
        processing_order_detail_assist_unit: '个',
        processing_order_detail_assist_qty: 3,
      },
      { processing_order_detail_qty: 2 },
    ],
  });
});
