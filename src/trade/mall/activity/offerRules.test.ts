import type { ActivityGoods } from '#/trade/mall/activity/activity';
import { asBegun, bodyOf, faultIn, lostNames } from '#/trade/mall/activity/activityFields';
import type { ActivityKind } from '#/trade/mall/activity/activityKind';
import { type BundlingSale, bundlingSale } from '#/trade/mall/activity/bundlingSale';
import { couponProblem, newCoupon, openCoupon, storedCoupon } from '#/trade/mall/activity/couponSetting';
import { type FlashSale, flashSale } from '#/trade/mall/activity/flashSale';
import {
  type FullDiscountActivity,
  fullDiscount,
  fullDiscountText,
  withRule,
} from '#/trade/mall/activity/fullDiscount';
import { withParents } from '#/trade/mall/activity/goodsScope';
import { betweenSteps, withNextStep } from '#/trade/mall/activity/ladder';
import { limitDiscount } from '#/trade/mall/activity/limitDiscount';
import {
  type MarkupPurchasePromotion,
  markupPurchase,
  withoutLastStep,
  withStep,
  withStepGoods,
} from '#/trade/mall/activity/markupPurchase';
import {
  type BargainGoods,
  freshBargain,
  type MassBargainPromotion,
  massBargain,
} from '#/trade/mall/activity/massBargain';
import { chosenRewards, type DiscountContent, discountParams, openReward } from '#/trade/mall/activity/rewards';
import { bindPlainSession } from '#test/wire';

beforeEach(() => {
  bindPlainSession({ unionUser: { type: 'OWNER' } });
});

const line = (own: Partial<BargainGoods> = {}): ActivityGoods => ({
  ...{ product_id: 1, variant_id: 11, product_name: '苹果', std_price: 100, price: 40, max_amount: 10 },
  ...own,
});
/** What is sent while an activity runs. */
const runningBody = <Draft extends object>(kind: ActivityKind<Draft>, own: Draft) => {
  const record = { ...own, effective_state: 'IN_TIME' };
  return bodyOf(kind, { record, opened: record }, false);
};
/** Returns the fault of a new activity that has a name and these fields. */
async function problemOf<Draft extends object>(kind: ActivityKind<Draft>, own: Partial<Draft>): Promise<unknown> {
  const record = { ...kind.begin(), name: '周末', ...own };
  return (await faultIn(kind, { record, opened: record }))?.text;
}

test('thresholds stay between those of their neighbours', () => {
  const steps = [100, 200, 300].map((full_money) => ({ full_money, full_amount: full_money }));
  const held = (place: number, typed: number) => betweenSteps(steps, place, 'full_money', 0.01)(typed);
  expect([held(1, 50), held(1, 350), held(1, 150), held(0, 0), held(2, 1e9)]).toEqual([
    100.01, 299.99, 150, 0.01, 99_999_998.99,
  ]);
  expect(betweenSteps(steps, 1, 'full_amount', 1)(50)).toBe(101);
  const next = (last: number) =>
    withNextStep([...steps.slice(0, 2), { full_money: last }], 'full_money', 0.01, { full_money: 0 }).map(
      ({ full_money }) => full_money,
    );
  expect([next(300), next(5)]).toEqual([
    [100, 200, 300, 300.01],
    [100, 200, 200.01, 200.02],
  ]);
});

test('rewards that stay chosen keep their values; a discount is chosen as money off', () => {
  const held: DiscountContent[] = [
    { discount_type: 'DISCOUNT', discount_rate: 0.85 },
    { discount_type: 'REWARD_POINT', point: 9 },
  ];
  const [money, free, points] = discountParams();
  expect(chosenRewards(held, [points!, money!])).toEqual([
    { discount_type: 'REWARD_POINT', point: 9, ...points },
    { discount_type: 'DISCOUNT', discount_rate: 0.85, ...money },
  ]);
  expect(chosenRewards([], [points!])[0]!.point).toBe(1);
  const freight = { discount_type: 'DISCOUNT_FEE_MONEY' } as const;
  expect(openReward(freight).discount_fee_type).toBe('FREE');
  expect(openReward({ ...freight, discount_fee_money: 0 }).discount_fee_type).toBe('DISCOUNT');
  // A delivery fee that was never set is stored, and read, as free delivery.
  const stored = JSON.parse(JSON.stringify(chosenRewards([], [free!]))) as DiscountContent[];
  expect(openReward(stored[0]!)).toEqual(stored[0]);
});

const nth = (discount_rate: number | null, own: Partial<FullDiscountActivity> = {}): Partial<FullDiscountActivity> => ({
  calculate_rule: 'AMOUNT_SECTION',
  detail_params: [{ full_amount: 2, discount_contents: [{ discount_type: 'DISCOUNT', discount_rate }] }],
  ...own,
});
const giving = (...discount_contents: DiscountContent[]): Partial<FullDiscountActivity> => ({
  detail_params: [{ full_money: 100, discount_contents }],
});
test.each<[string, Partial<FullDiscountActivity>, string | undefined]>([
  ['', {}, '请选择赠送内容'],
  [
    '满100元立减5元,送10积分',
    giving({ discount_type: 'DISCOUNT_MONEY', discount_money: 5 }, { discount_type: 'REWARD_POINT', point: 10 }),
    undefined,
  ],
  ['', giving({ discount_type: 'DISCOUNT' }), '请输入折扣值'],
  ['满100元减0元配送费', giving({ discount_type: 'DISCOUNT_FEE_MONEY', discount_fee_type: 'DISCOUNT' }), undefined],
  ['活动商品，每满2件第2件半价', nth(0.5), undefined],
  ['相同商品，每满2件第2件打8.5折', nth(0.85, { single_threshold: true }), undefined],
  ['活动商品，每满2件第2件免费', nth(0), undefined],
  ['未设置折扣值', nth(null), '请输入折扣值'],
  ['满100元送赠品', { ...giving({ discount_type: 'REWARD_PRODUCT' }), member_type: 'LEVEL' }, '请选择会员等级'],
])('a full discount that says "%s"', async (text, own, problem) => {
  expect(fullDiscountText({ ...fullDiscount.begin(), ...own })).toBe(text);
  expect(await problemOf(fullDiscount, own)).toBe(problem);
});

test('every so-manieth piece travels as a number of pieces, and another rule begins anew', () => {
  const begun = fullDiscount.begin();
  expect(fullDiscount.body({ ...begun, ...nth(0.5) })).toMatchObject({
    ...{ calculate_rule: 'AMOUNT', section_discount: true, use_rule: 'CIRCLE', member_labels: null, cycle_rule: null },
  });
  expect(fullDiscount.body(begun)).toMatchObject({
    ...{
      calculate_rule: 'MONEY',
      section_discount: false,
      use_rule: 'FLOOR',
      except_variant_ids: [],
      branch_ids: null,
    },
  });
  expect(withRule(begun, { calculate_rule: 'MONEY' })).toEqual({});
  expect(withRule(begun, { use_rule: 'CIRCLE' }).detail_params).toHaveLength(1);
  const combined = { ...begun, overlap_allowances: ['优惠券', '限时折扣'] };
  expect(withRule(combined, { calculate_rule: 'AMOUNT_SECTION' }).overlap_allowances).toEqual(['优惠券']);
});

test('a group keeps its name when its parent was not chosen', () => {
  const groups = [
    { id: 1, name: '水果' },
    { id: 2, name: '苹果', parent_id: 1 },
    { id: 3, name: '叶菜', parent_id: 9 },
  ];
  expect(withParents(groups).map(({ name }) => name)).toEqual(['水果', '水果-苹果', '叶菜']);
});

test('coupons count between two days or from their issue, never both', () => {
  const chosen = { ...newCoupon, id: 1, name: '满50减5' };
  const dated = { ...chosen, effective_start: '2024-05-02', effective_end: '2024-05-01' };
  expect(couponProblem([newCoupon, dated])).toBe('开始日期不能晚于结束日期');
  expect(couponProblem([{ ...newCoupon, time_type: 'period' }])).toBe('请选择优惠券');
  expect(couponProblem([chosen])).toBe('请选择优惠券可使用时间');
  expect(storedCoupon(openCoupon(dated))).not.toHaveProperty('days');
  expect(storedCoupon(openCoupon(chosen))).not.toHaveProperty('effective_start');
  const changed = openCoupon(storedCoupon(dated));
  expect(storedCoupon({ ...changed, time_type: 'period' })).toMatchObject({ start_days: 0, days: 1 });
});

test('a step of an exchange offer goes with its goods, and the next one begins without any', async () => {
  const goods = [line({ variant_id: 1 }), line({ variant_id: 2 })];
  const one = { ...markupPurchase.begin(), products: withStepGoods(0, goods.slice(0, 1)) };
  const two = withStep(one);
  expect(two.conditions.map(({ id, condition_money }) => [id, condition_money])).toEqual([
    [0, 1],
    [1, 1.01],
  ]);
  expect(await problemOf(markupPurchase, two)).toBe('阶梯二没有选择换购商品');
  expect(await problemOf(markupPurchase, { ...two, branch_range_type: 'SELECTED' })).toBe('请选择门店');
  const full = { ...two, products: withStepGoods(1, goods, two.products) };
  expect(full.products.map(({ condition_id }) => condition_id)).toEqual([0, 1]);
  expect(await problemOf(markupPurchase, full)).toBeUndefined();
  const left = withoutLastStep(full);
  expect(withStep(left).products).toEqual(one.products);
  // Goods that were opened with another step move to the step that they are picked for.
  expect(withStepGoods(1, goods, [], full.products).map(({ condition_id }) => condition_id)).toEqual([1, 1]);
  // Goods of a removed step may still be stored.
  expect(withStep({ ...left, products: full.products }).conditions.at(-1)!.id).toBe(2);
  // Goods that have no step belong to the one that they are picked for.
  expect(withStepGoods(1, goods, goods).map(({ condition_id }) => condition_id)).toEqual([1, 1]);
});

test('an exchange offer that has begun meanwhile keeps its steps and their goods', () => {
  const goods = [1, 2, 3].map((variant_id) => line({ variant_id }));
  const stored = {
    ...withStep(markupPurchase.begin()),
    products: withStepGoods(1, goods.slice(1, 2), withStepGoods(0, goods.slice(0, 1))),
  };
  const more = withStep(stored);
  const products = withStepGoods(2, goods, stored.products);
  expect(asBegun(markupPurchase, { ...more, products }, stored)).toEqual(stored);
  expect(asBegun(markupPurchase, withoutLastStep(stored), stored)).toEqual(stored);
});

test('customers and rule of a full discount that has begun meanwhile are those that it has', () => {
  const stored: FullDiscountActivity = { ...fullDiscount.begin(), member_type: 'LEVEL', member_levels: [2] };
  const changed = { ...stored, ...withRule(stored, { use_rule: 'CIRCLE' }), member_type: 'ALL' as const };
  expect(asBegun(fullDiscount, changed, stored)).toEqual(stored);
});

test('goods that must be bought and those that never count are two lists', () => {
  const stored = {
    ...markupPurchase.begin(),
    condition_variant_ids: [line()],
    group_ids: [{ id: 7, name: '水果' }],
  };
  const opened = markupPurchase.open!(stored as unknown as MarkupPurchasePromotion);
  expect(markupPurchase.body(opened)).toMatchObject({
    ...{ product_type: 'SPECIFIED', except_condition_variant_ids: null, group_ids: null },
    condition_variant_ids: [{ variant_id: 11 }],
  });
  const all = { ...opened, scope: { ...opened.scope, type: 'ALL' as const } };
  expect(markupPurchase.body(all)).toMatchObject({ except_condition_variant_ids: [], condition_variant_ids: null });
  const groups = { ...opened, scope: { ...opened.scope, type: 'GROUP' as const, excepted: [line()] } };
  expect(runningBody(markupPurchase, groups)).toMatchObject({ except_condition_variant_ids: [{ variant_id: 11 }] });
});

test.each<[Partial<BargainGoods>, string | undefined]>([
  [{ price: 100 }, undefined],
  [{ price: 100.01 }, '商品"苹果"的砍价底线不能大于初始价格'],
  [{ order_create_lower_limit: 40 }, '商品"苹果"的下单底线必须大于砍价底线'],
  [{ order_create_lower_limit: 100 }, '商品"苹果"的下单底线必须小于初始价格'],
  [{ order_create_lower_limit: 99.99 }, undefined],
  [{ sold_amount: 11, bargain_upper_limit: 1 }, '商品"苹果"的活动库存设置需不小于当前销量'],
  [{ sold_amount: 11, price: 100.01 }, '商品"苹果"的砍价底线不能大于初始价格'],
  [{ bargain_count: 6, bargain_upper_limit: 10 }, '商品"苹果"的单次上限过低，请重新调整'],
  [{ bargain_count: 6, bargain_upper_limit: 10.01 }, undefined],
])('a bargain from 100 to 40 with %j: %s', async (own, problem) => {
  expect(await problemOf(massBargain, { products: [{ ...freshBargain(line()), ...own }] })).toBe(problem);
});

test('helpers get coupons so many times, or none at all', async () => {
  const products = [freshBargain(line())];
  expect(await problemOf(massBargain, { products, coupon_settings_enable: true })).toBe('每人赠送次数不得小于1');
  const entered = { ...massBargain.begin(), coupon_settings: [newCoupon], max_assist_reward_amount: 3 };
  expect(massBargain.body(entered)).toMatchObject({ coupon_settings: null, max_assist_reward_amount: null });
});

test.each<[Partial<BundlingSale>, string | undefined]>([
  [{}, undefined],
  [{ accessory_products: [] }, '请选择搭配商品'],
  [{ pay_types: ['POINT'] }, '支付方式仅积分支付，积分支付上限必须为100%'],
  [{ pay_types: ['POINT'], point_max_ratio: 1 }, undefined],
  [{ point_max_ratio: 1.01 }, '积分支付上限需在0到100之间'],
  [{ sub_variant_lower_limit: 3, sub_variant_upper_limit: 2 }, '搭配商品起购量 ≤ 搭配商品限购量'],
  [{ products: [line({ sold_amount: 11 })] }, '主商品"苹果"的活动库存设置需不小于当前销量'],
  [{ accessory_products: [{ ...line(), fixed_amount: 3 }] }, '搭配商品的单笔限购必须大于等于固定加购数量'],
])('a bundle with %j: %s', async (own, problem) => {
  const goods = { products: [line()], accessory_products: [line()] };
  expect(await problemOf(bundlingSale, { ...goods, ...own })).toBe(problem);
});

test('what is fixed while an offer runs neither stops its save nor changes with it', async () => {
  const running = { effective_state: 'IN_TIME' } as const;
  const goods = { products: [line()], accessory_products: [line({ max_amount_per_order: null })] };
  expect(await problemOf(bundlingSale, { ...goods, ...running, pay_types: null, pick_types: [] })).toBeUndefined();
  expect(runningBody(bundlingSale, goods)).toMatchObject({ accessory_products: goods.accessory_products });
  expect(await problemOf(fullDiscount, running)).toBeUndefined();
  expect(await problemOf(massBargain, { ...goods, ...running, coupon_settings_enable: true })).toBeUndefined();
  const daily: Partial<FlashSale> = {
    products: [{ ...line(), hour_discounts: [{ hour: 8 }] }],
    ...{ mode: 'NATURAL_DAY', reset_limit: true },
  };
  expect(await problemOf(flashSale, daily)).toBe('开启过期抢购不允许重置库存');
  expect(await problemOf(flashSale, { ...daily, ...running })).toBeUndefined();
  expect(await problemOf(limitDiscount, { ...goods, ...running, discount_type: 'DISCOUNT' })).toBeUndefined();
});

test('what is fixed about goods stays so once they are sold, whatever asks for a change', async () => {
  const sold = { ...freshBargain(line()), new_product: true };
  const opened: MassBargainPromotion = { ...massBargain.begin(), effective_state: 'IN_TIME', products: [sold] };
  const fresh = line({ variant_id: 12, price: 7 });
  const held = { ...opened, coupon_disable: false, products: [{ ...sold, price: 1, max_amount: 5 }, fresh] };
  const left = asBegun(massBargain, held, opened);
  expect(left.coupon_disable).toBe(true);
  expect(left.products).toMatchObject([{ price: 40, max_amount: 5 }, { price: 7 }]);
  expect(lostNames(massBargain, held, opened)).toBe('优惠券叠加、砍价底线');

  // Stored goods can't be mended any more, so only new ones are checked.
  const wrong = { order_create_lower_limit: 1 };
  const problem = async (...products: BargainGoods[]) => {
    const record = { ...opened, name: '一起砍', products };
    return (await faultIn(massBargain, { record, opened: { ...opened, products: [{ ...sold, ...wrong }] } }))?.text;
  };
  expect(await problem({ ...sold, ...wrong })).toBeUndefined();
  expect(await problem({ ...fresh, ...wrong })).toBe('商品"苹果"的下单底线必须大于砍价底线');
});

test('goods that a running bundle sells stay in it, and new ones can leave', () => {
  const [main, fresh] = [line(), line({ variant_id: 12 })];
  const goods = { products: [main], accessory_products: [main] };
  const opened: BundlingSale = Object.freeze({ ...goods, effective_state: 'IN_TIME' });
  const more = { ...opened, products: [main, fresh] };
  expect(asBegun(bundlingSale, { ...more, products: [fresh] }, more, opened).products).toEqual([fresh, main]);
  expect(asBegun(bundlingSale, { ...more, products: [main] }, more, opened).products).toEqual([main]);
  // A change that has no effect must not count as unsaved.
  expect(asBegun(bundlingSale, { ...opened, pick_types: ['EXPRESS'] }, opened)).toBe(opened);
});

test('goods of a flash sale without hours are named before what is wrong with the shops', async () => {
  const range = { branch_range_type: 'SELECTED' } as const;
  const goods = line({ sold_amount: 11 });
  expect(await problemOf(flashSale, { ...range, products: [goods] })).toBe('商品"苹果"的秒杀点不能为空');
  const timed = { ...goods, hour_discounts: [{ hour: 8 }] };
  expect(await problemOf(flashSale, { ...range, products: [timed] })).toBe('商品"苹果"的活动库存设置需不小于当前销量');
  expect(await problemOf(flashSale, { ...range, products: [{ ...timed, max_amount: 11 }] })).toBe('请选择门店');
});

test('older bundles have one way to get the goods, and points pay a whole per cent', () => {
  const old = bundlingSale.open!({ pick_type: 'DELIVERY', point_max_ratio: 0.3333 });
  expect([old.pick_types, bundlingSale.open!({}).pick_types]).toEqual([['DELIVERY'], ['SELF_PICK']]);
  expect(bundlingSale.body(old).point_max_ratio).toBe(0.33);
});
