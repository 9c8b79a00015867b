import { changeLine } from '#/services/documents/changeLine';
import { exactUseQty } from '#/services/goods/units';
import { type Setting, settingSlice } from '#/services/session/setting';
import { userSlice } from '#/services/session/user';
import { bookedAs, changeBooked, ordered } from '#/trade/wholesale/booking/bookingLines';
import { bookingProblem, scannedQuantity } from '#/trade/wholesale/booking/bookingQuantityRules';
import {
  createWholesaleLine,
  scannedWholesaleLine,
  type WholesaleGoods,
  type WholesaleLine,
} from '#/trade/wholesale/wholesaleLines';
import {
  confirmCheck,
  type Entered,
  entryBounds,
  type HeldBefore,
  heldToBounds,
  wantedQuantity,
} from '#/trade/wholesale/wholesaleQuantityRules';
import { bindPlainSession } from '#test/wire';

beforeAll(() => void bindPlainSession());

const usualSetting = settingSlice.initialState;
const client = { ...userSlice.initialState, userType: 'WHOLESALEUSER', branchNum: 2 };

const goods: WholesaleGoods = { itemNum: 1, itemCode: '1', itemName: '苹果', itemUnit: '个' };
/** 8 of 24 in a box, which is also every limit of the goods. */
const third = { itemUseRate: 24, itemUseQty: 0.333, itemQty: 8, itemInventoryQty: 8 };
const onlyThirds: Partial<WholesaleGoods> = {
  itemInventoryQty: 8,
  itemWholesaleLowerLimit: 8,
  itemWholesaleUpperLimit: 8,
  itemWholesaleMultiple: 8,
  itemWholesalePolicyLimit: 8,
  posItemUpperLimit: 8,
};
const line = (more: Partial<WholesaleLine> = {}): WholesaleLine =>
  ({
    ...goods,
    itemUseUnit: '箱',
    itemUseRate: 1,
    itemUseQty: 0,
    itemQty: 0,
    itemPrice: 10,
    itemUsePrice: 10,
    itemInventoryQty: 1000,
    ...more,
  }) as WholesaleLine;

/** Presses a button or types a number on a line with the quantity `from`. */
function enter(
  from: number,
  press: '+' | '-' | number,
  more: Partial<WholesaleLine>,
  book: Partial<Setting>,
  savedQty?: number,
): Entered {
  const bounds = entryBounds(line(more), { ...usualSetting, ...book }, client, savedQty);
  const kind = press === '+' ? 'add' : press === '-' ? 'subtract' : 'input';
  return heldToBounds(wantedQuantity(kind, Number(press) || 0, from, bounds), from, bounds, more.hasTips);
}

type Case = [string, number, '+' | '-' | number, Partial<WholesaleLine>, Entered, Partial<Setting>?, number?];
const lower5by2 = { itemWholesaleLowerLimit: 5, itemWholesaleMultiple: 2 };
const upper10by = (itemWholesaleMultiple: number) => ({ itemWholesaleUpperLimit: 10, itemWholesaleMultiple });

test.each<Case>([
  ['the least quantity comes first, as a whole multiple', 0, '+', lower5by2, { quantity: 6 }],
  ['a quantity from before the multiple steps to the next one', 3, '+', { itemWholesaleMultiple: 4 }, { quantity: 4 }],
  [
    'one from before the least quantity grows to it, also without stock',
    3,
    '+',
    { itemWholesaleLowerLimit: 5, itemInventoryQty: 0 },
    { quantity: 5 },
    { centerInvenoryIgnore: true },
  ],
  ['of a stock below 0 nothing', 3, '-', { itemInventoryQty: -2 }, { quantity: 0, message: '不可以超过库存0箱' }],
  ['a step below the least quantity empties the line', 6, '-', lower5by2, { quantity: 0 }],
  ['a typed number is raised to the next multiple', 0, 7, lower5by2, { quantity: 8 }],
  ['a typed 0 empties the line, whatever the least quantity is', 6, 0, lower5by2, { quantity: 0 }],
  ['the same for a line with less than that', 2, 0, lower5by2, { quantity: 0 }],
  ['a step down never orders more', 4, '-', lower5by2, { quantity: 0 }],
  [
    'a least quantity above the stock',
    0,
    '+',
    { itemWholesaleLowerLimit: 10, itemInventoryQty: 6 },
    { quantity: 0, message: '不可以超过库存6箱(起订数量10)' },
  ],
  [
    'a stock that ends before the first multiple',
    0,
    '+',
    { itemWholesaleLowerLimit: 5, itemWholesaleMultiple: 4, itemInventoryQty: 7 },
    { quantity: 0, message: '不可以超过库存7箱(起订数量8)' },
  ],
  [
    'the upper bound is cut to a multiple',
    0,
    12,
    upper10by(3),
    { quantity: 9, message: '最大订购数量为10,不可超过起订基数(3)的倍数' },
  ],
  ['the upper bound itself', 0, 15, upper10by(5), { quantity: 10, message: '不可以超过10箱' }],
  ['stock is ordered in whole units', 0, 8, { itemInventoryQty: 5.5 }, { quantity: 5, message: '不可以超过库存5.5箱' }],
  [
    'who may exceed the stock has no bound of the book either',
    0,
    80,
    { itemInventoryQty: 5, clientOverCenterInventoryQty: true },
    { quantity: 80 },
    { wholesaleOrderAmountUpper: 50 },
  ],
  [
    'a branch that sells without stock',
    0,
    8,
    { itemInventoryQty: 0 },
    { quantity: 8 },
    { bookIgnoreInventory: true, bookIgnoreInventoryBranchNums: [2] },
  ],
  [
    'more than the promotion covers',
    10,
    '+',
    { itemWholesalePolicyLimit: 10, itemWholesaleUpperLimit: 10 },
    { quantity: 11, asksQuota: true },
  ],
  ['the same once it was agreed to', 11, '+', { itemWholesalePolicyLimit: 10, hasTips: true }, { quantity: 12 }],
  [
    'the same after the line was changed to a smaller unit',
    2,
    11,
    { itemWholesalePolicyLimit: 10, hasTips: true },
    { quantity: 11, asksQuota: true },
  ],
  [
    'a note about the stock is dropped above the promotion',
    0,
    30,
    { itemWholesalePolicyLimit: 10, itemInventoryQty: 20 },
    { quantity: 20, asksQuota: true },
  ],
  [
    'the limit of the day',
    0,
    6,
    { posItemUpperLimit: 20, hasRequestUseQty: 15 },
    { message: '每日订购上限20，已订购15，还可订购5' },
  ],
  [
    'a day that is over its limit',
    0,
    1,
    { posItemUpperLimit: 20, hasRequestUseQty: 25 },
    { message: '每日订购上限20，已订购25，还可订购0' },
  ],
  [
    'less on a day that is over its limit, which counts the saved line itself',
    6,
    '-',
    { posItemUpperLimit: 6, hasRequestUseQty: 6 },
    { quantity: 5 },
  ],
  [
    'as much as was saved, after the line was emptied',
    0,
    6,
    { posItemUpperLimit: 6, hasRequestUseQty: 8 },
    { quantity: 6 },
    {},
    6,
  ],
  [
    'more than was saved, up to what other orders leave of the day',
    4,
    9,
    { posItemUpperLimit: 10, hasRequestUseQty: 6 },
    { message: '每日订购上限10，已订购2，还可订购8' },
    {},
    4,
  ],
  [
    'whole numbers only, of goods in broken ones',
    0,
    '+',
    { itemWholesaleMultiple: 0.5 },
    { message: '基数为0.5，已开启仅整数有效，无法订此商品' },
    { wholesaleBookIntegerOnly: true },
  ],
])('a stepper: %s', (_, from, press, more, expected, book = {}, savedQty) => {
  expect(enter(from, press, more, book, savedQty)).toEqual(expected);
});

test.each<Partial<WholesaleGoods>>([
  { itemInventoryQty: 8 },
  { itemWholesaleUpperLimit: 8 },
  { itemWholesalePolicyLimit: 8 },
  { posItemUpperLimit: 8 },
])('8 pieces of a box of 12 can be typed as 0.667 where %j', (limit) => {
  const boxed = { itemWholesaleUnit: '箱', itemWholesaleRate: 12, itemInventoryQty: 100, ...limit };
  const empty = createWholesaleLine({ ...goods, ...boxed }, usualSetting, client);
  const bounds = entryBounds(empty, usualSetting, client);
  const typed = heldToBounds(wantedQuantity('input', 0.667, 0, bounds), 0, bounds);
  expect(typed).toEqual({ quantity: 0.667 });
  expect(scannedQuantity(0.667, empty, usualSetting)).toEqual({ quantity: 0.667 });
  expect(ordered(empty, 0.667).itemQty).toBe(8);
});

test('a scanned line can be reduced to its least quantity as that is shown', () => {
  const boxed = { itemWholesaleUnit: '箱', itemWholesaleRate: 12, itemInventoryQty: 100, itemWholesaleLowerLimit: 4 };
  const held = ordered(createWholesaleLine({ ...goods, ...boxed }, usualSetting, client), 2);
  expect(scannedQuantity(0.333, held, usualSetting)).toEqual({ quantity: 0.333 });
});

test('149.5 kilos in boxes of 15 can be ordered by who types their shown quantity, 9.967', () => {
  const apples = { ...goods, itemWholesaleUnit: '箱', itemWholesaleRate: 15, itemInventoryQty: 149.5 };
  const all = ordered(createWholesaleLine(apples, usualSetting, client), 9.967);
  expect(all.itemQty).toBe(149.5);
  expect(confirmCheck(all, apples, usualSetting, client, line())).toBe('save');
  expect(bookingProblem(all, apples, usualSetting, line())).toBeUndefined();
  // The stock of today counts, not that of a line from before.
  const older = { ...createWholesaleLine(apples, usualSetting, client), itemInventoryQty: 3 };
  expect(changeLine(older, { useQty: 9.967 }, bookedAs(apples)).line.itemQty).toBe(149.5);
  const more = { ...apples, itemInventoryQty: 150.005 };
  expect(ordered(createWholesaleLine(more, usualSetting, client), 10).itemQty).toBe(150);
  const limited = { ...apples, itemInventoryQty: 1000, itemWholesaleUpperLimit: 149.5 };
  const most = ordered(createWholesaleLine(limited, usualSetting, client), 9.967);
  expect(confirmCheck(most, limited, usualSetting, client, line())).toBe('save');
  expect(bookingProblem(most, limited, usualSetting, line())).toBeUndefined();
});

test.each([4, 5, 8, 11])('a stepper goes up to limits of twice %d pieces of 24, and back', (n) => {
  const limited = {
    ...{ itemWholesaleUnit: '箱', itemWholesaleRate: 24, itemWholesalePrice: 1 },
    ...{ itemWholesaleLowerLimit: n, itemWholesaleMultiple: n, itemWholesaleUpperLimit: 2 * n },
    ...{ itemInventoryQty: 2 * n, posItemUpperLimit: 2 * n },
  };
  let held = createWholesaleLine({ ...goods, ...limited }, usualSetting, client);
  const press = (kind: 'add' | 'subtract') => {
    const [from, bounds] = [exactUseQty(held), entryBounds(held, usualSetting, client)];
    const { quantity = from, message } = heldToBounds(wantedQuantity(kind, from, from, bounds), from, bounds);
    held = ordered(held, quantity);
    return message ?? held.itemQty;
  };
  expect([press('add'), press('add'), press('subtract'), press('subtract')]).toEqual([n, 2 * n, n, 0]);
});

type Before = Partial<WholesaleLine & HeldBefore>;
test.each<[string, Partial<WholesaleLine>, Partial<WholesaleGoods>, unknown, Partial<Setting>?, Before?]>([
  [
    'a price of 0 comes before everything',
    { itemUsePrice: 0 },
    {},
    { refusal: '商品单价异常，请联系商家' },
    { unableOrderZeroPriceItem: true },
  ],
  ['nothing ordered', {}, { itemWholesaleLowerLimit: 5 }, 'remove'],
  [
    'the limit of the day before the stock',
    { itemUseQty: 9, itemInventoryQty: 1 },
    { posItemUpperLimit: 5 },
    { refusal: '每日订购上限5，已订购0，还可订购5' },
  ],
  [
    'less than before, whatever the limit of the day',
    { itemUseQty: 2, itemUseRate: 12, hasRequestUseQty: 36 },
    { posItemUpperLimit: 36 },
    'save',
    {},
    { itemQty: 36 },
  ],
  [
    'as much as was saved',
    { itemUseQty: 3, itemUseRate: 12, hasRequestUseQty: 36 },
    { posItemUpperLimit: 36 },
    'save',
    {},
    { itemQty: 12, savedQty: 36 },
  ],
  [
    'limits follow the unit',
    { itemUseQty: 11, itemUseRate: 12, itemInventoryQty: 9999 },
    { itemWholesaleUpperLimit: 120 },
    { refusal: '不可以超过10箱' },
  ],
  ['too little', { itemUseQty: 1 }, { itemWholesaleLowerLimit: 5 }, { refusal: '不可以少于5箱' }],
  ['no multiple', { itemUseQty: 7 }, { itemWholesaleMultiple: 2 }, { refusal: '订货数量需要为2的倍数' }],
  [
    'a multiple that has no end in this unit',
    { itemUseQty: 10, itemUseRate: 3 },
    { itemWholesaleMultiple: 10 },
    'save',
  ],
  ['as much as every limit', third, onlyThirds, 'save'],
  [
    'less than a third of a box',
    { ...third, itemUseQty: 0.292, itemQty: 7 },
    onlyThirds,
    { refusal: '不可以少于0.333箱' },
  ],
  [
    'above the promotion multiples don’t count',
    { itemUseQty: 7 },
    { itemWholesaleMultiple: 2, itemWholesalePolicyLimit: 6 },
    'askQuota',
  ],
  ['above it by agreement', { itemUseQty: 7 }, { itemWholesalePolicyLimit: 6 }, 'save', {}, { hasTips: true }],
])('a client’s editor: %s', (_, edited, limits, expected, book = {}, before = {}) => {
  const setting = { ...usualSetting, ...book };
  expect(confirmCheck(line(edited), { ...goods, ...limits }, setting, client, line(before))).toEqual(expected);
});

test.each<[string, Partial<WholesaleLine>, Partial<WholesaleGoods>, string | undefined, Partial<Setting>?, Before?]>([
  [
    'the stock comes first',
    { itemUseQty: 30 },
    { itemInventoryQty: 20, itemWholesaleUpperLimit: 10 },
    '不可以超过库存20箱',
  ],
  [
    'a client who may exceed it',
    { itemUseQty: 30 },
    { itemInventoryQty: 20, clientOverCenterInventoryQty: true },
    undefined,
  ],
  [
    'limits follow the unit',
    { itemUseQty: 11, itemUseRate: 12 },
    { itemInventoryQty: 9999, itemWholesaleUpperLimit: 120 },
    '不可以超过10箱',
  ],
  ['a line of gifts only', { itemPresentUseQty: 2 }, { itemWholesaleLowerLimit: 5 }, '不可以少于5箱'],
  [
    'a promotion can’t be exceeded',
    { itemUseQty: 3, itemUseRate: 3, itemQty: 9, bookDetailPolicyPrice: 8 },
    { itemInventoryQty: 99, itemWholesalePolicyLimit: 7 },
    '促销商品限量2.333箱',
  ],
  [
    'but by who pays the usual price',
    { itemUseQty: 3, itemUseRate: 3, itemQty: 9 },
    { itemInventoryQty: 99, itemWholesalePolicyLimit: 7 },
    undefined,
  ],
  [
    'and by who has ordered as much before',
    { itemUseQty: 3, itemUseRate: 3, itemQty: 9, bookDetailPolicyPrice: 8 },
    { itemInventoryQty: 99, itemWholesalePolicyLimit: 7 },
    undefined,
    {},
    { itemQty: 9 },
  ],
  [
    'or in the order as it was saved',
    { itemUseQty: 3, itemUseRate: 3, itemQty: 9, bookDetailPolicyPrice: 8 },
    { itemInventoryQty: 99, itemWholesalePolicyLimit: 7 },
    undefined,
    {},
    { itemQty: 3, savedQty: 9 },
  ],
  ['no multiple', { itemUseQty: 7 }, { itemInventoryQty: 99, itemWholesaleMultiple: 2 }, '订货数量需要为2的倍数'],
  ['as much as every limit', third, onlyThirds, undefined],
  ['more than a third of a box', { ...third, itemUseQty: 0.375, itemQty: 9 }, onlyThirds, '不可以超过库存0.333箱'],
  ['a stock below 0', {}, { itemInventoryQty: -5 }, '不可以超过库存0箱'],
])('an editor of staff: %s', (_, edited, limits, expected, book = {}, before = {}) => {
  const setting = { ...usualSetting, ...book };
  expect(bookingProblem(line(edited), { ...goods, ...limits }, setting, line(before))).toBe(expected);
});

test.each<[string, number, number, Partial<WholesaleLine>, ReturnType<typeof scannedQuantity>, Partial<Setting>?]>([
  ['the first scan brings the least quantity', 0, 1, { itemWholesaleLowerLimit: 5 }, { quantity: 5 }],
  ['less than it empties the line', 5, 4, { itemWholesaleLowerLimit: 5 }, { quantity: 0 }],
  ['a typed 0 always does', 2, 0, { itemWholesaleLowerLimit: 5 }, { quantity: 0 }],
  [
    'the most is a whole multiple',
    18,
    21,
    { itemWholesaleMultiple: 6, itemWholesaleUpperLimit: 20 },
    { quantity: 18, message: '不可以超过18箱' },
  ],
  [
    'whole numbers of broken goods',
    3,
    4,
    { itemWholesaleMultiple: 1.5 },
    { quantity: 3, message: '仅整数有效与订购倍数冲突，无法订购此商品' },
    { wholesaleBookIntegerOnly: true },
  ],
  [
    'whole numbers of halves',
    3,
    4,
    { itemWholesaleMultiple: 0.5 },
    { quantity: 4 },
    { wholesaleBookIntegerOnly: true },
  ],
  ['nothing in stock', 0, 1, { itemInventoryQty: 0 }, { quantity: 0, message: '商品苹果缺货' }],
  ['less than nothing in stock', 4, 0, { itemInventoryQty: -5 }, { quantity: 0, message: '商品苹果缺货' }],
  ['more than the stock', 4, 7, { itemInventoryQty: 5 }, { quantity: 4, message: '不可以超过库存5箱' }],
])('a scan: %s', (_, itemUseQty, wanted, more, expected, book = {}) => {
  expect(scannedQuantity(wanted, line({ itemUseQty, ...more }), { ...usualSetting, ...book })).toEqual(expected);
});

test('a promotion that ends with a smaller quantity leaves nothing behind', () => {
  const promoted = line({ policyPrice: 8, policyNo: 'P', itemStdPrice: 10, itemWholesaleBillLimit: 5 });
  const full = changeBooked(promoted, { useQty: 6 }).line;
  expect(full).toMatchObject({ itemUsePrice: 8, itemMoney: 48, policyFid: 'P', bookDetailPolicyPrice: 8 });
  const less = changeBooked(full, { useQty: 4 }).line;
  expect(less).toMatchObject({ itemUsePrice: 10, itemMoney: 40, itemQty: 4 });
  expect([less.policyFid, less.bookDetailPolicyPrice]).toEqual([undefined, undefined]);

  // Gifts don't change the price, even if today's promotion is another one.
  const today = bookedAs({ ...goods, policyPrice: 2, itemWholesaleBillLimit: 1 });
  expect(changeLine(full, { presentUseQty: 1 }, today).line).toMatchObject({ itemUsePrice: 8, itemMoney: 48 });
  expect(changeLine(full, { useQty: 7 }, today).line).toMatchObject({ itemUsePrice: 2, itemMoney: 14 });
  // A stored line may lack its standard price. The part beyond the promotion still costs the full price.
  const unknown = { ...promoted, itemStdPrice: undefined, itemWholesalePrice: 10, itemWholesalePolicyLimit: 5 };
  expect(changeBooked(unknown, { useQty: 10 }).line).toMatchObject({ itemUsePrice: 9, itemMoney: 90 });

  // A typed price stays, even if it equals the usual one.
  const typed = changeBooked(full, { usePrice: 10 }).line;
  expect(changeBooked(typed, { useQty: 9 }).line).toMatchObject({ itemUsePrice: 10, itemMoney: 90 });
});

test('a scan counts the line of its grade, or one without a grade, and never another grade', () => {
  const [first, plain] = [line({ itemGradeNum: 1 }), line({ itemGradeNum: null as never })];
  expect(scannedWholesaleLine([plain, first], { itemNum: 1, itemGradeNum: 1 })).toBe(first);
  expect(scannedWholesaleLine([first, plain], { itemNum: 1, itemGradeNum: 2 })).toBe(plain);
  expect(scannedWholesaleLine([first], { itemNum: 1, itemGradeNum: 2 })).toBeUndefined();
  expect(scannedWholesaleLine([first], { itemNum: 1, itemGradeNum: undefined })).toBeUndefined();
});

test.each<[string, string, number[], number]>([
  ['the barcode of a box counts boxes', '1012', [0, 0], 1],
  ['also beyond what was ordered', '1012', [0, 24], 1],
  ['the barcode of the goods counts what is still missing', '10', [0, 0], 0],
  ['in one unit after the other', '10', [5, 0], 1],
  ['and goes on with the first', '10', [5, 24], 0],
  ['a barcode of another unit names none of the lines', '1006', [5, 0], 1],
])('goods that were ordered in two units: %s', (_, code, [pieces, boxes], place) => {
  const lines = [
    line({ itemUseRate: 1, orderedQty: 5, itemQty: pieces }),
    line({ itemUseRate: 12, orderedQty: 24, itemQty: boxes }),
  ];
  const itemBars = [
    { itemBarCode: '10', itemBarRate: 1 },
    { itemBarCode: '1012', itemBarRate: 12 },
    { itemBarCode: '1006', itemBarRate: 6 },
  ];
  const scanned = scannedWholesaleLine(lines, { itemNum: 1, itemBarcode: '10', itemBars }, code);
  expect(scanned).toBe(lines[place]);
});

test('a scan passes over a line of which only free goods were ordered', () => {
  const free = line({ itemUseRate: 1, itemUseQty: 0, itemQty: 0, orderedQty: 0, itemPresentUseQty: 2 });
  const boxes = line({ itemUseRate: 12, itemUseQty: 0, itemQty: 0, orderedQty: 24 });
  expect(scannedWholesaleLine([free, boxes], { itemNum: 1 })).toBe(boxes);
  // More than was ordered isn't free either.
  const full = { ...boxes, itemUseQty: 2, itemQty: 24 };
  expect(scannedWholesaleLine([free, full], { itemNum: 1 })).toBe(full);
});
