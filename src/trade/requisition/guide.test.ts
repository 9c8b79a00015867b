import { type GuideForm, guideRequest, missingInGuide, Rule, Scope } from '#/trade/requisition/guide';
import { orderedGoods, repeatedLines, withChoice } from '#/trade/requisition/repeatedGoods';
import { orderedRequestLine, type RequestGoods, requestedQty } from '#/trade/requisition/requestLine';
import type { SavedRequestLine } from '#/trade/requisition/requestOrderService';
import { shortLine } from '#/trade/requisition/shortage';
import { bindPlainSession } from '#test/wire';

beforeEach(() => bindPlainSession());

const form: GuideForm = {
  branchNum: 11,
  branchName: '人民路店',
  outBranchNum: 2,
  isAutomatic: false,
  scope: Scope.all,
  categories: [],
  dateFrom: '2026-12-01',
  dateTo: '2026-12-20',
  rule: Rule.suggested,
  numday: '',
};

test.each<[Partial<GuideForm>, string | undefined]>([
  [{}, undefined],
  [{ scope: Scope.categories }, '请选择商品类别'],
  [{ scope: Scope.template }, '请选择商品查询模板'],
  [{ scope: Scope.notRequested, dayUnRequest: 0 }, '请输入大于0的天数'],
  [{ rule: Rule.soldInMonths }, '请输入数字'],
  [{ rule: Rule.soldInMonths, numday: '12' }, undefined],
  [{ rule: Rule.soldInMonths, numday: '01' }, '请输入1-12正整数'],
  [{ rule: Rule.soldInMonths, numday: '13' }, '请输入1-12正整数'],
  [{ rule: Rule.soldInDays, numday: '30' }, undefined],
  [{ rule: Rule.soldADay, numday: '07' }, '请输入正整数'],
  [{ rule: Rule.soldADay, numday: '-3' }, '请输入正整数'],
])('the guide answers %o with %s', (changes, expected) =>
  expect(missingInGuide({ ...form, ...changes })).toBe(expected),
);

test('the guide sends what belongs to scope and rule, and nothing else', () => {
  const inventory = { requestBranchInventory: 5, requestUseQty: 4, numday: '3' };
  expect(guideRequest({ ...form, ...inventory, rule: Rule.soldInDays })).toMatchObject({
    requestType: 5,
    day: 3,
    requestBranchInventory: 5,
  });
  const sold = guideRequest({ ...form, ...inventory, scope: Scope.sold, rule: Rule.soldInMonths });
  expect(sold).toMatchObject({ month: 3, dateFrom: '2026-12-01 00:00:00', dateTo: '2026-12-20 00:00:00' });
  expect(sold).not.toHaveProperty('requestBranchInventory');
  expect(guideRequest({ ...form, ...inventory, rule: Rule.fixed })).toMatchObject({ requestUseQty: 4 });
});

const apple = {
  itemNum: 1,
  itemName: '苹果',
  itemCode: '1',
  itemUnit: '公斤',
  itemTransferUnit: '箱',
  itemTransferRate: 10,
  itemPurchaseUnit: '筐',
  itemPurchaseRate: 20,
  itemBranchTransferPrice: 3,
} as RequestGoods;

test('what was ordered or proposed in another pack costs what that pack costs', () => {
  const line = (itemUseRate: number) => orderedRequestLine(apple, { count: 2, itemUseRate });
  expect(line(10)).toMatchObject({ count: 2, itemUseUnit: '箱', itemUsePrice: 30 });
  expect(line(20)).toMatchObject({ count: 2, itemUseUnit: '筐', itemUsePrice: 60 });
  expect(line(1)).toMatchObject({ count: 2, itemUseUnit: '公斤', itemUsePrice: 3 });
  // A pack that is no longer sold
  expect(line(25)).toMatchObject({ count: 5, itemUseUnit: '箱', itemUsePrice: 30 });
  // The same quantity in a larger pack
  const part = orderedRequestLine({ ...apple, itemTransferRate: 24 }, { count: 2, itemUseRate: 8 });
  expect([part.count, requestedQty(part)]).toEqual([0.667, 16]);
  // 10 pieces of a pack of 24 that is no longer sold
  expect(orderedRequestLine(apple, { count: 0.417, itemUseRate: 24 }).count).toBe(1);
});

test('what was short is proposed as far as the centre has it; its stock stays in base units', () => {
  const line = (itemQty: number, itemCenterQty: number | null) =>
    shortLine(apple, { itemNum: 1, itemQty, itemCenterQty }, {});
  expect(line(50, 30)).toMatchObject({ count: 3, itemShortageNum: 5, centerInventoryQty: 30, checked: true });
  expect(line(50, null)).toMatchObject({ count: 0, centerInventoryQty: 0 });
});

test('of repeated goods the largest order stands, and never none', () => {
  const line = (itemNum: number, itemUseQty: number, itemUseUnit = '箱') =>
    ({
      itemNum,
      itemUseUnit,
      itemUseQty,
      itemUseRate: itemUseUnit === '箱' ? 24 : 1,
    }) as SavedRequestLine;
  const orders = {
    A: [line(1, 2), line(2, 1), line(4, 1), line(4, 3, '支')],
    B: [line(1, 5, '支')],
    C: [line(3, 1), line(3, 2)],
  };
  const lines = repeatedLines(Object.entries(orders).flatMap(([number, own]) => orderedGoods(number, own)));
  const standing = (all: { requestFlag: boolean }[]) => all.map(({ requestFlag }) => requestFlag);
  // 2 cases are more than 5 pieces. Two lines of one order aren't repeated goods.
  expect(lines).toMatchObject([
    { itemNum: 1, itemUseUnit: '箱' },
    { itemNum: 1, itemUseUnit: '支' },
  ]);
  expect(standing(lines)).toEqual([true, false]);
  expect(standing(withChoice(lines, lines[0]!, false))).toEqual([true, false]);
  const both = withChoice(lines, lines[1]!, true);
  expect(standing(withChoice(both, both[0]!, false))).toEqual([false, true]);
  expect(orderedGoods('A', orders.A)[2]).toMatchObject({ itemUseQty: 27, itemQty: 27 });
  expect(orderedGoods('C', orders.C)).toMatchObject([{ itemUseQty: 3, itemUseUnit: '箱', itemQty: 72 }]);
  // 10 pieces are shown as 0.417 of a case.
  expect(orderedGoods('D', [line(1, 0.417)])).toMatchObject([{ itemQty: 10 }]);
});
