import type { NumberRow } from '#/components/form/formRows';
import { type Activity, type ActivityGoods, newActivity } from '#/trade/mall/activity/activity';
import { asBegun, faultIn, withChanges } from '#/trade/mall/activity/activityFields';
import { priceWarnings } from '#/trade/mall/activity/activityTexts';
import { bale } from '#/trade/mall/activity/bale';
import { periodFields, shopFields } from '#/trade/mall/activity/commonFields';
import { cycleBody, cycleField, cycleText, daysOf, onDays, openCycle } from '#/trade/mall/activity/cycleRule';
import { discountOf, withHour } from '#/trade/mall/activity/flashHours';
import { flashSale } from '#/trade/mall/activity/flashSale';
import { openScope, type StoredScope, scopeBody } from '#/trade/mall/activity/goodsScope';
import { type LimitDiscountPromotion, limitDiscount } from '#/trade/mall/activity/limitDiscount';
import { withLimits } from '#/trade/mall/activity/lineFields';
import { numberRow } from '#/trade/mall/activity/rows';
import { bindPlainSession } from '#test/wire';

beforeEach(() => {
  bindPlainSession({ unionUser: { type: 'OWNER' } });
});

const line = (own: Partial<ActivityGoods> = {}): ActivityGoods => ({
  product_id: 1,
  variant_id: 11,
  product_name: '苹果',
  price: 3,
  max_amount: 10,
  ...own,
});

test.each<[string, StoredScope, string, StoredScope]>([
  ['groups count before goods', { group_ids: [7], variant_ids: [11] }, 'GROUP', { group_ids: [7] }],
  [
    'what the mall no longer describes stays',
    { variant_ids: [11, 12], products: [line()] },
    'SPECIFIED',
    { variant_ids: [11, 12] },
  ],
  ['all but some', { except_variant_ids: [11] }, 'ALL', { except_variant_ids: [11] }],
  ['everything', {}, 'ALL', { except_variant_ids: [] }],
  ['all but those that only the lines name', { products: [line()] }, 'ALL', { except_variant_ids: [11] }],
])('goods of an activity: %s', (_, stored, type, sent) => {
  const scope = openScope(stored);
  expect(scope.type).toBe(type);
  expect(JSON.parse(JSON.stringify(scopeBody(scope)))).toEqual(sent);
  // After another range and back, included goods must not become excluded ones.
  expect(scopeBody({ ...scope, type: 'ALL' }).except_variant_ids).toEqual(sent.except_variant_ids ?? []);
});

test('limits of the other way are taken back, and 0 is none', () => {
  const full = line({ max_amount_per_order: 2, order_limit_per_product: 0, max_amount_per_customer: 5 });
  const limits = ({ max_amount_per_order, order_limit_per_product, max_amount_per_customer }: ActivityGoods) => [
    max_amount_per_order,
    order_limit_per_product,
    max_amount_per_customer,
  ];
  expect(limits(withLimits(full, 'PER_LIMIT'))).toEqual([2, null, null]);
  expect(limits(withLimits(full, 'TOTAL_LIMIT'))).toEqual([null, null, 5]);
  expect(limits(withLimits(full, undefined))).toEqual([2, null, 5]);

  // A change of the limit mode that comes too late is undone, and so are the limits.
  const products = [full];
  const sale = { ...flashSale.begin(), products };
  const offer = { ...limitDiscount.begin(), products };
  const late = [
    flashSale.body(asBegun(flashSale, { ...sale, limit_mode: 'TOTAL_LIMIT' }, sale)),
    limitDiscount.body(
      asBegun(limitDiscount, { ...offer, param: { ...offer.param, limit_mode: 'TOTAL_LIMIT' } }, offer),
    ),
  ];
  for (const body of late) expect(limits((body.products as ActivityGoods[])[0]!)).toEqual([2, null, null]);
});

test('what others have changed stays, but fields that mean something only together change together', () => {
  const shops = [1, 2].map((id) => ({ id, name: `${id}店` }));
  const opened: Activity = { ...bale.begin(), branch_range_type: 'SELECTED', branches: shops.slice(0, 1) };
  const held = { ...opened, branches: shops };
  const now: Activity = { ...opened, branch_range_type: 'ALL', branches: [], name: '晚市' };
  const table = { fields: ({ record }: { record: Activity }) => shopFields(record) };
  expect(withChanges<Activity>(table, { opened, held, now })).toEqual({ ...held, name: '晚市' });
  // When two users add shops to the same range, both additions stay.
  const other = { id: 9, name: '大学城店' };
  const theirs = { ...opened, branches: [...shops.slice(0, 1), other] };
  expect(withChanges<Activity>(table, { opened, held, now: theirs }).branches).toEqual([shops[0], other, shops[1]]);
  // A price for two pieces is none for three.
  const pair = { ...bale.begin(), max_amount: 2, full_money: 10 };
  const [three, cheaper] = [
    { ...pair, max_amount: 3 },
    { ...pair, full_money: 8 },
  ];
  expect(withChanges(bale, { opened: pair, held: three, now: cheaper })).toEqual(three);
});

/** What the row shows for stored numbers, and what it stores for typed ones. */
test.each<[Parameters<typeof numberRow>[0], shown: (number | undefined)[], kept: (number | null | string)[]]>([
  ['amount', [undefined, 0, 5], [0, 0, 5]],
  ['duration', [undefined, 0, 5], ['before', 0, 5]],
  ['count', [1, 1, 5], [1, 1, 5]],
  ['limit', [undefined, undefined, 5], [null, null, 5]],
  ['choice', [undefined, 0, 5], [null, 0, 5]],
  ['rate', [undefined, 0, 50], [null, null, 0.5]],
  ['share', [10, 10, 50], [null, null, 0.5]],
])('%s: nothing, 0 and 5 are shown as %j and kept as %j', (meaning, shown, kept) => {
  const rowOf = (held: number | null) =>
    numberRow(meaning, { held }, 'held', '') as NumberRow<{ held?: number | null }>;
  expect([null, 0, 5].map((held) => rowOf(held).value)).toEqual(shown);
  const { emptyAs = 0, follow } = rowOf(7);
  const keptOf = (typed: number | null) => follow!({}, typed as number).held;
  expect([emptyAs ?? keptOf(null), keptOf(0), keptOf(5)]).toEqual(kept);
});

test.each([
  ['2098-01-01 08:00', '2098-01-01 08:01', undefined],
  ['2098-01-01 08:00', '2098-01-01 08:00', '活动结束时间必须晚于开始时间'],
  ['2020-01-01 08:00', '2020-01-02 08:00', '活动结束时间必须晚于当前时间'],
  ['', '', '请选择活动日期'],
])('a period from "%s" to "%s": %s', (start, end, problem) => {
  const { end_time } = periodFields({ start_time: start && `${start}:00`, end_time: end && `${end}:59` });
  expect(end_time!.check!() || undefined).toBe(problem);
});

test('a save warns of goods that cost more than usual, or nothing', () => {
  const lines = [
    line(),
    line({ price: 0 }),
    line({ price: 9, std_price: 8 }),
    line({ price: 9, current_std_price: 9 }),
  ];
  expect(priceWarnings(lines)).toEqual(['价格为0：苹果', '高于标准售价：苹果']);
});

test('a repeated activity runs on the days that were chosen, and not at all without both times', () => {
  const times = { time_start: '08:00', time_end: '10:00' };
  const isSent = (rule: Parameters<typeof openCycle>[0]) => !!cycleBody(openCycle(rule));
  expect([null, { time_start: '08:00' }, times].map(isSent)).toEqual([false, false, true]);
  // A rule that is switched on without choosing days applies every day, also after it is read again.
  const fresh = { ...openCycle(null), ...times, switch: true };
  expect([fresh.every_day, openCycle(fresh).time_type]).toEqual([true, 'every_day']);
  const weekly = onDays(fresh, { type: 'every_weekend', weekdays: [5, 1], day: 3 });
  expect(weekly).toMatchObject({ every_day: false, day_of_week: [5, 1], day_of_month: null });
  expect(daysOf({ ...weekly, day_of_month: 9 }).type).toBe('every_month');
  expect(daysOf(weekly).weekdays).toEqual([1, 5]);
  // A rule without days never applies, so it isn't daily.
  const never = { cycle_rule: { ...weekly, day_of_week: [] } };
  expect(cycleText(never.cycle_rule)).toBe('-- 08:00~10:00');
  expect(cycleField(never, 'zorvane/zorvane-limitdiscount-promotion/cycle-rule').check!()).toMatch('日期');
});

test('hours of a flash sale keep the order in which they were touched', () => {
  const hours = withHour(withHour([{ hour: 20, checked: true }], 8, { checked: true }), 20, { discount: 0.5 });
  expect(hours).toEqual([
    { hour: 20, checked: true, discount: 0.5 },
    { hour: 8, checked: true },
  ]);
  expect([8.5, 10, 12, 0.05, null].map(discountOf)).toEqual([0.85, 1, 1, 0.01, null]);
});

test.each<[type: string, range: Activity['branch_range_type'], shops: number, problem: string | undefined]>([
  ['OWNER', 'ALL', 0, undefined],
  ['OWNER', 'EXCEPT', 0, '请选择门店'],
  ['OWNER', undefined, 1, '请选择活动门店'],
  ['USER', 'ALL', 0, '存在您无权查看或修改的门店信息'],
  ['USER', 'SELECTED', 1, undefined],
])('a user of type %s may act for the range %s with %s shops: %s', (type, branch_range_type, count, problem) => {
  bindPlainSession({ unionUser: { type } });
  const record = { branch_range_type, branches: count ? [{ id: 1, name: '一店' }] : [] };
  const said = Object.values(shopFields(record)).map(({ check }) => check?.());
  expect(said.find(Boolean)).toBe(problem);
  expect(newActivity().branch_range_type).toBe(type === 'OWNER' ? 'ALL' : 'SELECTED');
});

const problemOf = async (record: LimitDiscountPromotion) =>
  (await faultIn(limitDiscount, { record, opened: record }))?.text;

test('the first line that is wrong is named, with the first thing that is wrong with it', async () => {
  const good = {
    ...limitDiscount.begin(),
    name: '晚市',
    branch_range_type: 'SELECTED' as const,
    branches: [{ id: 1, name: '一店' }],
  };
  const cases: [Partial<LimitDiscountPromotion>, string | undefined][] = [
    [{ products: [line(), line({ price: null, sold_amount: 11 })] }, '商品"苹果"的活动库存设置需不小于当前销量'],
    [{ products: [line({ price: null, max_amount_per_order: 11 })] }, '商品"苹果"的活动价不能为空'],
    [{ products: [line({ price: 0, max_amount_per_order: 11 })] }, '商品"苹果"的单笔限购不能大于活动库存'],
    [{ products: [line({ price: null })], discount_type: 'DISCOUNT' }, '请输入折扣'],
    [
      { products: [line({ max_amount_per_order: 11 })], discount_type: 'DISCOUNT' },
      '商品"苹果"的单笔限购不能大于活动库存',
    ],
    [{ products: [line({ price: 0 })] }, undefined],
    [{ products: [], branches: [] }, '请选择商品'],
    [{ tag: '', end_time: '' }, '请输入活动标签'],
  ];
  for (const [own, problem] of cases) expect(await problemOf({ ...good, ...own })).toBe(problem);
});

test('bodies say what their kinds have in the place of nothing', () => {
  const begun = { ...bale.begin(), start_time: '2024-05-01 08:00:30', end_time: '2024-05-01 18:30:00' };
  expect(bale.body(bale.open!({ ...begun, param: { full_money: 0 } } as never))).toMatchObject({
    param: { full_money: 0.01, max_amount: 1 },
    member_levels: null,
    branch_ids: null,
    start_time: '2024-05-01 08:00:00',
    end_time: '2024-05-01 18:30:59',
  });
  expect(limitDiscount.body({ ...limitDiscount.begin(), discount_rate: 0.85 }).discount_rate).toBeUndefined();
  const pictured = line({ images: [{ url: 'https://mall/apple.jpg' }] });
  expect(limitDiscount.body({ ...limitDiscount.begin(), products: [pictured] })).toMatchObject({
    products: [{ image_url: 'https://mall/apple.jpg' }],
  });
  const old = flashSale.open!({ products: [{ ...line(), hours: [20, 8] }] });
  expect(flashSale.body(old)).toMatchObject({ coupon_disable: false, products: [{ hours: [20, 8] }] });
});
