import { createDocument } from '#/documents/documentStore';
import { activity } from '#/trade/till/promotion/activity';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import { noPromotion, type Promotion, type WireRecord } from '#/trade/till/promotion/promotion';
import { layPromotion } from '#/trade/till/promotion/promotionChanges';
import { addPromoted, promotedKey } from '#/trade/till/promotion/promotionGoods';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';
import { readPromotion } from '#/trade/till/promotion/promotionWire';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';
import { openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

const signIn = (branchNum: number, all_branch_region = false) =>
  bindPlainSession({
    user: { branchNum, branchs: [{ branchNum: 11 }, { branchNum: 12 }] },
    unionUser: { all_branch_region },
  } as never);
beforeEach(() => signIn(11));

const variant = { item_num: 7, item_name: '奶', item_grade_num: 2, item_regular_price: 10, item_code: 'x' };
/** Fields of every kind. */
const common = (prefix: string): WireRecord => ({
  [`${prefix}_no`]: 'X1',
  state: 'CREATED',
  branch_num: 12,
  [`${prefix}_date_from`]: '2026-01-01',
  [`${prefix}_date_to`]: '2026-01-02',
  [`${prefix}_time_from`]: '07:00:00',
  [`${prefix}_time_to`]: '21:30:59',
  [`${prefix}_mon_actived`]: true,
  [`${prefix}_applied_branch`]: [{ branch_num: 11, branch_name: 'a' }],
  [`${prefix}_levels`]: [
    { id: 3, rank: 1 },
    { id: -1, rank: null },
  ],
  [`${prefix}_card_type`]: [{ type_code: 'A', type_name: 'a' }],
  [`${prefix}_unknown_1`]: { inner_key: 1 },
  policy_schedules: [{ policy_schedule_id: 5, policy_schedule_name: 's' }],
});

const resent = <Order extends Promotion>(
  kind: PromotionKind<Order>,
  record: WireRecord,
  change: Partial<Promotion> = {},
): WireRecord => {
  const sent = kind.bodyOf({ ...readPromotion(kind.wire, kind.usual, record), ...change });
  return JSON.parse(JSON.stringify(sent));
};
const sentCommon = (prefix: string): WireRecord => ({
  [`${prefix}_no`]: 'X1',
  [`${prefix}_time_from`]: '07:00:00',
  [`${prefix}_time_to`]: '21:30:59',
  [`${prefix}_mon_actived`]: true,
  [`${prefix}_sun_actived`]: false,
  [`${prefix}_applied_branch`]: [11],
  [`${prefix}_level_ids`]: [3, -1],
  [`${prefix}_card_type`]: ['A'],
  [`${prefix}_unknown_1`]: { inner_key: 1 },
  policy_schedule_ids: [5],
});
const variantNum = { item_num: 7, item_grade_num: 2 };

test('an activity goes back with all that the app does not know', () => {
  const record = {
    ...common('policy_promotion'),
    type: 'SINGLE_PRICE',
    policy_promotion_common_config: { special_price_with_discount_coupon: true, other_key: 2 },
    policy_promotion_details: [
      { pos_variant: variant, policy_promotion_detail_special_price: 8, policy_promotion_detail_num: 4 },
    ],
  };
  const sent = resent(activity, record);
  expect(sent).toMatchObject({
    ...sentCommon('policy_promotion'),
    branch_num: 11,
    policy_promotion_discount: 1,
    policy_promotion_common_config: record.policy_promotion_common_config,
    policy_promotion_details: [{ ...record.policy_promotion_details[0], pos_variant_num: variantNum }],
  });
  expect(Object.keys(sent)).not.toEqual(expect.arrayContaining(['policy_promotion_repeat_type']));
  expect(Object.keys(sent)).not.toEqual(expect.arrayContaining(['policy_promotion_except_item']));
});

test('an over-amount discount keeps its branch, and its lines say no more than they must', () => {
  const details = [{ pos_variant: variant, policy_discount_detail_memo: 'm' }];
  const sent = resent(amountOffer, {
    ...common('policy_discount'),
    policy_discount_assigned_type: 'CATEGORY',
    policy_discount_assigned_category: [{ pos_item_type_code: '01', pos_item_type_name: 'f' }],
    policy_discount_details: details,
  });
  expect(sent).toMatchObject({
    ...sentCommon('policy_discount'),
    branch_num: 12,
    policy_discount_assigned_category: ['01'],
    policy_discount_details: [{ policy_discount_detail_memo: 'm', pos_variant_num: variantNum }],
  });
});

test('the lines of an over-quantity price travel under the name of its type', () => {
  const record = {
    ...common('promotion_quantity'),
    promotion_quantity_type: 'LADDER',
    promotion_quantity_price_type: 'PRICE',
    promotion_quantity_scope_type: 'ITEM',
    promotion_quantity_ladder: [{ limit_amount: 10, price_type: 1, step_mark: { inner_key: 2 } }],
    policy_promotion_quantity_details: [{ pos_variant: variant, promotion_quantity_detail_ladder_price1: 8 }],
  };
  const sent = resent(quantityOffer, record);
  expect(sent).toMatchObject({
    ...sentCommon('promotion_quantity'),
    promotion_quantity_ladder: [{ limit_amount: 10, price_type: 1, step_mark: { inner_key: 2 } }, {}, {}],
    ladder_details: [{ promotion_quantity_detail_ladder_price1: 8, pos_variant_num: variantNum }],
  });
  // Other types don't have these fields.
  const single = resent(quantityOffer, { ...record, promotion_quantity_type: 'SINGLE' });
  expect(single).toMatchObject({ single_details: [{ pos_variant_num: variantNum }] });
  expect(JSON.stringify(single)).not.toMatch(/ladder_price|ladder_details|quantity_ladder"/);
});

test('suppliers keep what the app does not know', () => {
  const supplier_policy_promotions = [{ supplier_num: 4, supplier_name: 's', cost_share: 0.5 }];
  const supplied = { promotion_quantity_scope_type: 'SUPPLIER', supplier_policy_promotions };
  const sent = resent(quantityOffer, { ...common('promotion_quantity'), ...supplied });
  expect(sent).toMatchObject({ supplier_nums: [4], supplier_policy_promotions });
});

test.each([
  ['policy_promotion', activity, 'policy_promotion_details', { type: 'SINGLE_PRICE' }],
  ['policy_discount', amountOffer, 'policy_discount_details', { policy_discount_assigned_type: 'ITEM' }],
  ['promotion_quantity', quantityOffer, 'single_details', { promotion_quantity_scope_type: 'ITEM' }],
] as const)(
  'lines of a %s whose goods were deleted are shown, and go back as they came',
  (prefix, kind, sentAs, own) => {
    const details = [
      { [`${prefix}_detail_memo`]: 'numbered', pos_variant: null, pos_variant_num: { item_num: 8 } },
      { [`${prefix}_detail_memo`]: 'a' },
      { [`${prefix}_detail_memo`]: 'b' },
    ];
    const lines = prefix === 'promotion_quantity' ? 'policy_promotion_quantity_details' : `${prefix}_details`;
    const record = { ...common(prefix), promotion_quantity_type: 'SINGLE', ...own, [lines]: details };
    const order = readPromotion(kind.wire, kind.usual as Promotion, record);
    expect(order.details.map(({ posVariant }) => posVariant.itemName)).toEqual(Array(3).fill('已删除的商品'));
    expect(new Set(order.details.map(promotedKey)).size).toBe(3);
    const sent = resent(kind as unknown as PromotionKind<Promotion>, record)[sentAs] as WireRecord[];
    expect(sent.map(({ pos_variant_num }) => pos_variant_num)).toEqual([{ item_num: 8 }, undefined, undefined]);
    expect(sent.map((line) => line[`${prefix}_detail_memo`])).toEqual(['numbered', 'a', 'b']);
    // The text for deleted goods is only shown, not sent.
    expect(JSON.stringify(sent)).not.toContain('已删除的商品');
  },
);

test('a list that was not there to read is not sent as none, and one that was emptied is', () => {
  const { policy_promotion_levels: _, ...record }: WireRecord = common('policy_promotion');
  const held = { ...record, policy_promotion_level_ids: [3], policy_promotion_card_type: null };
  expect(resent(activity, held)).toMatchObject({ policy_promotion_level_ids: [3], policy_promotion_card_type: null });
  // Over-amount discounts hold their exclusions among the lines.
  const everything = { ...common('policy_discount'), policy_discount_assigned_type: 'WHOLE' };
  expect(resent(amountOffer, { ...everything, policy_discount_details: null }).policy_discount_details).toBeNull();
  expect(resent(amountOffer, { ...everything, policy_discount_details: [] }).policy_discount_details).toEqual([]);
  const emptied = resent(activity, common('policy_promotion'), { levels: [], cardType: [] });
  expect(emptied).toMatchObject({ policy_promotion_level_ids: [], policy_promotion_card_type: [] });
});

test('branches that were read stay, and an empty choice never becomes more than the user may plan for', () => {
  const record = common('policy_promotion');
  const branches = (read: unknown, change?: Partial<Promotion>, own: object = {}) =>
    resent(activity, { ...record, ...own, policy_promotion_applied_branch: read }, change)
      .policy_promotion_applied_branch;
  const eleven = [{ branch_num: 11, branch_name: 'a' }];
  // All branches, as set by head office.
  expect(branches([])).toEqual([]);
  expect(branches(null)).toBeNull();
  expect(branches(eleven, { appliedBranch: [] })).toEqual([11, 12]);
  expect(() => branches([{ branch_name: '?' }])).toThrow('门店数据异常');
  // An empty list of exclusions stays empty.
  const excepted = { except_branch: true };
  expect(branches(eleven, { appliedBranch: [] }, excepted)).toEqual([]);
  expect(resent(activity, { ...record, ...excepted }).except_branch).toBe(true);
  signIn(99, true);
  expect(branches(eleven, { appliedBranch: [] })).toEqual([]);
  // A user without branches can't plan for all branches.
  bindPlainSession({ user: { branchNum: 11, branchs: [] } } as never);
  expect(() => branches(eleven, { appliedBranch: [] })).toThrow('门店数据异常');
});

test('an activity of which little is known can be changed', () => {
  const { usual, wire, otherRows, timeRows } = activity;
  const record = { ...common('policy_promotion'), policy_promotion_repeat_end: '2026-03-01 00:00:00' };
  const order = readPromotion(wire, usual, { ...record, policy_promotion_common_config: null });
  expect([otherRows!(order).length, timeRows!(order).length]).toEqual([3, 3]);
  expect(activity.bodyOf(order)).toMatchObject({ policy_promotion_repeat_end: '2026-03-01' });
});

test('a promotion whose reply was lost is found by the little that its list tells', async () => {
  const row = { policy_promotion_no: 'CX9', state: 'CREATED', type: 'SINGLE_PRICE', policy_promotion_creator: '陈晨' };
  const content = [row, { ...row, policy_promotion_no: 'CX8', type: 'WHOLE_DISCOUNT' }];
  openBackOffice().faults.push({ path: 'policypromotion.page', reply: { code: 0, result: { content } } });
  expect(await activity.saved.find!({ order: activity.plan() })).toMatchObject([{ number: 'CX9' }]);
});

const kinds: Record<string, unknown> = { promoteActivity: activity, amountOffer, quantityOffer };
test.each(Object.keys(kinds))('a pending %s that is opened and saved stays as it was', async (documents) => {
  const { calls, bodyOf } = kinds[documents] as PromotionKind<Promotion>;
  const { world } = openBackOffice();
  const number = world.documents(documents).find({ orderState: 'CREATED' })[0]!.orderFid;
  const opened = await calls.read(number);
  await calls.save(bodyOf(opened));
  const { branch_num: _, ...before } = opened.read!;
  expect((await calls.read(number)).read).toMatchObject(before);
});

test.each(Object.keys(kinds))('what a colleague has changed in a pending %s meanwhile stays', async (documents) => {
  const { calls, bodyOf, saved } = kinds[documents] as PromotionKind<Promotion>;
  const { world } = openBackOffice();
  const number = world.documents(documents).find({ orderState: 'CREATED' })[0]!.orderFid;
  const opened = await calls.read(number);
  const [first, second] = opened.details;
  await calls.save(bodyOf({ ...opened, dateTo: '2099-01-01', details: [first!, { ...second!, memo: 'theirs' }] }));
  const order = { ...opened, timeFrom: '08:00', details: [{ ...first!, memo: 'mine' }, second!] };
  const now = await saved.checks.at(-1)!({ order }, { audit: true });
  const both = { dateTo: '2099-01-01', timeFrom: '08:00', details: [{ memo: 'mine' }, { memo: 'theirs' }] };
  expect(now).toMatchObject({ doc: { order: both }, next: 'stop' });
  // The audit continues when the saved promotion is as shown.
  const { order: shown } = (now as { doc: { order: Promotion } }).doc;
  await calls.save(bodyOf(shown));
  expect(await saved.checks.at(-1)!({ order: shown }, { audit: true })).toMatchObject({ next: 'goOn' });
});

test('a branch that is excluded here is not included where a colleague now lists the included ones', () => {
  const [first, second, third] = [11, 12, 13].map((branchNum) => ({ branchNum, branchName: `${branchNum}` }));
  const opened = { ...noPromotion, exceptBranch: true, appliedBranch: [first!] };
  const held = { ...opened, appliedBranch: [first!, second!] };
  const now = { ...opened, exceptBranch: false, appliedBranch: [third!] };
  expect(layPromotion({ opened, held, now })).toEqual(held);
});

test('what a colleague has changed after a refused audit is seen before the next one', async () => {
  const { world } = openBackOffice();
  const milk = world.goods.find(({ itemName }) => itemName === '纯牛奶200ml') as never;
  const draft = createDocument(activity.slice, 'begun', { order: activity.plan() });
  addPromoted(activity, draft, { goods: milk });
  const { order: planned } = draft.get();
  const no = String(await activity.calls.save(activity.bodyOf(planned)));
  const attempt = { id: '1', at: 0, audit: true, contents: '', state: 'saved', tried: { order: planned } } as const;
  const look = (order: typeof planned) =>
    activity.saved.checks.at(-1)!({ order: { ...order, attempt } }, { audit: true });
  expect(await look({ ...planned, no })).toMatchObject({ next: 'goOn' });
  const stored = await activity.calls.read(no);
  const details = stored.details.map((line) => ({ ...line, specialPrice: 2.2 }));
  await activity.calls.save(activity.bodyOf({ ...stored, details }));
  const shown = await look({ ...planned, no });
  expect(shown).toMatchObject({ doc: { order: { details: [{ specialPrice: 2.2 }] } }, next: 'stop' });
  expect(await look((shown as { doc: { order: typeof planned } }).doc.order)).toMatchObject({ next: 'goOn' });
});

test('a repetition that was given up after a refused audit stays so when the app has begun again', async () => {
  openBackOffice();
  const planned = { ...activity.plan(), type: 'WHOLE_DISCOUNT', discount: 0.8, repeatType: 'EVERY_YEAR' } as const;
  const no = String(await activity.calls.save(activity.bodyOf(planned)));
  const attempt = { id: '1', at: 0, audit: false, contents: '', state: 'saved', tried: { order: planned } };
  const stored = JSON.stringify({ order: { ...planned, no, repeatType: undefined, attempt } });
  const checked = await activity.saved.checks.at(-1)!(JSON.parse(stored), { audit: false });
  expect(checked).toMatchObject({ doc: { order: { no, discount: 0.8, repeatType: undefined } }, next: 'goOn' });
});
