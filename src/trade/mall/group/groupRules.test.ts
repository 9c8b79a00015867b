import type { Activity, ActivityGoods } from '#/trade/mall/activity/activity';
import { asBegun, faultIn } from '#/trade/mall/activity/activityFields';
import type { ActivityKind } from '#/trade/mall/activity/activityKind';
import { copied, type GroupActivity } from '#/trade/mall/group/groupActivity';
import { type GroupChain, groupChain } from '#/trade/mall/group/groupChain';
import { groupGoods } from '#/trade/mall/group/groupFields';
import { stepProblem } from '#/trade/mall/group/groupParts';
import {
  closedVariants,
  type GroupPurchase,
  groupPurchase,
  newLine,
  newOwnLine,
  withGoodsOf,
} from '#/trade/mall/group/groupPurchase';
import { chainTotals, purchaseTotals } from '#/trade/mall/group/groupSales';
import { waysOf, withWay } from '#/trade/mall/group/pickWays';
import { movePickUp, openWindow, type PickWindow, windowBody } from '#/trade/mall/group/pickWindow';
import { likeItsGoods, type QualityGroup, qualityGroup } from '#/trade/mall/group/qualityGroup';
import { openBackOffice } from '#test/tradeOffice';

let office: ReturnType<typeof openBackOffice>;
beforeEach(() => {
  office = openBackOffice();
});

const line = (own: Partial<ActivityGoods> = {}): ActivityGoods => ({
  product_id: 1,
  variant_id: 11,
  product_name: '苹果',
  price: 3,
  max_amount: 10,
  ...own,
});
const shops: Pick<Activity, 'branch_range_type' | 'branches'> = {
  branch_range_type: 'SELECTED',
  branches: [{ id: 911, name: '人民路店' }],
};
const promise_start = '2098-01-01 08:00';

/** Returns the first fault. */
const problemOf = async <Draft extends object>(kind: ActivityKind<Draft>, record: Draft, opened = record) =>
  (await faultIn(kind, { record, opened }))?.text;

const ladder = (...steps: [number, number][]) =>
  steps.map(([full_money, discount_money]) => ({ full_money, discount_money }));

test.each<[problem: string | undefined, own: Partial<GroupChain>]>([
  [undefined, {}],
  ['请输入活动名称', { name: ' ', products: [] }],
  ['请选择活动门店', { branch_range_type: undefined, branches: [] }],
  ['请选择门店', { branches: [], products: [] }],
  ['请选择商品', { products: [], pick_types: [] }],
  ['请选择配送方式', { pick_types: [], pay_types: [] }],
  // Parcels are sent to all buyers, so the chosen shops aren't checked.
  ['请选择快递模板', { pick_types: ['EXPRESS'], branches: [] }],
  ['门店库存模式下，不能选门店确认收货后开始提货选项', { pick_date_type: 'DAYS', enable_basic_inventory: true }],
  ['开启配送或快递，不能选择门店确认收货后截止提货天数选项', { pick_date_type: 'DAYS', auto_call: true }],
  [
    '请输入门店确认收货后截止提货天数',
    { pick_date_type: 'DAYS', pick_types: ['SELF_PICK'], after_distributed_days: 0 },
  ],
  ['请选择提货开始时间', { promise_start: '', pay_types: [] }],
  ['提货结束时间必须晚于开始时间', { promise_end: '2097-12-31 08:00' }],
  ['请选择允许支付方式', { pay_types: [] }],
  ['请选择客户标签', { group_following: 'LABEL' }],
  ['请选择会员等级', { group_following: 'MEMBER' }],
  [undefined, { full_discount_params: ladder([100, 10], [100, 10]) }],
  [
    '阶梯等级i.条件金额 > 阶梯等级i-1.条件金额并且阶梯等级i.优惠金额 > 阶梯等级i-1.优惠金额',
    { full_discount_params: ladder([100, 10], [90, 20]) },
  ],
  ['展示商品分组不允许使用多图模式', { show_group: true, multi_image: true }],
  ['跟团人群为企微群用户时不允许开启群友价', { group_following: 'WE_COM_LIMIT', we_com_discount_param: {} }],
  ['积分支付上限需在0到100之间', { point_max_ratio: 1.1 }],
  [undefined, { point_max_ratio: 0 }],
  ['支付方式仅积分支付，积分支付上限必须为100%', { pay_types: ['POINT'], point_max_ratio: 0 }],
  ['会员优惠折扣需在1到10之间', { member_discount_params: [{ member_level: 1 }, { member_level: 2, discount: 0 }] }],
  ['商品"苹果"的活动库存设置需不小于当前销量', { products: [line(), line({ sold_amount: 11 })] }],
])('a group chain is refused with "%s"', async (problem, own) => {
  const record = { ...groupChain.begin(), name: '草莓', products: [line()], promise_start, ...shops, ...own };
  expect(await problemOf(groupChain, record)).toBe(problem);
});

test('without an enterprise WeChat nothing is sold to its groups', async () => {
  office.world.kept.set('wecom-suit', null);
  const record = { ...groupChain.begin(), name: '草莓', products: [line()], promise_start, ...shops };
  expect(await problemOf(groupChain, { ...record, we_com_discount_param: {} })).toMatch('不支持启用群友价功能');
  expect(await problemOf(groupChain, { ...record, group_following: 'WE_COM_LIMIT' })).toMatch('设置企微群用户功能');
  expect(await problemOf(groupChain, record)).toBeUndefined();
});

test.each<[problem: string | undefined, own: Partial<QualityGroup>]>([
  ['请选择品牌logo', { logo: '', branches: [] }],
  ['请选择门店', { branches: [] }],
  ['请选择门店确认收货后截止提货时间', { pick_date_type: 'DAYS' }],
  [undefined, { pick_date_type: 'DAYS', after_distributed_time: '20:00' }],
])('a quality group is refused with "%s"', async (problem, own) => {
  const begun = { ...qualityGroup.begin(), name: '山货', logo: 'https://shop.example/1.jpg', products: [line()] };
  expect(begun.branch_range_type).toBe('SELECTED');
  expect(await problemOf(qualityGroup, { ...begun, promise_start, ...shops, ...own })).toBe(problem);
});

const purchase = (own: Partial<GroupPurchase> = {}): GroupPurchase => ({
  ...groupPurchase.begin(),
  name: '草莓团',
  start_time: '2098-01-01 08:00:00',
  end_time: '2098-01-02 08:00:59',
  products: [newLine(line())],
  ...shops,
  ...own,
});

test.each<[problem: string | undefined, own: Partial<GroupPurchase>]>([
  [undefined, {}],
  ['请选择活动日期', { start_time: undefined }],
  ['请输入成团后天数', { pick_mode: 'days' }],
  ['请选择快递模板', { pick_type: 'EXPRESS', branches: [] }],
  [
    '开启快递，提货时间不允许选择门店确认选项',
    { pick_type: 'EXPRESS', express_template_id: 1, pick_mode: 'distributed_days' },
  ],
  ['请输入截止提货天数', { pick_mode: 'distributed_days' }],
  ['提货结束时间必须晚于开始时间', { pick_mode: 'dates', promise_start, promise_end: promise_start }],
  ['开团人群客户标签不能为空', { created_member_type: 'LABEL' }],
  ['会员等级不能为空', { joined_member_type: 'LEVEL', pay_types: [] }],
  ['会员特权价折扣设置需在1到10之间', { discount_rules: [{ member_level: 1, discount_rate: -1 }] }],
  [
    "商品:'苹果', 规格:''的单买价必须大于或等于拼团价",
    { type: 'SHARED', timeout: 0, pay_types: [], products: [{ ...line(), buy_it_now_price: null, sold_amount: 1e6 }] },
  ],
  ['请选择允许支付方式', { type: 'SHARED', timeout: 0, pay_types: [] }],
  ['积分团成团时间不能为空', { type: 'SHARED', timeout: 0 }],
])('a group purchase is refused with "%s"', async (problem, own) => {
  expect(await problemOf(groupPurchase, purchase(own))).toBe(problem);
});

test('groups that are open already keep their place while the activity runs', async () => {
  const opened = purchase({ effective_state: 'IN_TIME', products: [{ ...line(), group_count: 5 }] });
  const said = (group_count: number) =>
    problemOf(groupPurchase, { ...opened, products: [{ ...line(), group_count }] }, opened);
  expect(await said(4)).toBe('商品"苹果"的开团数量需大于等于5');
  expect(await said(6)).toBeUndefined();
});

test('a group purchase that has begun meanwhile is of the type that it was stored with', () => {
  const stored = purchase({ effective_state: 'IN_TIME', type: 'OFFICIAL' });
  expect(asBegun(groupPurchase, { ...stored, type: 'SHARED', timeout: 3 }, stored)).toEqual(stored);
});

test('what belongs to another choice is taken back, and the rest is sent as it came', () => {
  const chain = {
    ...groupChain.begin(),
    promise_start,
    member_labels: [{ label_id: 3, label_name: '宝妈' }],
    member_levels: [{ level: 2 }],
    member_discount_params: [{ member_level: 1 }],
    point_max_ratio: 0,
    ...shops,
  };
  expect(groupChain.body({ ...chain, group_following: 'LABEL', pick_types: ['EXPRESS'] })).toMatchObject({
    branch_ids: null,
    member_labels: [3],
    member_levels: [],
    we_com_limit: false,
    promise_start: `${promise_start}:00`,
    promise_end: null,
    after_distributed_days: null,
    member_discount_params: [{ member_level: 1, discount: 1 }],
    point_max_ratio: 0,
  });
  expect(groupChain.body({ ...chain, group_following: 'MEMBER', pick_date_type: 'DAYS' })).toMatchObject({
    branch_ids: [911],
    member_labels: [],
    member_levels: [2],
    promise_start: null,
    after_distributed_days: 1,
  });
  expect(groupPurchase.body(purchase({ pick_type: 'EXPRESS' }))).toMatchObject({
    branch_range_type: 'ALL',
    branch_ids: null,
  });
  // An empty discount is sent as 0.
  expect(groupChain.body({ ...chain, we_com_discount_param: { discount_type: 'discount_money' } })).toMatchObject({
    we_com_discount_param: { discount_rate: null, discount_money: 0 },
  });
  // The type decides which discount counts, also beside a sum of 0.
  const rule = { member_level: 1, discount_type: 'discount_rate', discount_rate: 0.9, discount_money: 0 } as const;
  expect(groupPurchase.body(groupPurchase.open!(purchase({ discount_rules: [rule] })))).toMatchObject({
    discount_rules: [{ discount_rate: 0.9, discount_money: null }],
  });

  const stored = { interval: 2, times: ['09:00~18:00'] };
  const settings = (own: Partial<QualityGroup>) =>
    qualityGroup.body({ ...qualityGroup.begin(), ...own }).delivery_appointment_settings;
  expect(settings({ delivery_appointment_settings: stored })).toBe(stored);
  expect(settings({})).toMatchObject({ interval: 1, times: null });
  expect(settings({ delivery_appointment_settings: stored, pick_types: ['SELF_PICK'] })).toBeUndefined();
});

test('the last way to choose buyers counts that a stored activity names', () => {
  const following = (own: Partial<GroupActivity>) => groupChain.open!(own).group_following;
  const both = { member_levels: [1], member_labels: [2] };
  expect([{}, { member_levels: [1] }, both, { ...both, we_com_limit: true }].map(following)).toEqual([
    'ALL',
    'MEMBER',
    'LABEL',
    'WE_COM_LIMIT',
  ]);
  expect(qualityGroup.open!({ group_following: 'MEMBER' }).group_following).toBe('MEMBER');
});

test('levels are those that each kind means, where the mall says two numbers', () => {
  const stored = { member_levels: [{ member_level: 3, level: 7, name: '金卡' }], ...shops };
  const sent = <Draft extends object>(kind: ActivityKind<Draft>) =>
    kind.body(kind.open!(stored as Draft)).member_levels;
  expect([sent(groupChain), sent(groupPurchase), sent(qualityGroup)]).toEqual([[7], [7], [3]]);
});

test('the last step of a discount that gives no more than the one before is named', () => {
  const problems = [
    ladder([100, 10], [100, 20]),
    ladder([100, 10], [200, 10], [300, 5]),
    ladder([100, 10], [50, 20], [300, 5]),
    ladder([0, 0]),
  ].map(stepProblem);
  expect(problems).toEqual([
    '阶梯等级2的条件金额必须高于低等级的金额',
    '阶梯等级3的优惠金额必须高于低等级的金额',
    '阶梯等级2的条件金额必须高于低等级的金额',
    undefined,
  ]);
});

test.each<[string, PickWindow, PickWindow['pick_mode'], object]>([
  ['none', {}, 'none', { prepare_days: null, promise_start: null, promise_end: null }],
  [
    'after the group is complete',
    { prepare_days: 0, deadline_days: 4, promise_start: '2098-01-01 08:00:00' },
    'days',
    { prepare_days: 0, deadline_days: 4, promise_start: null, promise_end: null },
  ],
  [
    'between two times',
    { promise_start: '2098-01-01 08:00:00', promise_end: null as never },
    'dates',
    { prepare_days: null, promise_start: '2098-01-01 08:00:00', promise_end: null },
  ],
  [
    'after the shop has got them',
    { after_distributed_days: 3 },
    'distributed_days',
    { prepare_days: null, promise_start: null, promise_end: null, after_distributed_days: 3 },
  ],
])('goods of a group are fetched: %s', (_, stored, mode, sent) => {
  const opened = { ...stored, ...openWindow(stored) };
  expect(opened.pick_mode).toBe(mode);
  expect(JSON.parse(JSON.stringify(windowBody(opened)))).toEqual(sent);
});

test('a variant counts as taken out as long as no line has it', () => {
  const opened = purchase({ products: [line(), line({ variant_id: 12 })], deleted_variant_ids: [99] });
  const without = { ...opened, products: [line()] };
  expect(closedVariants({ record: without, opened })).toEqual([99, 12]);
  expect(closedVariants({ record: opened, opened })).toEqual([99]);
  // Goods of the activity alone share the variant's id, but no settings.
  const own = newOwnLine(line({ product_id: 5, variant_id: 50, show_name: '萝卜', sold_amount: 3 }));
  expect([own.variant_id, own.show_name, own.sold_amount]).toEqual([50, undefined, undefined]);
});

test('groups are about goods, and prices about their variants', () => {
  const lines = [line(), line({ variant_id: 12 }), line({ product_id: 2, variant_id: 21 })];
  const stored = lines.map((each, place) => ({ ...each, group_person_count: place + 2 }));
  const edited = { ...stored[0]!, group_count: 7, price: 2 };
  const changed = withGoodsOf([edited, ...stored.slice(1)], edited, stored[0]!);
  // Unchanged settings stay, also where variants differ.
  expect(changed.map(({ group_count, group_person_count, price }) => [group_count, group_person_count, price])).toEqual(
    [
      [7, 2, 2],
      [7, 3, 3],
      [undefined, 4, 3],
    ],
  );
});

test('a new variant looks like the others of its goods', () => {
  const like = likeItsGoods([{ ...line(), top_show: false, image_style: 'WIDE' }]);
  expect(like(line({ variant_id: 12 }))).toMatchObject({ top_show: false, image_style: 'WIDE', multiple: 1 });
  expect(like(line({ product_id: 2, variant_id: 21 }))).toMatchObject({ top_show: true, image_style: 'SINGLE' });
  expect(like(line({ product_id: 2, price: 9 })).price).toBe(3);
});

test('a copy is a new activity, without sales and without times that are past', () => {
  const fresh = groupChain.begin();
  const stored = {
    ...fresh,
    ...{ id: 7, state: 'AUDITED', effective_state: 'IN_TIME', name: '草莓', start_time: '2020-01-01 00:00:00' },
    ...{ end_time: '2098-01-01 00:00:59', promise_start: '2020-01-02 08:00', deleted_variant_ids: [1] },
    products: [line({ sold_amount: 4, state: 'x' })],
  } as GroupChain;
  const copy = copied(stored, fresh);
  for (const field of ['id', 'state', 'deleted_variant_ids']) expect(copy).not.toHaveProperty(field);
  expect(copy).toMatchObject({
    ...{ name: '草莓', effective_state: '', start_time: fresh.start_time, end_time: stored.end_time },
    promise_start: '',
  });
  expect(copy.products).toEqual([{ ...line(), new_product: true }]);
});

test('goods are fetched no earlier than the activity begins; parcels go with nothing else', () => {
  const window = { promise_start: '2098-01-02 08:00', promise_end: '' };
  expect(movePickUp(window, { start: '2098-01-03 00:00', end: '2098-01-09 00:00' })).toEqual({
    promise_start: '2098-01-03 00:00',
    promise_end: '',
  });
  expect(movePickUp(window, { start: '2098-01-01 00:00', end: '2098-01-09 00:00' })).toEqual(window);
  expect(withWay(withWay(['SELF_PICK'], 'DELIVERY', true), 'SELF_PICK', true)).toEqual(['DELIVERY']);
  expect(withWay(['SELF_PICK'], 'DELIVERY', false)).toEqual(['DELIVERY']);
  expect([waysOf({}, true), waysOf({}, false)]).toEqual([[], ['SELF_PICK']]);
});

test('totals are sums of the goods, apart from buyers and orders that a group chain counts itself', () => {
  const values = (totals: { value: unknown }[]) => totals.map(({ value }) => value);
  const lines = [
    { product_name: '苹果', order_money_summary: 0.1, sold_amount: 2, customer_count: 3, order_count: 3 },
    { product_name: '梨', order_money_summary: 0.2, group_created_count: 2, customer_count: 1 },
    { product_name: '桃' },
  ];
  expect(values(chainTotals({ order_count: 3, customer_count: 3, products: lines }))).toEqual([0.3, 2, 3, 3]);
  expect(values(chainTotals({}))).toEqual([0, 0, 0, 0]);
  expect(values(purchaseTotals(lines))).toEqual([2, 0, 0.3, 2, 3, 4]);
});

test('a limit that was stored as 0 is shown as none, and a typed 0 as it is', () => {
  const shown = (stored: number | null) => {
    const record = { products: [line({ max_amount_per_customer: stored })] } as GroupActivity;
    const field = groupGoods.fields(line({ max_amount_per_customer: 0 }), { record, opened: record });
    return field.max_amount_per_customer;
  };
  expect([shown(0), shown(5)]).toMatchObject([{ value: undefined }, { value: 0 }]);
});
