import type { Booked } from '#/documents/auditQuestion';
import { activity } from '#/trade/till/promotion/activity';
import { activityProblem, discountProblem, type TillActivity } from '#/trade/till/promotion/activityRules';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import { type AmountOffer, amountProblem } from '#/trade/till/promotion/amountRules';
import { hasEnded, isNightly, neverRuns } from '#/trade/till/promotion/promotionChecks';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';
import {
  type LadderStep,
  ladderProblem,
  type QuantityOffer,
  quantityOfferProblem,
  quantityTypeIsFixed,
} from '#/trade/till/promotion/quantityRules';
import { bindPlainSession } from '#test/wire';

const posVariant = { itemNum: 7, itemName: '牛奶', itemRegularPrice: 10 };
const other = { itemNum: 8, itemName: '酸奶', itemRegularPrice: 10 };
const days = { dateFrom: '2024-05-01', dateTo: '2024-05-01', timeFrom: '10:00', timeTo: '10:00' };
const category = [{ posItemTypeCode: '01', posItemTypeName: '水果' }];
const level = [{ value: 3, label: 'V1' }];

const single: TillActivity = { ...activity.usual, ...days, details: [{ posVariant, specialPrice: 8 }] };
const priced = (memberSpecialPrice: number | undefined) => ({ posVariant, specialPrice: 8, memberSpecialPrice });

test.each<[string, Partial<TillActivity>, string | undefined]>([
  ['equal start and end', {}, undefined],
  ['an end before the start', { timeTo: '09:59' }, '开始时间不可以大于结束时间'],
  ['a rate of 1 where prices count', { discount: 1 }, undefined],
  ['a rate of 1', { type: 'SINGLE_DISCOUNT', discount: 1, details: [] }, '折率必须大于0并且小于1'],
  ['a rate of 0', { type: 'WHOLE_DISCOUNT', discount: 0 }, '折率必须大于0并且小于1'],
  [
    'members, but which?',
    { cardOnly: true, details: [] },
    '开启"仅会员参与"时，应用会员等级或储值卡类型请选择其中一种',
  ],
  ['members of one level', { cardOnly: true, levels: level }, undefined],
  ['no goods', { details: [], memberSpecialPrice: true }, '商品明细不可为空'],
  [
    'no price for members',
    { memberSpecialPrice: true, details: [priced(undefined), { ...priced(undefined), posVariant: other }] },
    '商品明细中【牛奶】【酸奶】未设置会员特价',
  ],
  [
    'members who pay more',
    { memberSpecialPrice: true, details: [priced(8.01)] },
    '会员特价不得高于特价价格，请调整【牛奶】',
  ],
  ['members who pay the same', { memberSpecialPrice: true, details: [priced(8)] }, undefined],
  ['no categories', { type: 'CATEGORY_DISCOUNT', discount: 0.8, repeatEnd: '' }, '类别不可以为空'],
  ['an end of the repetition without a day', { repeatEnd: '' }, '直到结束日期不可为空'],
])('an activity with %s', (_, change, problem) => {
  expect(activityProblem({ ...single, ...change })).toBe(problem);
});

test('nobody audits more than they may give', () => {
  const low = { ...single, details: [{ posVariant, specialPrice: 7.99 }] };
  expect(discountProblem(low, 0.8)).toBe(
    '以下商品超过当前用户最大促销折扣率：\n[牛奶]促销单价[7.99]小于最大折扣单价[8.00]',
  );
  expect(discountProblem(single, 0.8) ?? discountProblem(low) ?? discountProblem(low, 0)).toBeUndefined();
  const rate = { ...single, type: 'WHOLE_DISCOUNT' as const, discount: 0.79 };
  expect([discountProblem(rate, 0.8), discountProblem({ ...rate, discount: 0.8 }, 0.8)]).toEqual([
    '折扣率超过当前用户最大促销折扣率',
    undefined,
  ]);
});

test('the times are those of each day: a night passes as a period, and is asked about', () => {
  const night = { ...single, dateTo: '2024-05-02', timeFrom: '22:00', timeTo: '06:00' };
  expect([activityProblem(night), isNightly(night), isNightly(single)]).toEqual([undefined, true, false]);
});

test('a plan is over when its last minute has passed, unless it is repeated', () => {
  expect([
    hasEnded(single, '2024-05-01 10:00'),
    hasEnded(single, '2024-05-01 10:01'),
    hasEnded({ ...single, repeatType: 'EVERY_YEAR' }, '2024-05-02 00:00'),
  ]).toEqual([false, true, false]);
});

test('the question before an audit says what a promotion does, and what is odd about it', () => {
  bindPlainSession({ user: { privileges: ['商品档案进货价格查看'] } });
  const running = { dateFrom: '2999-05-01', dateTo: '2999-05-03' };
  const costly = { ...posVariant, itemCostPrice: 6 };
  const known = ({ facts = [], warnings = [] }: Booked) => {
    const [days, ...others] = facts.filter(Boolean);
    expect(days).toEqual(['活动日期：', expect.stringContaining(' ~ ')]);
    return [others, warnings.filter(Boolean)];
  };
  const rate = { ...single, ...running, type: 'SINGLE_DISCOUNT' as const, discount: 0.2 };
  expect(known(activity.effectOf({ ...rate, details: [{ posVariant: costly, specialPrice: 0 }] }))).toEqual([
    ['原价¥100的商品，售价¥20.00', '品项：1', '标准价 → 促销价：', '牛奶  ¥10.00 → ¥2.00'],
    ['低于成本价：牛奶'],
  ]);
  const dear = { ...single, ...running, details: [{ posVariant, specialPrice: 12 }] };
  expect(known(activity.effectOf(dear))[1]).toEqual(['高于标准价：牛奶']);
  expect(known(activity.effectOf(single))[1]).toEqual(['活动的结束时间已过，审核后不会生效']);
  const money = { ...amountOffer.usual, ...running, type: 'MONEY' as const, billMoney: 100, discountMoney: 20 };
  expect(known(amountOffer.effectOf(money))).toEqual([['消费满¥100.00，减¥20.00'], []]);
  const many = { ...quantityOffer.usual, ...running, details: [{ posVariant, specialPrice: 8, minAmount: 3 }] };
  expect(known(quantityOffer.effectOf(many))[0]).toEqual([
    '品项：1',
    '标准价 → 促销价：',
    '牛奶  ¥10.00 → ¥8.00  起始数量 3',
  ]);
  const together = { ...many, type: 'SCOPE' as const, minAmount: 5 };
  expect(known(quantityOffer.effectOf(together))[0]).toEqual([
    '起始数量 5',
    '品项：1',
    '标准价 → 促销价：',
    '牛奶  ¥10.00 → ¥8.00',
  ]);
  const priced = { posVariant, ladderPrice1: 8, ladderPrice2: 7, ladderPrice3: 7 };
  const stepped = { ...many, type: 'LADDER' as const, ladder: steps(3, 6, 9), details: [priced] };
  expect(known(quantityOffer.effectOf(stepped))[0]).toEqual([
    '阶梯1起始数量 3',
    '阶梯2起始数量 6',
    '阶梯3起始数量 9',
    '品项：1',
    '标准价 → 促销价：',
    '牛奶  ¥10.00 → ¥8.00',
    '牛奶  ¥10.00 → ¥7.00',
  ]);
  expect(known(quantityOffer.effectOf({ ...stepped, ladder: steps(3) }))[0]).toEqual([
    '阶梯1起始数量 3',
    '品项：1',
    '标准价 → 促销价：',
    '牛奶  ¥10.00 → ¥8.00',
  ]);
});

test('a promotion for the weekend never runs on a Thursday', () => {
  const workdays = ['monActived', 'tuesActived', 'wedActived', 'thursActived', 'fridayActived'];
  const weekend = { ...single, ...Object.fromEntries(workdays.map((day) => [day, false])) };
  const between = (dateFrom: string, dateTo: string) => neverRuns({ ...weekend, dateFrom, dateTo });
  expect([between('2024-05-02', '2024-05-02'), between('2024-05-02', '2024-05-03')]).toEqual([true, true]);
  expect([between('2024-05-02', '2024-05-04'), between('2024-05-05', '2024-05-05')]).toEqual([false, false]);
  expect(neverRuns({ ...weekend, repeatType: 'EVERY_MONTH' })).toBe(false);
  expect(neverRuns({ ...weekend, satActived: false, sunActived: false, repeatType: 'EVERY_MONTH' })).toBe(true);
});

const steps = (...quantities: (number | undefined)[]): LadderStep[] =>
  quantities.map((limitAmount) => ({ limitAmount, discount: 0.9 }));

test.each<[LadderStep[], 'PRICE' | 'DISCOUNT', string | undefined]>([
  [steps(10, 20, undefined), 'DISCOUNT', undefined],
  [steps(), 'PRICE', '请至少设置一种阶梯的起始数量'],
  [steps(10, 10), 'PRICE', '阶梯2的起始数量必须大于阶梯1的起始数量'],
  [steps(undefined, 5, 3), 'PRICE', '阶梯2的起始数量必须大于阶梯1的起始数量'],
  [steps(1, 5, 3), 'PRICE', '阶梯3的起始数量必须大于阶梯2的起始数量'],
  [[{ limitAmount: 5, discount: 1 }], 'DISCOUNT', '阶梯的折扣率必须在0到1之间'],
  [[{ limitAmount: 5 }], 'DISCOUNT', '阶梯的折扣率必须在0到1之间'],
  [[{ limitAmount: 5 }], 'PRICE', undefined],
])('steps %j by %s: %s', (ladder, way, problem) => {
  expect(ladderProblem(ladder, way)).toBe(problem);
});

const above: QuantityOffer = {
  ...quantityOffer.usual,
  ...days,
  details: [{ posVariant, specialPrice: 8, minAmount: 2 }],
};
test.each<[string, Partial<QuantityOffer>, string | undefined]>([
  ['a price above two', {}, undefined],
  ['a line without a quantity', { details: [{ posVariant, specialPrice: 8 }] }, '商品明细中【牛奶】起始数量必须大于零'],
  ['a range from nothing', { type: 'SCOPE' }, '范围超量特价的起始数量必须大于0'],
  ['a step without a price', { type: 'LADDER', ladder: steps(3) }, '商品明细中【牛奶】阶梯特价未填写，请检查'],
  [
    'a step that has no price of its own',
    {
      type: 'LADDER',
      ladder: [{ limitAmount: 3 }, { limitAmount: 6, priceType: 1 }],
      details: [{ posVariant, ladderPrice1: 8, ladderPrice3: 8 }],
    },
    undefined,
  ],
  ['steps whose own rate counts', { type: 'LADDER', priceType: 'DISCOUNT', ladder: steps(3), discount: 1 }, undefined],
  ['no suppliers', { type: 'EVEN', priceType: 'DISCOUNT', discount: 0.8, scopeType: 'SUPPLIER' }, '供应商不可以为空'],
])('an over-quantity price with %s', (_, change, problem) => {
  expect(quantityOfferProblem({ ...above, ...change })).toBe(problem);
});

test('its type stays while it has goods, or a range that can still be seen', () => {
  const range = { ...above, details: [], itemCategory: category, exceptItem: [other] };
  expect([
    quantityTypeIsFixed(above),
    quantityTypeIsFixed({ ...range, scopeType: 'SUPPLIER' }),
    quantityTypeIsFixed({ ...range, scopeType: 'CATEGORY', exceptItem: [] }),
    quantityTypeIsFixed({ ...range, scopeType: 'ITEM' }),
  ]).toEqual([
    '已添加商品不可以修改特价类型',
    '已添加例外商品不可以修改特价类型',
    '已添加类别不可以修改特价类型',
    undefined,
  ]);
});

const bill: AmountOffer = { ...amountOffer.usual, ...days, discount: 0.8, details: [{ posVariant }] };
test.each<[string, Partial<AmountOffer>, string | undefined]>([
  ['a rate', {}, undefined],
  ['money, whatever the rate', { type: 'MONEY', discount: 1 }, undefined],
  ['no goods', { details: [] }, '商品明细不可为空'],
  ['no categories', { assignedType: 'CATEGORY' }, '类别不可以为空'],
  ['categories without exceptions', { assignedType: 'CATEGORY', itemCategory: category, details: [] }, undefined],
])('an over-amount discount with %s', (_, change, problem) => {
  expect(amountProblem({ ...bill, ...change })).toBe(problem);
});

test.each([
  [99, true, true],
  [11, false, false],
])('a promotion that excludes a shop belongs to the user of branch %s: %s', (branchNum, all_branch_region, isOurs) => {
  const appliedBranch = [{ branchNum: 11, branchName: '人民路店' }];
  bindPlainSession({
    user: { branchNum, branchs: [{ branchNum }, ...appliedBranch] as never },
    unionUser: { type: 'ADMIN', all_branch_region } as never,
  });
  expect(activity.isOurs({ ...single, branchNum, exceptBranch: true, appliedBranch })).toBe(isOurs);
});
