import { mall } from '#/services/mall/mall';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import {
  type ActivityGoods,
  bodyOf,
  byLevel,
  isGiven,
  isRunning,
  type LabelEntry,
  type LevelEntry,
  labelOf,
  levelOf,
  minuteOf,
  newActivity,
} from '#/trade/mall/activity/activity';
import { type ActivityBody, activityCalls } from '#/trade/mall/activity/activityCalls';
import {
  beforeStart,
  firstProblem,
  hasGoods,
  hasName,
  hasPayType,
  hasPeriod,
  hasPoints,
  hasShops,
  stockProblem,
} from '#/trade/mall/activity/activityChecks';
import type { ActivityCheck, ActivityKind } from '#/trade/mall/activity/activityKind';
import { goodsFacts } from '#/trade/mall/activity/activityTexts';
import { type LimitMode, withLimits } from '#/trade/mall/activity/lineRows';
import {
  buyersFact,
  copied,
  discountSent,
  type FriendDiscount,
  linesSent,
  openDiscount,
} from '#/trade/mall/group/groupActivity';
import { hasTemplate, reminds } from '#/trade/mall/group/groupChecks';
import { isExpress, type PickWay, waysText, withOwnShops } from '#/trade/mall/group/pickWays';
import { openWindow, type PickWindow, windowBody, windowText } from '#/trade/mall/group/pickWindow';
import { tells } from '#/trade/mall/notices';

export interface GroupPurchaseGoods extends ActivityGoods {
  /** Without a group. */
  buy_it_now_price?: number | null;
  /** How many groups there may be, … */
  group_count?: number | null;
  /** … how many people make one, … */
  group_person_count?: number | null;
  /** … and how many buyers see on top. */
  virtual_group_count?: number | null;
}

/** What members of one level pay. */
export interface LevelRule extends FriendDiscount {
  member_level: number;
  member_level_info?: { name?: string };
}

/** Who may take part, who may open a group, and who may join one. */
export const CROWDS = ['', 'created_', 'joined_'] as const;
export type Crowd = (typeof CROWDS)[number];
export type CrowdType = 'ALL' | 'NEWCOMER' | 'LEVEL' | 'LABEL' | 'WE_COM';
export const crowdField = {
  '': 'join_member_type',
  created_: 'created_member_type',
  joined_: 'joined_member_type',
} as const;

type Crowds = { [Field in `${Crowd}member_levels`]?: LevelEntry[] | null } & {
  [Field in `${Crowd}member_labels`]?: LabelEntry[] | null;
} & { [Field in `${Crowd}we_com_limit`]?: boolean } & {
  [Field in `${'created_' | 'joined_'}only_newcomer`]?: boolean;
} & { [Field in (typeof crowdField)[Crowd]]?: CrowdType };

export type PurchaseType = 'OFFICIAL' | 'SHARED' | 'TIERED' | 'COMMISSION';

interface Purchase extends PickWindow {
  type?: PurchaseType;
  /** The list switches it on and off. */
  enable?: boolean;
  products?: GroupPurchaseGoods[];
  pick_type?: PickWay;
  pick_types?: PickWay[];
  express_template_id?: number;
  express_template_name?: string;
  pay_types?: string[];
  /** The share of an order that points may pay. */
  point_max_ratio?: number;
  /** In so many days a group has to be complete. */
  timeout?: number;
  simulated_success?: boolean;
  lock_on_paid?: boolean;
  limit_mode?: LimitMode;
  tiered_purchase_limit?: boolean;
  coupon_disable?: boolean;
  push_start_remind_message?: boolean;
  discount_rules?: LevelRule[];
  /** Variants that were taken out. They can't come back while it runs. */
  deleted_variant_ids?: number[];
}
export type GroupPurchase = Purchase & Crowds;

/** The goods under which the mall stores those that belong to one activity alone. */
interface GroupPurchaseSetting {
  self_create_product?: { product_id: number; variant_id: number };
}
export const readgrouppurchaseSetting = mall.get<GroupPurchaseSetting | undefined>('grouppurchasesettings.read');
export const switchZorvaneFulldiscountPromotionOrder = mall.post<void, { id: number; enable: boolean }>(
  'grouppurchasepromotion.switch',
);

export const purchaseTypes = (): Record<PurchaseType, string> => ({
  OFFICIAL: $t({ defaultMessage: '官方团' }),
  SHARED: $t({ defaultMessage: '分享团' }),
  TIERED: $t({ defaultMessage: '阶梯团' }),
  COMMISSION: $t({ defaultMessage: '佣金团' }),
});

/** Goods of the activity alone have no name in the library. */
export const isOwnGoods = ({ product_name }: GroupPurchaseGoods): boolean => !product_name;
/** All lines are its own, or none. Once it is saved, each has become an activity. */
export const hasOwnGoods = ({ id, products = [] }: GroupPurchase): boolean => !id && products.some(isOwnGoods);

export const newLine = (line: GroupPurchaseGoods): GroupPurchaseGoods => ({
  ...line,
  group_count: 1,
  group_person_count: 1,
  virtual_group_count: 0,
  max_amount_per_order: null,
  order_limit_per_product: null,
  max_amount: 999,
  buy_it_now_price: line.price,
  start_sale_quantity: 1,
  virtual_sold_amount: 0,
  multiple: 1,
});

/** One more line of goods that belong to the activity alone, under the id that they all have. */
export const newOwnLine = ({
  product_id,
  variant_id,
}: Pick<GroupPurchaseGoods, 'product_id' | 'variant_id'>): GroupPurchaseGoods => ({
  product_id,
  variant_id,
  product_name: '',
  variant: '',
  new_product: true,
  start_sale_quantity: 1,
  multiple: 1,
  virtual_group_count: 0,
  virtual_sold_amount: 0,
  price: null,
  buy_it_now_price: null,
  max_amount: null,
  group_count: null,
  group_person_count: null,
  max_amount_per_order: null,
  order_limit_per_product: null,
  max_amount_per_customer: null,
});

/** Other lines. Variants count as taken out as long as no line has them. */
export function withProducts(held: GroupPurchase, products: GroupPurchaseGoods[]): Partial<GroupPurchase> {
  const gone = [...(held.deleted_variant_ids ?? []), ...(held.products ?? []).map(({ variant_id }) => variant_id)];
  const isThere = (id: number) => products.some(({ variant_id }) => variant_id === id);
  return { products, deleted_variant_ids: [...new Set(gone)].filter((id) => !isThere(id)) };
}

/** Groups are about goods, whatever their variant: what changes about them changes for all lines of the goods. */
const OF_GOODS = ['show_name', 'show_images', 'group_count', 'group_person_count', 'virtual_group_count'] as const;
export function withGoodsOf(
  products: readonly GroupPurchaseGoods[],
  edited: GroupPurchaseGoods,
  before: GroupPurchaseGoods,
): GroupPurchaseGoods[] {
  if (isOwnGoods(edited)) return [...products];
  const changed = OF_GOODS.filter((field) => edited[field] !== before[field]);
  const shared = Object.fromEntries(changed.map((field) => [field, edited[field]]));
  return products.map((line) => (line.product_id === edited.product_id ? { ...line, ...shared } : line));
}

const crowdTypeOf = (stored: GroupPurchase, crowd: Crowd): CrowdType => {
  if (stored[`${crowd}we_com_limit`]) return 'WE_COM';
  if (stored[`${crowd}member_labels`]?.length) return 'LABEL';
  if (stored[`${crowd}member_levels`]?.length) return 'LEVEL';
  return crowd && stored[`${crowd}only_newcomer`] ? 'NEWCOMER' : 'ALL';
};

const openCrowds = (stored: GroupPurchase): Partial<GroupPurchase> =>
  Object.fromEntries(
    CROWDS.flatMap((crowd) => [
      [crowdField[crowd], crowdTypeOf(stored, crowd)],
      [`${crowd}member_levels`, byLevel(stored[`${crowd}member_levels`])],
    ]),
  );

const crowdBody = (record: GroupPurchase): ActivityBody =>
  Object.assign(
    {},
    ...CROWDS.map((crowd) => {
      const type = record[crowdField[crowd]];
      return {
        [`${crowd}member_levels`]: type === 'LEVEL' ? record[`${crowd}member_levels`]?.map(levelOf) : null,
        [`${crowd}member_labels`]: type === 'LABEL' ? record[`${crowd}member_labels`]?.map(labelOf) : null,
        [`${crowd}we_com_limit`]: type === 'WE_COM',
        ...(crowd && { [`${crowd}only_newcomer`]: type === 'NEWCOMER' }),
      };
    }),
  );

const newPurchase = (): GroupPurchase => ({
  ...newActivity(),
  start_time: undefined,
  end_time: undefined,
  type: 'OFFICIAL',
  pick_type: 'SELF_PICK',
  pay_types: ['WEAPP', 'ALIPAY', 'CARD', 'POINT'],
  point_max_ratio: 1,
  timeout: 1,
  simulated_success: false,
  lock_on_paid: false,
  limit_mode: 'PER_LIMIT',
  tiered_purchase_limit: true,
  coupon_disable: true,
  marked_member_labels: [],
  discount_rules: [],
  deleted_variant_ids: [],
  join_member_type: 'ALL',
  created_member_type: 'ALL',
  joined_member_type: 'ALL',
  pick_mode: 'none',
  promise_start: minuteOf(newActivity().start_time),
  promise_end: minuteOf(newActivity().end_time),
});

type PurchaseCheck = ActivityCheck<GroupPurchase>;

const hasWindow: PurchaseCheck = ({ record }) => {
  if (isExpress(record) && record.pick_mode === 'distributed_days')
    return $t({ defaultMessage: '开启快递，提货时间不允许选择门店确认选项' });
  if (record.pick_mode === 'distributed_days' && !isGiven(record.after_distributed_days))
    return $t({ defaultMessage: '请输入截止提货天数' });
  return record.pick_mode === 'dates' && !record.promise_start ? $t({ defaultMessage: '请输入提货时间' }) : undefined;
};

const hasCrowds: PurchaseCheck = ({ record }) => {
  for (const crowd of CROWDS) {
    const type = record[crowdField[crowd]];
    if (type === 'LABEL' && !record[`${crowd}member_labels`]?.length)
      return crowd === 'created_'
        ? $t({ defaultMessage: '开团人群客户标签不能为空' })
        : $t({ defaultMessage: '客户标签不能为空' });
    if (type === 'LEVEL' && !record[`${crowd}member_levels`]?.length) return $t({ defaultMessage: '会员等级不能为空' });
  }
  return undefined;
};

const hasRules: PurchaseCheck = ({ record }) =>
  record.discount_rules?.some(
    ({ discount_type, discount_rate }) =>
      discount_type !== 'discount_money' && ((discount_rate || 1) < 0 || (discount_rate || 1) > 1),
  )
    ? $t({ defaultMessage: '会员特权价折扣设置需在1到10之间' })
    : undefined;

/** Members of groups that are open already keep their place. */
const hasLines: PurchaseCheck = ({ record, opened }) =>
  firstProblem(
    record.products,
    ({ product_name, show_name = '', variant = '', price, buy_it_now_price }) =>
      record.type === 'SHARED' &&
      (buy_it_now_price ?? 0) < (price ?? 0) &&
      $t(
        { defaultMessage: "商品:''{name}'', 规格:''{variant}''的单买价必须大于或等于拼团价" },
        { name: product_name || show_name, variant },
      ),
    stockProblem,
    ({ product_id, product_name: name, group_count }) => {
      const before = opened.products?.find((line) => line.product_id === product_id)?.group_count ?? 1;
      return (
        isRunning(record) &&
        (group_count ?? 1) < before &&
        $t({ defaultMessage: '商品"{name}"的开团数量需大于等于{before}' }, { name, before })
      );
    },
  );

/** 拼团: a price for those who buy together. */
export const groupPurchase: ActivityKind<GroupPurchase> = {
  right: '拼团活动',
  hasEditRight: true,
  noun: () => $t({ defaultMessage: '拼团活动' }),
  list: 'zorvane/zorvane-grouppurchase-promotion/orders',
  editor: 'zorvane/zorvane-grouppurchase-promotion/detail',
  calls: activityCalls<GroupPurchase>('grouppurchasepromotion'),
  query: { types: [] },

  begin: newPurchase,
  open: (stored) => ({
    ...stored,
    ...openWindow(stored),
    ...openCrowds(stored),
    pay_types: stored.pay_types ?? [],
    discount_rules: (stored.discount_rules ?? []).map(openDiscount),
  }),
  copy: (stored) => copied(stored, newPurchase()),
  checks: [
    hasName,
    hasPeriod,
    hasGoods,
    ({ record }) =>
      record.pick_mode === 'days' && !isGiven(record.prepare_days)
        ? $t({ defaultMessage: '请输入成团后天数' })
        : undefined,
    (edited, how) => (isExpress(edited.record) ? undefined : hasShops(edited, how)),
    hasTemplate,
    hasWindow,
    reminds,
    beforeStart(hasCrowds),
    beforeStart(hasRules),
    hasLines,
    hasPayType,
    hasPoints,
    beforeStart(({ record }) =>
      record.type === 'SHARED' && !record.timeout ? $t({ defaultMessage: '积分团成团时间不能为空' }) : undefined,
    ),
  ],
  lastWord: tells(
    'isCreateGrouppurchaseInfo',
    ({ record }) => hasOwnGoods(record) && (record.products?.length ?? 0) > 1,
    () => $t({ defaultMessage: '多个活动商品会拆分成多个活动，且活动名称相同' }),
  ),
  summary: (record) => [
    ...goodsFacts(record.products),
    [$t({ defaultMessage: '配送方式：' }), waysText(record.pick_type && [record.pick_type])],
    [$t({ defaultMessage: '提货时间：' }), windowText(record)],
    buyersFact(record.join_member_type, record.member_labels),
  ],
  body: ({ pick_mode, ...record }) => ({
    ...bodyOf(record),
    start: minuteOf(record.start_time),
    end: minuteOf(record.end_time),
    products: linesSent(record.products).map((line) => ({
      ...withLimits(line, record.limit_mode),
      virtual_group_count: record.type === 'SHARED' ? 0 : (line.virtual_group_count ?? 0),
    })),
    discount_rules: record.discount_rules?.map(discountSent),
    ...crowdBody(record),
    ...windowBody({ ...record, pick_mode }),
    point_max_ratio: round(record.point_max_ratio ?? 0, 2),
    tiered_purchase_limit: record.type === 'OFFICIAL' ? undefined : record.tiered_purchase_limit,
  }),
  running: [
    ...['products', 'start_time', 'prepare_days', 'promise_start', 'promise_end', 'deadline_days'],
    ...['after_distributed_days', 'image', 'type'],
  ],
  whileRunning: ({ products }) => ({ products: linesSent(products) }),
  onceBegun: (held, stored) => ({
    ...withOwnShops(held, stored),
    ...Object.fromEntries(Object.values(crowdField).map((field) => [field, stored[field]])),
  }),
  fixed: () => ({
    start_time: $t({ defaultMessage: '开始时间' }),
    type: $t({ defaultMessage: '拼团类型' }),
    pick_type: $t({ defaultMessage: '配送方式' }),
    express_template_id: $t({ defaultMessage: '运费模板' }),
    pay_types: $t({ defaultMessage: '支付方式' }),
    point_max_ratio: $t({ defaultMessage: '积分支付上限' }),
    timeout: $t({ defaultMessage: '成团时间' }),
    simulated_success: $t({ defaultMessage: '模拟成团' }),
    lock_on_paid: $t({ defaultMessage: '付款后锁定库存' }),
    limit_mode: $t({ defaultMessage: '限购方式' }),
    tiered_purchase_limit: $t({ defaultMessage: '阶梯限购' }),
    coupon_disable: $t({ defaultMessage: '优惠券叠加' }),
    push_start_remind_message: $t({ defaultMessage: '开始提醒' }),
    marked_member_labels: $t({ defaultMessage: '参与人标签' }),
    discount_rules: $t({ defaultMessage: '会员特权价' }),
    ...Object.fromEntries(
      CROWDS.flatMap((crowd) =>
        ['member_levels', 'member_labels', 'we_com_limit', 'only_newcomer'].map((field) => [
          crowd + field,
          $t({ defaultMessage: '活动人群' }),
        ]),
      ),
    ),
  }),
};
