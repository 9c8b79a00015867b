import { cents } from '../amounts';
import { area, type Handler, MALL_PAGE, Refusal, takes } from '../area';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import type { World } from '../world';
import {
  type ActivityDeclaration,
  describedGoods,
  END_OF_DAY,
  inDays,
  LINE,
  labelsWithNames,
  REACH,
  sold,
  withNames,
} from './activityParts';
import { groupActivities } from './groupActivities';
import { isGroupObject, resultsOf, takesPart } from './groupResults';
import { isWithin, mallPage } from './mall';
import { library, productGroups } from './mallRecords';

/** The activities of the mall. They are stored as sent, and returned with names beside the ids. */

const COMMON = ['id', 'name', 'end_time', 'branch_range_type', 'branch_ids'] as const;
/** The app doesn't use `activity_no`, but sends it back unchanged. */
const WHOLE = [...COMMON, 'start_time', 'effective_state', 'created_at', 'activity_no'] as const;
const LIST = ['branch_ids', 'name', 'created_at', 'orders', 'effective_states', ...MALL_PAGE] as const;

/** Activities that run, that wait, and that are over. */
const PERIODS = [
  ['', -6, 6],
  ['预告', 2, 9],
  ['往期', -20, -7],
] as const;
/** The first group activity, whose goods all buyers have. */
const FIRST = ['首期', -34, -21] as const;

/** The activities of one kind: one that runs, one that waits, one that is over, and new ones. */
export const activitiesIn = (world: World, object: string): Fields[] =>
  keptList(world, `mall/${object}`, () =>
    [...PERIODS, ...(isGroupObject(object) ? [FIRST] : [])].map(([mark, from, to], place) => {
      const { name, ...example } = declared[object]!.example(world);
      const made: Fields = {
        ...example,
        id: 101 + place,
        name: name + mark,
        activity_no: `HD${101 + place}`,
        created_at: inDays(world, from - 3, '14:30:00'),
        start_time: inDays(world, from),
        end_time: inDays(world, to, END_OF_DAY),
        // Buyers fetch their goods after the activity.
        ...(example.promise_start && {
          promise_start: inDays(world, to + 4, '08:00:00'),
          promise_end: inDays(world, to + 9, '20:00:59'),
        }),
      };
      if (!isGroupObject(object)) return made;
      const soldOf = (line: Fields): number => resultsOf(world, object, made, { goods: [line] }).sold_amount;
      return { ...made, products: made.products.map((line: Fields) => ({ ...line, sold_amount: soldOf(line) })) };
    }),
  );

const stateOf = ({ time }: World, { start_time, end_time, stopped }: Fields): string => {
  if (stopped || end_time < time()) return 'EXPIRED';
  return start_time <= time() ? 'IN_TIME' : 'NOT_YET';
};

const named = (ids: number[] | null | undefined, all: readonly { id: number; name: string }[]) =>
  all.filter(({ id }) => ids?.includes(id)).map(({ id, name }) => ({ id, name }));

const ROW = ['id', 'name', 'start_time', 'end_time', 'effective_state'];
/** Returns a row of a list, which has few fields. */
const pick = (activity: Fields, names: readonly string[] = []): Fields =>
  Object.fromEntries([...ROW, ...names].map((name) => [name, activity[name]]));

/** Fields that have calls of their own: neither reads nor saves have them. */
const APART = ['stopped', 'enable'];
const without = (stored: Fields): Fields =>
  Object.fromEntries(Object.entries(stored).filter(([name]) => !APART.includes(name)));

function activityCalls(object: string): Record<string, Handler> {
  const { fields, form = [], running, id = 'id', readBy = 'GET', types, read, listed, inList } = declared[object]!;
  const { split = (sent: Fields) => [sent] } = declared[object]!;
  const one = (world: World, wanted: unknown): Fields => {
    const found = activitiesIn(world, object).find((each) => each.id === Number(wanted));
    if (!found) throw new Refusal('活动不存在');
    return found;
  };
  const shown = ({ branch_ids, ...stored }: Fields, world: World): Fields => ({
    ...without(stored),
    effective_state: stateOf(world, stored),
    branches: named(
      branch_ids,
      world.branches.map(({ branchUserCenterId, branchName }) => ({ id: branchUserCenterId, name: branchName })),
    ),
    ...read?.(stored, world),
  });
  const inState = (world: World, wanted: unknown, state: string): Fields => {
    const known = one(world, wanted);
    if (stateOf(world, known) !== state) throw new Refusal('活动状态已改变，请刷新后重试');
    return known;
  };
  const replace = (known: Fields, sent: Fields, names: readonly string[]) => {
    for (const name of names) {
      if (sent[name] === undefined) delete known[name];
      else known[name] = sent[name];
    }
  };
  const runningNames = [...COMMON, ...running].flatMap((name) => (typeof name === 'string' ? name : Object.keys(name)));

  return {
    [`POST ${object}.page`]: takes([...LIST, ...(types ? ['types'] : [])], ({ body }, world) => {
      const { name = '', effective_states, branch_ids, created_at } = body;
      const found = activitiesIn(world, object)
        .map((each) => ({ ...each, ...shown(each, world), ...listed?.(each) }))
        .filter(
          (each) =>
            (!body.types?.length || body.types.includes(each.type)) &&
            each.name.includes(name) &&
            effective_states.includes(each.effective_state) &&
            isWithin(created_at, each.created_at) &&
            (!branch_ids.length || branch_ids.some((id: number) => takesPart(each, id))),
        );
      return mallPage(found, body, (each) => pick(each, inList));
    }),
    [`${readBy} ${object}.read`]: takes([id], ({ query }, world) => shown(one(world, query[id]), world)),
    // Fields that a save doesn't send are removed.
    [`POST ${object}.save`]: takes([...WHOLE, ...fields, ...form], ({ body }, world) => {
      const { effective_state: _, audit, ...sent } = body as Fields;
      for (const name of form) delete sent[name as string];
      if (audit) sent.state = 'AUDITED';
      const all = activitiesIn(world, object);
      if (!sent.id) {
        all.unshift(...split(sent).map((each) => ({ ...each, id: 1000 + world.issue(), created_at: world.time() })));
        return;
      }
      const known = inState(world, sent.id, 'NOT_YET');
      replace(known, sent, Object.keys({ ...without(known), ...sent }));
    }),
    [`POST ${object}.audited.save`]: takes([...COMMON, ...running], ({ body }, world) =>
      replace(inState(world, (body as Fields).id, 'IN_TIME'), body, runningNames),
    ),
    [`POST ${object}.cancel`]: takes(['id'], ({ body }, world) => {
      inState(world, body.id, 'IN_TIME').stopped = true;
    }),
    [`POST ${object}.delete`]: takes(['id'], ({ body }, world) => {
      const all = activitiesIn(world, object);
      all.splice(all.indexOf(inState(world, body.id, 'NOT_YET')), 1);
    }),
  };
}

const FLASH_LINE = [...LINE, 'hours', { hour_discounts: ['hour', 'discount', 'checked'] }] as const;

const groupRecords = (ids: number[] | null | undefined, world: World) =>
  ids && productGroups(world).filter(({ id }) => ids.includes(id));

const SCOPE = ['except_variant_ids', 'variant_ids', 'group_ids'] as const;
/** Adds names for kinds that apply to all goods, to some, or to groups. */
const scopeWithNames = (stored: Fields, world: World): Fields => ({
  products: describedGoods(world, stored.variant_ids ?? stored.except_variant_ids),
  groups: groupRecords(stored.group_ids, world),
});

/** Returns levels as records, as some kinds do. */
const levelRecords = ({ member_levels }: Fields) => ({
  member_levels: member_levels?.map((member_level: number) => ({ member_level })),
});

const CYCLE = [
  ...['switch', 'time_type', 'time_start', 'time_end', 'every_day', 'day_of_week', 'day_of_month'],
] as const;

const COUPON = ['id', 'name', 'amount', 'time_type', 'effective_start', 'effective_end', 'start_days', 'days'] as const;
const COUPONS = [
  { id: 1, name: '满50减5', amount: 2, time_type: 'period', start_days: 0, days: 7 },
  {
    id: 2,
    name: '满100减12',
    amount: 1,
    time_type: 'day_time',
    effective_start: '2098-01-01',
    effective_end: '2098-02-01',
  },
];
const REWARD = [
  ...['discount_type', 'value', 'label', 'discount_money', 'discount_rate', 'discount_fee_type', 'discount_fee_money'],
  ...['point', 'present_max_amount_per_order', { coupon_settings: COUPON, present_settings: ['id', 'name', 'amount'] }],
] as const;
/** Three steps of an offer with every kind of reward. */
const REWARDS = [
  [100, 'DISCOUNT_MONEY', '订单金额优惠', { discount_money: 5 }],
  [100, 'DISCOUNT_FEE_MONEY', '配送费优惠', { discount_fee_type: 'FREE', discount_fee_money: null }],
  [200, 'DISCOUNT_MONEY', '订单金额优惠', { discount_type: 'DISCOUNT', discount_rate: 0.85 }],
  [200, 'REWARD_POINT', '送积分', { point: 20 }],
  [300, 'REWARD_COUPON', '送优惠券', { coupon_settings: COUPONS }],
  [
    ...[300, 'REWARD_PRODUCT', '送赠品'],
    { present_settings: [{ id: 1, name: '帆布袋', amount: 1 }], present_max_amount_per_order: 1 },
  ],
].reduce<Fields[]>((levels, [full_money, value, label, own]) => {
  const reward = { discount_type: value, value, label, discount_fee_type: 'DISCOUNT', ...(own as Fields) };
  const level = levels.find((each) => each.full_money === full_money);
  if (level) level.discount_contents.push(reward);
  else levels.push({ full_money, full_amount: 1, discount_contents: [reward] });
  return levels;
}, []);

const STEP_LINE = [...LINE, 'condition_id'] as const;
const BUNDLE_LINE = [...LINE, 'fixed_amount'] as const;
const BARGAIN_LINE = [
  ...LINE,
  ...['order_create_lower_limit', 'bargain_upper_limit', 'bargain_count'],
  ...['max_bargain_count_per_creator', 'max_bargain_count_per_helper'],
] as const;

/** All kinds, by the name of their object. */
const declared: Record<string, ActivityDeclaration> = {
  ...groupActivities,
  balepromotion: {
    fields: [
      ...['tag', 'param', 'order_limit_per_customer', 'overlap_allowances', 'member_levels', 'marked_member_labels'],
      ...SCOPE,
    ],
    form: ['full_money', 'max_amount'],
    running: ['tag', ...SCOPE],
    types: true,
    example: (world) => ({
      ...REACH,
      name: '三件十元',
      tag: '一口价',
      param: { full_money: 10, max_amount: 3 },
      order_limit_per_customer: 5,
      overlap_allowances: ['优惠券'],
      marked_member_labels: [2],
      // Subgroups whose parent isn't chosen must stay chosen, too.
      group_ids: productGroups(world)
        .filter(({ parent_id }) => parent_id)
        .slice(0, 2)
        .map(({ id }) => id),
    }),
    read: (stored, world) => ({ ...scopeWithNames(stored, world), ...labelsWithNames(stored) }),
  },
  limitdiscountpromotion: {
    fields: [
      ...['tag', 'discount_type', 'discount_rate', 'order_limit', 'overlap_allowances', 'title', 'image'],
      ...['member_levels', 'marked_member_labels', { products: LINE }],
      { param: ['limit_mode', { cycle_rule: CYCLE }] },
    ],
    running: ['tag', 'title', 'image', { products: LINE }],
    id: 'promotion_id',
    types: true,
    example: (world) => ({
      ...REACH,
      name: '晚市特价',
      tag: '限时',
      discount_type: 'DISCOUNT',
      discount_rate: 0.85,
      order_limit: 4,
      overlap_allowances: ['满减送'],
      marked_member_labels: [1, 3],
      title: '晚上更便宜',
      image: library(world)[4]!.images[0],
      products: sold(world),
      param: {
        limit_mode: 'PER_LIMIT',
        cycle_rule: {
          ...{ switch: true, time_type: 'every_weekend', time_start: '18:00', time_end: '20:30' },
          ...{ every_day: false, day_of_week: [5, 6], day_of_month: null },
        },
      },
    }),
    read: (stored) => ({ ...labelsWithNames(stored), ...levelRecords(stored) }),
  },
  newcomerpurchasepromotion: {
    fields: ['tag', 'max_amount_per_order', { products: LINE, param: ['coupon_disable', 'point_disable'] }],
    running: ['tag', { products: LINE }],
    id: 'promotion_id',
    types: true,
    example: (world) => ({
      ...{ branch_range_type: 'EXCEPT', branch_ids: [911] },
      name: '新人一元购',
      tag: '新人专享',
      max_amount_per_order: 2,
      products: sold(world, { new_product: false, price: 1 }),
      param: { coupon_disable: true, point_disable: true },
    }),
  },
  flashsalepromotion: {
    fields: [
      ...['tag', 'limit_mode', 'mode', 'reset_limit', 'coupon_disable', 'title', 'image'],
      ...['member_levels', 'marked_member_labels', { products: FLASH_LINE }],
    ],
    running: ['tag', 'title', 'image', { products: FLASH_LINE }],
    example: (world) => ({
      ...REACH,
      name: '整点抢',
      tag: '秒杀',
      limit_mode: 'TOTAL_LIMIT',
      mode: 'HOUR',
      reset_limit: true,
      coupon_disable: true,
      title: '准点来抢',
      image: { url: library(world)[5]!.images[0]!.url },
      marked_member_labels: [2],
      products: sold(world, {
        ...{ max_amount_per_order: null, order_limit_per_product: null, max_amount_per_customer: 4 },
        hour_discounts: [{ hour: 20, discount: 0.85, checked: true }, { hour: 8 }],
        hours: [20, 8],
      }),
    }),
    read: labelsWithNames,
  },
  fulldiscountpromotion: {
    fields: [
      ...['tag', 'calculate_rule', 'section_discount', 'use_rule', 'single_threshold'],
      ...['overlap_allowances', 'order_limit_per_customer', 'title', 'image', 'shared_image', 'member_levels'],
      ...['member_labels', 'marked_member_labels', ...SCOPE, { cycle_rule: CYCLE }],
      { detail_params: ['full_money', 'full_amount', { discount_contents: REWARD }] },
    ],
    form: ['groups', 'product_type', 'member_type'],
    running: ['tag', 'title', 'image', 'shared_image', ...SCOPE],
    inList: ['section_discount', 'calculate_rule'],
    example: (world) => ({
      ...REACH,
      name: '满减三档',
      tag: '满减',
      ...{ calculate_rule: 'MONEY', section_discount: false, use_rule: 'FLOOR', single_threshold: false },
      member_labels: null,
      overlap_allowances: ['优惠券'],
      order_limit_per_customer: 2,
      title: '买得多省得多',
      image: { url: library(world)[3]!.images[0]!.url },
      shared_image: '/shared/701.png',
      marked_member_labels: [1],
      cycle_rule: {
        ...{ switch: true, time_type: 'every_month', time_start: '08:00', time_end: '12:00' },
        ...{ every_day: false, day_of_week: [], day_of_month: 15 },
      },
      group_ids: productGroups(world)
        .filter(({ parent_id }) => parent_id)
        .slice(0, 2)
        .map(({ id }) => id),
      detail_params: REWARDS,
    }),
    read: (stored, world) => ({
      ...scopeWithNames(stored, world),
      ...labelsWithNames(stored),
      member_labels: withNames(stored.member_labels),
    }),
  },
  extrapurchasepromotion: {
    fields: [
      ...['tag', 'product_type', 'condition_money', 'limit_amount', 'coupon_disable', 'member_levels', 'group_ids'],
      { conditions: ['id', 'condition_money', 'limit_amount'], products: STEP_LINE },
      { condition_variant_ids: LINE, except_condition_variant_ids: LINE },
    ],
    running: [
      ...['tag', 'group_ids'],
      { products: STEP_LINE, condition_variant_ids: LINE, except_condition_variant_ids: LINE },
    ],
    example: (world) => ({
      ...REACH,
      name: '加一元换购',
      tag: '加价购',
      ...{ product_type: 'SPECIFIED', condition_money: 1, limit_amount: 1, coupon_disable: true, group_ids: null },
      conditions: [
        { id: 0, condition_money: 20, limit_amount: 1 },
        { id: 1, condition_money: 50, limit_amount: 2 },
      ],
      products: sold(world, { new_product: false, price: 1 }, ['纯牛奶', '薯片', '矿泉水']).map((line, place) => ({
        ...line,
        condition_id: place % 2,
      })),
      condition_variant_ids: sold(world, { new_product: false })
        .slice(1)
        .map(({ std_price, ...line }) => ({ ...line, current_std_price: std_price })),
      except_condition_variant_ids: null,
    }),
    read: (stored, world) => ({ group_ids: groupRecords(stored.group_ids, world) }),
  },
  massbargainpromotion: {
    fields: [
      ...['max_mass_bargain_time', 'max_waiting_order_created_time', 'coupon_disable'],
      ...['max_bargain_count_per_creator', 'max_bargain_count_per_helper', 'max_assist_reward_amount', 'title'],
      ...['image', 'top_image', 'member_levels', 'marked_member_labels'],
      { products: BARGAIN_LINE, coupon_settings: COUPON },
    ],
    form: ['coupon_settings_enable'],
    running: ['title', 'image', 'top_image', { products: BARGAIN_LINE }],
    types: true,
    example: (world) => ({
      ...REACH,
      name: '邻里砍价',
      ...{ max_mass_bargain_time: 12, max_waiting_order_created_time: 2, coupon_disable: true },
      ...{ max_bargain_count_per_creator: 3, max_bargain_count_per_helper: 2 },
      ...{ coupon_settings: COUPONS, max_assist_reward_amount: 1 },
      title: '帮我砍一刀',
      image: library(world)[1]!.images[0]!.url,
      top_image: library(world)[2]!.images[0]!.url,
      marked_member_labels: [2],
      products: sold(
        world,
        {
          ...{ bargain_upper_limit: 1, bargain_count: 5, new_product: false },
          ...{ max_bargain_count_per_creator: 1, max_bargain_count_per_helper: null },
        },
        ['嘎啦苹果', '黄元帅苹果', '香梨'],
      ).map((line) => ({ ...line, order_create_lower_limit: cents(line.price + 0.5) })),
    }),
    read: (stored) => ({ ...labelsWithNames(stored), ...levelRecords(stored) }),
  },
  bundlingsalepromotion: {
    fields: [
      ...['pay_types', 'point_max_ratio', 'pick_types', 'sub_variant_lower_limit', 'sub_variant_upper_limit'],
      ...['max_amount_per_customer', 'coupon_disable', 'member_levels'],
      { products: LINE, accessory_products: BUNDLE_LINE },
    ],
    running: [{ products: LINE, accessory_products: BUNDLE_LINE }],
    types: true,
    example: (world) => ({
      ...REACH,
      name: '早餐套餐',
      ...{ pay_types: ['WEAPP', 'POINT'], point_max_ratio: 0.35, pick_types: ['SELF_PICK', 'EXPRESS'] },
      ...{ sub_variant_lower_limit: 1, sub_variant_upper_limit: 6, max_amount_per_customer: 2, coupon_disable: true },
      products: sold(world, {}, ['吐司']),
      accessory_products: sold(world, { max_amount_per_order: 3, fixed_amount: 2 }, ['纯牛奶', '咸鸭蛋']),
    }),
    read: levelRecords,
  },
};

/** The objects of all kinds that the app supports. */
const activityObjects = Object.keys(declared);

export const mallActivities = area({
  prefix: '/zorvane-server-v2/quorix.zorvane.business.',
  payload: 'result',
  calls: Object.assign({}, ...activityObjects.map(activityCalls)),
});
