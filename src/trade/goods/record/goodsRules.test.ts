import { LICENSE_GUOSHU, LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import {
  goodsBarUnits,
  unitProblem,
  withGoodsAssistUnit,
  withGoodsBaseUnit,
  withOnlyUnit,
} from '#/trade/goods/goodsUnits';
import { goodsBarProblem, missingAttribute, recordProblem } from '#/trade/goods/record/goodsChecks';
import { type GoodsDraft, type GoodsOpened, goodsDraftOf, recordOf } from '#/trade/goods/record/goodsDraft';
import { applicationPrices, archivePrices } from '#/trade/goods/record/goodsPrices';
import { withType, withWeighing } from '#/trade/goods/record/goodsTypes';
import { freeCode, gradeProblem, numberedGrades, withDefaultGrade } from '#/trade/goods/record/gradeLines';
import { withMember } from '#/trade/goods/record/kitMembers';
import { isRegistered } from '#/trade/goods/standardGoods';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);

const goods = (item: GoodsOpened = {}): GoodsDraft => goodsDraftOf({ itemNum: 7, ...item }, [], 'itemCostPrice');

describe('prices of head office', () => {
  const byCost = archivePrices('itemCostPrice');
  const byTransfer = archivePrices('itemTransferPrice');
  const priced = { itemRegularPrice: 10, itemCostPrice: 8, itemTransferPrice: 8 };

  test.each([
    ['a price has its rate', byCost.regular, priced, 10, { itemRegularPrice: 10, profit: 20 }],
    ['the rate is rounded', byCost.regular, { itemCostPrice: 1 }, 3, { itemRegularPrice: 3, profit: 66.6667 }],
    ['a price of 0 has the rate 0', byCost.regular, priced, 0, { itemRegularPrice: 0, profit: 0 }],
    ['a rate makes the price', byCost.profit, priced, 20, { itemRegularPrice: 10, profit: 20 }],
    ['a rate of 100 leaves the cost price', byCost.profit, priced, 100, { itemRegularPrice: 8, profit: 100 }],
    ['a rate above 100 is ignored', byCost.profit, priced, 120, {}],
    ['a rate of goods without a cost price is ignored', byCost.profit, { itemRegularPrice: 10 }, 20, {}],
    [
      'a markup in percent of no cost price leaves the price',
      byCost.markup.Transfer,
      { itemTransferPrice: 10 },
      20,
      { itemTransferGross: 20 },
    ],
    [
      'the distribution price moves the rate that is measured against it',
      byTransfer.price.Transfer,
      priced,
      6,
      { itemTransferPrice: 6, profit: 40 },
    ],
    ['the rate stays without a standard price', byTransfer.price.Transfer, {}, 6, { itemTransferPrice: 6 }],
  ])('%s', (_, rule, item, typed, changed) => {
    expect(rule(goods(item), typed)).toEqual(changed);
  });

  test.each([
    [{ itemTransferGross: 0.1 }, 8.8, 12],
    [{ itemTransferFixType: 2 as const, itemTransferGross: 0.015 }, 9.5, 5],
  ])('a locked markup of %j moves the price along with the cost price', (markup, itemTransferPrice, profit) => {
    const locked = goods({ ...priced, itemCostPrice: 5, itemTransferFixedGross: true, ...markup });
    expect(byCost.cost(locked, 8)).toEqual({ itemCostPrice: 8, itemTransferPrice, profit: 20 });
    expect(byTransfer.cost(locked, 8).profit).toBe(profit);
    expect(byCost.cost({ ...locked, itemTransferFixedGross: false }, 8)).not.toHaveProperty('itemTransferPrice');
  });
});

test('in an application the markup follows the price that was typed', () => {
  const rules = applicationPrices('itemCostPrice');
  const cost10 = goods({ itemCostPrice: 10, itemTransferFixType: 1 });
  const at12 = { ...cost10, ...rules.price.Transfer(cost10, 12) };
  expect(at12).toMatchObject({ itemTransferPrice: 12, itemTransferGross: 20 });
  const byAmount = { ...at12, ...rules.markupType.Transfer(at12, 2) };
  expect(byAmount.itemTransferGross).toBe(2);
  expect(rules.markup.Transfer(byAmount, 5)).toEqual({ itemTransferGross: 5, itemTransferPrice: 15 });
  expect(rules.cost(byAmount, 0)).toMatchObject({ itemTransferGross: 0, itemWholesaleGross: 0 });
  expect(rules.markupType.Transfer({ ...at12, itemCostPrice: 0 }, 1)).toEqual({ itemTransferFixType: 1 });
});

test('a new base unit takes along the units that were the same', () => {
  const item = goods({ itemPurchaseUnit: '箱', itemPurchaseRate: 12, itemTransferUnit: '个', itemTransferRate: 1 });
  const changed = withGoodsBaseUnit(item, '斤');
  expect(changed).toMatchObject({ itemUnit: '斤', itemWeightFlag: true, itemTransferUnit: '斤', itemTransferRate: 1 });
  expect(changed).not.toHaveProperty('itemPurchaseUnit');
  // One box can't be twelve boxes.
  expect(withGoodsBaseUnit(item, '箱')).toMatchObject({ itemPurchaseUnit: '箱', itemPurchaseRate: 1 });
  const bars = { itemEnableBarRate: true, itemBars: [{ itemBarCode: '69', itemBarUnit: '箱', itemBarRate: 12 }] };
  for (const change of [withGoodsBaseUnit, withOnlyUnit])
    expect(change({ ...item, ...bars, itemAssistUnit: '箱', itemAssistRate: 12 }, '箱')).toMatchObject({
      itemAssistRate: 1,
      itemBars: [{ itemBarRate: 1 }],
    });
  expect(withGoodsBaseUnit(item, 'KG').itemWeightFlag).toBe(true);
  expect(withGoodsBaseUnit(item, '克').itemWeightFlag).toBe(false);
  expect(withOnlyUnit(item, '个')).toMatchObject({ itemPurchaseUnit: '个', itemPurchaseRate: 1 });
  expect(withOnlyUnit(item, '个')).not.toHaveProperty('itemWeightFlag');
  expect(withGoodsAssistUnit({ itemUnit: '个' }, '条')).toMatchObject({
    itemAssistUnit: '条',
    itemInventoryUnit: '个',
  });
});

test.each([
  [{ itemUnit: '个', itemPurchaseUnit: '个', itemPurchaseRate: 6 }, '采购单位和基本单位换算率不一致'],
  [
    { itemPurchaseUnit: '箱', itemPurchaseRate: 12, itemTransferUnit: '箱', itemTransferRate: 10 },
    '配送单位和采购单位换算率不一致',
  ],
  [{ itemWholesaleUnit: '箱', itemWholesaleRate: 6, itemInventoryUnit: '箱', itemInventoryRate: 6 }, undefined],
])('units of one name count alike: %j', (units, problem) => {
  const others = { itemPurchaseUnit: 'a', itemTransferUnit: 'b', itemWholesaleUnit: 'c', itemInventoryUnit: 'd' };
  expect(unitProblem({ itemUnit: 'e', ...others, ...units })).toBe(problem);
});

test('another type has other parts, and grades of a supermarket begin with the product itself', () => {
  const kit = goods({ itemType: 4, itemName: '礼盒', posItemKits: [{ kitItemNum: 1 }] });
  const graded = { ...kit, ...withType(kit, 10, LICENSE_SUPERMARKET) };
  expect(graded).toMatchObject({ posItemKits: [], posItemGrades: [{ itemGradeDefault: true, itemGradeName: '礼盒' }] });
  expect(withType(kit, 10, LICENSE_GUOSHU).posItemGrades).toEqual([]);
  expect(withType(graded, 1, LICENSE_SUPERMARKET).posItemGrades).toEqual([]);
  expect(withDefaultGrade({ ...graded, itemRegularPrice: 9 }).posItemGrades![0]!.itemGradeRegularPrice).toBe(9);
  const boxed = { ...graded, posItemGrades: [{ ...graded.posItemGrades![0]!, itemGradePackageActived: true }] };
  expect(withWeighing(boxed, false, LICENSE_GUOSHU).posItemGrades![0]!.itemGradePackageActived).toBe(false);
  expect(withWeighing(boxed, false, LICENSE_SUPERMARKET)).toEqual({ itemWeightFlag: false, itemPackageActived: false });
});

test('a record is checked in order, and a bound of 0 is none', () => {
  const fine = { itemName: '苹果'.repeat(12), itemRegularPrice: 10, itemMaxPrice: 0, itemValidPeriod: 10_000 };
  expect(recordProblem(goods(fine))).toBeUndefined();
  const cases: [GoodsOpened, string][] = [
    [{ itemName: '苹果'.repeat(13), itemCode: '<' }, '商品名称过长'],
    [{ itemCode: '<' }, '商品代码包含非法字符'],
    [{ itemType: 10 }, '分级明细必填'],
    [
      { itemUnit: '个', itemEnableBarRate: true, itemBars: [{ itemBarCode: '1', itemBarUnit: '箱' }] },
      '一品多码单位必须是商品档案中单位的一种',
    ],
    [{ itemMaxPrice: 9 }, '最高售价设置有误，不能小于标准售价'],
    [{ itemType: 4, itemCostMode: '手工指定' }, '组合商品对应成本核算方式必须为加权平均法或最后进价法'],
    [{ itemValidPeriod: 10_001 }, '有效天数在0-10000范围内'],
  ];
  for (const [item, problem] of cases) expect(recordProblem(goods({ ...fine, ...item }))).toBe(problem);
});

test('the last required attribute without a value is named', () => {
  const required = { itemExtendRequired: true };
  const params = [
    { id: 'a', itemExtendName: 'A', ...required },
    { id: 'b', itemExtendName: 'B', itemExtendType: '日期' as const, ...required },
  ];
  expect(missingAttribute(params)).toBe('请选择B');
  expect(missingAttribute(params, { b: '2026-01-01' })).toBe('请输入A');
});

test('further barcodes', () => {
  const bar = (itemBarCode: string, itemBarRate = 1) => ({ itemBarCode, itemBarRate });
  expect(goodsBarProblem([bar('690'), bar('')], '690', false)).toBe('输入条码与商品条码690重复');
  expect(goodsBarProblem([bar(''), bar('')], '690', false)).toBe('输入条码重复');
  expect(goodsBarProblem([bar(''), bar('691', 0)], '690', false)).toBe('换算率不正确');
  expect(goodsBarProblem([bar('691')], '690', true)).toBe('开启启用条码换算率时，请选择一品多码的单位');
  expect(goodsBarProblem([bar('691')], '690', false)).toBeUndefined();
});

test('a barcode stands for any unit of the goods, with the rate that this unit has', () => {
  const packs = { itemPurchaseUnit: '箱', itemPurchaseRate: 12, itemInventoryUnit: '盒', itemTransferUnit: '箱' };
  expect(goodsBarUnits(goods({ itemUnit: '个', ...packs, itemWholesaleUnit: '个' }))).toEqual([
    { unit: '个', rate: 1 },
    { unit: '箱', rate: 12 },
    { unit: '盒' },
  ]);
});

test('a new grade is known by its code after a save, or by its name if it had no code yet', () => {
  const saved = [{ itemGradeNum: 5, itemGradeName: '大果', itemGradeCode: '0002' }];
  const numberOf = (itemGradeCode: string) =>
    numberedGrades([{ itemGradeName: '大果', itemGradeCode }], saved)![0]!.itemGradeNum;
  expect(['0002', '', '0003'].map(numberOf)).toEqual([5, 5, undefined]);
});

test('a grade has a name, a code and outside supermarkets a level of its own', () => {
  const line = { itemGradeType: 2, itemGradeName: '小果', itemGradeCode: '0002' };
  const problem = (other: object, isSupermarket = false) =>
    gradeProblem(line, { goods: { itemCode: '0001' }, others: [{ ...line, ...other }], isSupermarket });
  expect(problem({})).toBe('分级一级已存在');
  expect(problem({}, true)).toBe('名称小果已存在');
  expect(problem({ itemGradeType: 1, itemGradeName: '大果' })).toBe('代码0002明细已存在');
  expect(problem({ itemGradeType: 1, itemGradeName: '大果', itemGradeCode: '0003' })).toBeUndefined();
  // The taken codes are in any order.
  expect(freeCode('000123', ['000124', '000123'])).toBe('000125');
  expect(freeCode('0099', ['0099'])).toBe('00100');
});

const apple = { itemNum: 1, itemCode: '1', itemName: '苹果', itemUnit: '个' };

test('a kit never holds itself, nor a member twice', () => {
  const members = withMember([{ kitItemNum: 2, posItemKitAmount: 3 }], apple, 7);
  expect(members).toMatchObject([{ kitItemNum: 1, posItemKitAmount: 1 }, { kitItemNum: 2 }]);
  expect(withMember(members, apple, 7)).toBe(members);
  expect(withMember(members, { ...apple, itemNum: 7 }, 7)).toBe(members);
});

test.each([
  ['6901234567892', true],
  ['06901234567892', true],
  ['690123456789', false],
  ['690123456789234', false],
  ['6801234567892', false],
])('the register knows %s: %s', (code, isKnown) => expect(isRegistered(code)).toBe(isKnown));

test('a record travels in the units of the back office, and a copy without the pictures that were taken out', () => {
  const posImageDTOS = [1, 2].map((posImageId) => ({ posImageId, posImageUrl: '' }));
  const copy = goods({ itemNum: 0, posImageDTOS, itemTransferGross: 0.1, itemScope: 'OFFLINE,ONLINE' });
  expect(copy.itemTransferGross).toBe(10);
  const images = copy.images.map((image) => ({ ...image, deleted: image.id === 2 }));
  const kept = { ...copy, images, posItemKits: [{ itemNum: 3, kitItemNum: 4, posItem: apple }] };
  expect(recordOf(kept, [], false)).toMatchObject({
    itemNum: undefined,
    itemTransferGross: 0.1,
    itemScope: 'OFFLINE,ONLINE',
    posImageDTOS: [{ posImageId: 1 }],
    posItemKits: [{ itemNum: undefined, kitItemNum: 4 }],
  });
  expect(recordOf({ ...kept, itemScopes: [] }, [], false)).toMatchObject({ itemScope: false });
});
