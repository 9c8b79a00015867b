import type { Fields } from '../documents';
import { GROUP_GOODS } from '../seed/mallOrders';
import type { World } from '../world';
import { type ActivityDeclaration, inDays, LINE, labelsWithNames, REACH, sold, withNames } from './activityParts';
import { library } from './mallRecords';

/** Group chains, group purchases and quality groups: neighbours buy together and fetch their goods at a shop. */

const GROUP_LINE = [...LINE, 'show_images', 'multiple'] as const;
const QUALITY_LINE = [...GROUP_LINE, 'top_show', 'image_style'] as const;
const PURCHASE_LINE = [
  ...GROUP_LINE,
  ...['buy_it_now_price', 'group_count', 'group_person_count', 'virtual_group_count'],
] as const;

const GROUP = [
  ...['pick_types', 'promise_start', 'promise_end', 'after_distributed_days', 'auto_call', 'pay_types'],
  ...['point_max_ratio', 'start_money', 'coupon_disable', 'new_member_discount_money', 'new_member_order_limit'],
  ...['member_labels', 'member_levels', 'we_com_limit', 'marked_member_labels', 'push_start_remind_message'],
  ...['poster', 'image', 'dis_show_wechat_name', 'dis_show_avatar', 'show_star_levels'],
  {
    full_discount_params: ['full_money', 'discount_money'],
    member_discount_params: ['member_level', 'name', 'discount'],
    we_com_discount_param: ['discount_type', 'discount_rate', 'discount_money'],
  },
] as const;
const FORM = ['branches', 'pick_date_type', 'group_following'] as const;

const pictures = (world: World) => library(world).flatMap(({ images }) => images);

/** Fields of both kinds. There are levels but no labels, as only one of the two applies. */
const group = (world: World, line: Fields): Fields => ({
  ...REACH,
  pick_types: ['SELF_PICK', 'DELIVERY'],
  promise_start: inDays(world, 10, '08:00:00'),
  promise_end: inDays(world, 12, '20:00:59'),
  after_distributed_days: null,
  auto_call: true,
  pay_types: ['WEAPP', 'PRESENT_MONEY'],
  point_max_ratio: 0.3,
  start_money: 5,
  coupon_disable: true,
  new_member_discount_money: 2,
  new_member_order_limit: 50,
  full_discount_params: [
    { full_money: 100, discount_money: 10 },
    { full_money: 200, discount_money: 25 },
  ],
  member_discount_params: [
    { member_level: 1, name: '普通会员', discount: 0.95 },
    { member_level: 9, name: '老会员', discount: 1 },
  ],
  we_com_discount_param: { discount_type: 'discount_rate', discount_rate: 0.88, discount_money: null },
  member_labels: [],
  we_com_limit: false,
  marked_member_labels: [2],
  push_start_remind_message: true,
  poster: [
    { type: 'text', content: '现摘现发' },
    { type: 'img', content: JSON.stringify(pictures(world).slice(0, 2)) },
  ],
  image: pictures(world)[3],
  dis_show_wechat_name: true,
  dis_show_avatar: false,
  show_star_levels: [5, 4],
  products: sold(world, {
    show_images: pictures(world)
      .slice(0, 1)
      .map(({ url }) => url),
    multiple: 2,
    ...line,
  }),
});

const labelsOf = (stored: Fields): Fields => ({
  ...labelsWithNames(stored),
  member_labels: withNames(stored.member_labels),
});

const pricesOf = ({ products }: Fields): Fields => {
  const prices = products.map(({ price }: Fields) => price ?? 0);
  return { min_product_price: Math.min(...prices), max_product_price: Math.max(...prices) };
};

const GROUP_ROW = ['min_product_price', 'max_product_price', 'branch_range_type', 'branches'];

const CROWDS = ['', 'created_', 'joined_'];
/** The name of a field for each crowd. */
const ofCrowds = (name: string) => CROWDS.map((crowd) => crowd + name);

export const groupActivities: Record<string, ActivityDeclaration> = {
  groupchainpromotion: {
    fields: [
      ...GROUP,
      ...['memo', 'state', 'price', 'express_template_id', 'enable_basic_inventory', 'group_count'],
      ...['group_person_count', 'introduction', 'enable_rich_text', 'multi_image', 'show_group', 'live_platforms'],
      ...['audit', { products: GROUP_LINE }],
    ],
    form: [...FORM, 'express_template_name'],
    running: [
      ...['poster', 'promise_start', 'promise_end', 'after_distributed_days', 'introduction', 'image'],
      ...['multi_image', 'show_star_levels', { products: GROUP_LINE }],
    ],
    example: (world) => ({
      ...group(world, {}),
      ...{ name: '产地水果接龙', memo: '周四到货', state: 'AUDITED', price: 0, enable_basic_inventory: true },
      ...{ group_count: 20, group_person_count: 5, introduction: '邻居一起买', enable_rich_text: false },
      ...{ multi_image: false, show_group: true, live_platforms: ['WEAPP'] },
    }),
    read: (stored) => ({
      ...labelsOf(stored),
      member_levels: stored.member_levels?.map((level: number) => ({ level, name: `等级${level}` })),
    }),
    listed: pricesOf,
    inList: GROUP_ROW,
  },
  qualitygrouppurchasepromotion: {
    fields: [
      ...GROUP,
      ...['logo', 'top_image', 'video', 'delivery_time', 'enable_customer_service', 'show_lining_price'],
      ...['disable_point_discount', 'group_position', 'after_distributed_time', { products: QUALITY_LINE }],
      {
        delivery_appointment_settings: [
          ...['interval', 'min_appointment_time_unit', 'min_appointment_time', 'max_appointment_value_unit'],
          ...['max_appointment_value', 'times'],
        ],
      },
    ],
    form: FORM,
    readBy: 'POST',
    running: [
      ...['poster', 'promise_start', 'promise_end', 'after_distributed_days', 'after_distributed_time'],
      ...['image', 'video', 'logo', 'top_image', { products: QUALITY_LINE }],
    ],
    example: (world) => ({
      ...group(world, { top_show: false, image_style: 'SINGLE' }),
      ...{ name: '山里人家', logo: pictures(world)[1]!.url, top_image: null, video: null, delivery_time: '次日送达' },
      ...{ promise_start: null, promise_end: null, after_distributed_days: 3, after_distributed_time: '20:00' },
      ...{ enable_customer_service: true, show_lining_price: true, disable_point_discount: false, group_position: 2 },
      delivery_appointment_settings: {
        ...{ interval: 2, min_appointment_time_unit: 'HOUR', min_appointment_time: 4 },
        ...{ max_appointment_value_unit: 'DAY', max_appointment_value: 3, times: ['09:00~18:00'] },
      },
      poster: [
        { type: 'text', content: '山里的味道' },
        { type: 'label', content: JSON.stringify([{ id: 1, label: '有机', value: 1, content: { name: '有机' } }]) },
      ],
    }),
    read: (stored) => ({
      ...labelsOf(stored),
      member_levels: stored.member_levels?.map((member_level: number) => ({
        member_level,
        name: `等级${member_level}`,
      })),
    }),
    listed: pricesOf,
    inList: GROUP_ROW,
  },
  grouppurchasepromotion: {
    fields: [
      ...['type', 'image', 'pick_type', 'pick_types', 'express_template_id', 'pay_types', 'point_max_ratio'],
      ...['timeout', 'simulated_success', 'lock_on_paid', 'limit_mode', 'tiered_purchase_limit', 'coupon_disable'],
      ...['push_start_remind_message', 'marked_member_labels', 'prepare_days', 'deadline_days', 'promise_start'],
      ...['promise_end', 'after_distributed_days', 'deleted_variant_ids', { products: PURCHASE_LINE }],
      ...['member_levels', 'member_labels', 'we_com_limit'].flatMap(ofCrowds),
      ...['created_only_newcomer', 'joined_only_newcomer'],
      {
        discount_rules: [
          ...['member_level', 'discount_type', 'discount_rate', 'discount_money'],
          { member_level_info: ['name'] },
        ],
      },
    ],
    form: [
      ...['start', 'end', 'join_member_type', 'created_member_type', 'joined_member_type', 'is_deadline_days'],
      'express_template_name',
    ],
    running: [
      ...['start_time', 'prepare_days', 'promise_start', 'promise_end', 'deadline_days', 'after_distributed_days'],
      ...['image', 'type', { products: PURCHASE_LINE }],
    ],
    types: true,
    inList: ['enable', 'type'],
    // Each product that belongs to the activity alone is stored as an activity.
    split: ({ products, ...sent }) =>
      products.some(({ product_name }: Fields) => !product_name)
        ? products.map((line: Fields) => ({ ...sent, products: [line] }))
        : [{ ...sent, products }],
    example: (world) => ({
      ...REACH,
      ...{ name: '水果两人团', type: 'SHARED', enable: true, image: pictures(world)[2], pick_type: 'SELF_PICK' },
      ...{ pick_types: [], pay_types: ['WEAPP', 'POINT'], point_max_ratio: 0.55, timeout: 2, simulated_success: true },
      ...{ lock_on_paid: true, limit_mode: 'PER_LIMIT', tiered_purchase_limit: false, coupon_disable: false },
      ...{ push_start_remind_message: true, marked_member_labels: [3], prepare_days: 1, deadline_days: 4 },
      ...{ promise_start: null, promise_end: null, deleted_variant_ids: [99_999] },
      ...{ member_labels: null, we_com_limit: false },
      ...{ created_only_newcomer: false, created_member_levels: null, created_member_labels: [1, 3] },
      ...{ created_we_com_limit: false, joined_only_newcomer: true, joined_member_levels: null },
      ...{ joined_member_labels: null, joined_we_com_limit: false },
      discount_rules: [
        ...[{ member_level: 1, discount_type: 'discount_rate', discount_rate: 0.9, discount_money: null }],
        ...[{ member_level: 2, discount_type: 'discount_money', discount_rate: null, discount_money: 0.5 }],
      ],
      products: sold(
        world,
        { group_count: 10, group_person_count: 2, virtual_group_count: 0, multiple: 1 },
        GROUP_GOODS.GROUP_PURCHASE,
      ).map((line) => ({ ...line, buy_it_now_price: line.std_price })),
    }),
    read: (stored) => ({
      ...labelsWithNames(stored),
      ...Object.fromEntries(
        CROWDS.flatMap((crowd) => [
          [`${crowd}member_labels`, withNames(stored[`${crowd}member_labels`] ?? undefined)],
          [
            `${crowd}member_levels`,
            stored[`${crowd}member_levels`]?.map((level: number) => ({ level, name: `等级${level}` })),
          ],
        ]),
      ),
    }),
  },
};
