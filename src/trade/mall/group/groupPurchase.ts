import { picked } from '#/components/form/formRows';
import { pickFrom } from '#/components/picker/pickFrom';
import { mall } from '#/services/mall/mall';
import { mallRight } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import {
  type ActivityGoods,
  byLevel,
  isGiven,
  isRunning,
  type LabelEntry,
  type LevelEntry,
  type ListedActivity,
  minuteOf,
  newActivity,
} from '#/trade/mall/activity/activity';
import type { Fields, HeldActivity } from '#/trade/mall/activity/activityFields';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { goodsFact } from '#/trade/mall/activity/activityTexts';
import {
  buyerFields,
  couponField,
  marksField,
  nameField,
  payFields,
  periodFields,
  productsField,
} from '#/trade/mall/activity/commonFields';
import {
  type LimitMode,
  limitFields,
  limitModeField,
  orderedFields,
  priceField,
  renamedFields,
  shownSalesFields,
  stockField,
  withLimits,
} from '#/trade/mall/activity/lineFields';
import { numberRow, numberRows, switchRows } from '#/trade/mall/activity/rows';
import { buyersFact, copied, discountSent, type FriendDiscount, openDiscount } from '#/trade/mall/group/groupActivity';
import { linesSent, reminderField, templateField } from '#/trade/mall/group/groupFields';
import { deliveredFields, isExpress, type PickWay, waysText, withWays } from '#/trade/mall/group/pickWays';
import {
  movePickUp,
  openWindow,
  type PickWindow,
  windowBody,
  windowField,
  windowProblem,
  windowText,
} from '#/trade/mall/group/pickWindow';
import { tells } from '#/trade/mall/notices';

export interface GroupPurchaseGoods extends ActivityGoods {
  /** The price without a group. */
  buy_it_now_price?: number | null;
  /** How many groups there may be. */
  group_count?: number | null;
  /** How many people make a group. */
  group_person_count?: number | null;
  /** Added to the number of groups that buyers see. */
  virtual_group_count?: number;
}

/** What members of one level pay. */
export interface LevelRule extends FriendDiscount {
  member_level: number;
  member_level_info?: { name?: string };
}

/** Prefixes of the fields for three crowds: who may take part, open a group, and join one. */
export const CROWDS = ['', 'created_', 'joined_'] as const;
type Crowd = (typeof CROWDS)[number];
type CrowdType = 'ALL' | 'NEWCOMER' | 'LEVEL' | 'LABEL' | 'WE_COM';
export const crowdField = {
  '': 'join_member_type',
  created_: 'created_member_type',
  joined_: 'joined_member_type',
} as const;

type Crowds = { [Field in `${Crowd}member_levels`]?: LevelEntry[] | null } & {
  [Field in `${Crowd}member_labels`]?: LabelEntry[];
} & { [Field in `${Crowd}we_com_limit`]?: boolean } & {
  [Field in `${'created_' | 'joined_'}only_newcomer`]?: boolean;
} & { [Field in (typeof crowdField)[Crowd]]?: CrowdType };

type PurchaseType = 'OFFICIAL' | 'SHARED' | 'TIERED' | 'COMMISSION';

interface Purchase extends PickWindow {
  type?: PurchaseType;
  products?: GroupPurchaseGoods[];
  pick_type?: PickWay;
  pick_types?: PickWay[];
  express_template_id?: number;
  express_template_name?: string;
  pay_types?: string[] | null;
  /** The share of an order that points may pay. */
  point_max_ratio?: number;
  /** Days until a group must be complete. */
  timeout?: number;
  simulated_success?: boolean;
  lock_on_paid?: boolean;
  limit_mode?: LimitMode;
  tiered_purchase_limit?: boolean;
  coupon_disable?: boolean;
  push_start_remind_message?: boolean;
  discount_rules?: LevelRule[];
  /** Variants that were removed before. */
  deleted_variant_ids?: number[];
  /** The period once more, in minutes. */
  start?: string;
  end?: string;
}
export type GroupPurchase = Purchase & Crowds;
/** A group purchase in the list. */
export interface ListedPurchase extends ListedActivity {
  type?: PurchaseType;
  enable?: boolean;
}

/** The product under which the mall stores goods that belong to one activity alone. */
interface GroupPurchaseSetting {
  self_create_product?: { product_id: number; variant_id: number };
}
export const readgrouppurchaseSetting = mall.get<GroupPurchaseSetting | undefined>('grouppurchasesettings.read');
export const switchZorvaneFulldiscountPromotionOrder = mall.post<void, { id: number; enable: boolean }>(
  'grouppurchasepromotion.switch',
  { right: mallRight('拼团活动-编辑') },
);

export const purchaseTypes = (): Record<PurchaseType, string> => ({
  OFFICIAL: $t({ defaultMessage: '官方团' }),
  SHARED: $t({ defaultMessage: '分享团' }),
  TIERED: $t({ defaultMessage: '阶梯团' }),
  COMMISSION: $t({ defaultMessage: '佣金团' }),
});

/** Goods of the activity alone have no name in the library. */
const isOwnGoods = ({ product_name }: GroupPurchaseGoods): boolean => !product_name;
/** Whether the goods belong to the activity alone: all lines do, or none. A save makes an activity of each line. */
export const hasOwnGoods = ({ id, products = [] }: GroupPurchase): boolean => !id && products.some(isOwnGoods);
const piecesOf = (record: GroupPurchase): number => (hasOwnGoods(record) ? record.products!.length : 1);

const groupSizes = ({ products = [] }: GroupPurchase): number[] => [
  ...new Set(products.map(({ group_person_count }) => group_person_count || 1)),
];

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

/** Makes a line for goods that belong to the activity alone. They all share one id. */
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

/** Returns removed variants that no line has. They can't be added again while the activity runs. */
export const closedVariants = ({ record, opened }: HeldActivity<GroupPurchase>): number[] => {
  const there = (record.products ?? []).map(({ variant_id }) => variant_id);
  const known = [...(record.deleted_variant_ids ?? []), ...(opened.products ?? []).map(({ variant_id }) => variant_id)];
  return [...new Set(known)].filter((id) => !there.includes(id));
};

/** Settings of a product, not of a variant: a change applies to all lines of the product. */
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

export const crowdTitles = (): Record<Crowd, string> => ({
  '': $t({ defaultMessage: '活动人群' }),
  created_: $t({ defaultMessage: '开团人群' }),
  joined_: $t({ defaultMessage: '参团人群' }),
});
const crowdFields = (held: HeldActivity<GroupPurchase>, crowd: Crowd): Fields<GroupPurchase> => {
  const type = held.record[crowdField[crowd]];
  return {
    ...buyerFields<GroupPurchase>(held, {
      title: $t({ defaultMessage: '人群类型' }),
      field: crowdField[crowd],
      names: {
        ALL: $t({ defaultMessage: '所有客户' }),
        ...(crowd && { NEWCOMER: $t({ defaultMessage: '新人' }) }),
        LEVEL: $t({ defaultMessage: '指定会员等级' }),
        LABEL: $t({ defaultMessage: '指定标签' }),
        WE_COM: $t({ defaultMessage: '企微群用户' }),
      },
      level: 'LEVEL',
      crowd,
      none: { levels: null, labels: null },
      missing: {
        levels: $t({ defaultMessage: '会员等级不能为空' }),
        labels:
          crowd === 'created_'
            ? $t({ defaultMessage: '开团人群客户标签不能为空' })
            : $t({ defaultMessage: '客户标签不能为空' }),
      },
    }),
    [`${crowd}we_com_limit`]: {
      sent: () => ({
        [`${crowd}we_com_limit`]: type === 'WE_COM',
        ...(crowd && { [`${crowd}only_newcomer`]: type === 'NEWCOMER' }),
      }),
    },
  };
};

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

const pickTermProblem = (record: GroupPurchase): string | false => {
  const { pick_mode: mode, prepare_days, after_distributed_days, promise_start } = record;
  if (mode === 'days') return !isGiven(prepare_days) && $t({ defaultMessage: '请输入成团后天数' });
  if (mode === 'dates') return promise_start ? windowProblem(record) : $t({ defaultMessage: '请输入提货时间' });
  if (mode !== 'distributed_days') return false;
  if (isExpress(record)) return $t({ defaultMessage: '开启快递，提货时间不允许选择门店确认选项' });
  return !isGiven(after_distributed_days) && $t({ defaultMessage: '请输入截止提货天数' });
};

const MOST_DAYS = 30;

/** The type and its settings. Other types can't be made in the app. */
const typeFields = (record: GroupPurchase): Fields<GroupPurchase> => {
  const { type, timeout, tiered_purchase_limit } = record;
  const { OFFICIAL, SHARED } = purchaseTypes();
  return {
    type: {
      type: 'options',
      title: $t({ defaultMessage: '拼团类型' }),
      field: 'type',
      required: true,
      options: optionsOf({ OFFICIAL, SHARED }),
      isAlwaysSent: true,
    },
    timeout: {
      ...numberRow('amount', record, 'timeout', $t({ defaultMessage: '成团时间' }), {
        required: true,
        visible: type === 'SHARED',
        unit: $t({ defaultMessage: '天' }),
        bounds: [1, MOST_DAYS],
      }),
      check: () => type === 'SHARED' && !timeout && $t({ defaultMessage: '积分团成团时间不能为空' }),
      isCheckedLast: true,
    },
    tiered_purchase_limit: {
      type: 'switch',
      title: $t({ defaultMessage: '阶梯限购' }),
      field: 'tiered_purchase_limit',
      visible: type !== 'OFFICIAL',
      sent: () => ({ tiered_purchase_limit: type === 'OFFICIAL' ? undefined : tiered_purchase_limit }),
    },
  };
};

/** The settings of a variant. The number of groups can't go down while the activity runs, as they may be open. */
const goodsFields = (
  line: GroupPurchaseGoods,
  { record, opened }: HeldActivity<GroupPurchase>,
): Fields<GroupPurchaseGoods> => {
  const { product_name, show_name = '', variant = '', price, buy_it_now_price, group_count } = line;
  const isShared = record.type === 'SHARED';
  // Goods that are made with the activity have no usual price or stock, so the user has to type them.
  const mayLack = hasOwnGoods(record);
  const before = opened.products?.find(({ product_id }) => product_id === line.product_id)?.group_count ?? 1;
  return {
    ...renamedFields(),
    price: priceField(line, $t({ defaultMessage: '拼团价' }), mayLack),
    buy_it_now_price: {
      ...numberRow('choice', line, 'buy_it_now_price', $t({ defaultMessage: '单买价' }), {
        required: isShared,
        precision: 2,
      }),
      check: () =>
        isShared &&
        (buy_it_now_price ?? 0) < (price ?? 0) &&
        $t(
          { defaultMessage: "商品:''{name}'', 规格:''{variant}''的单买价必须大于或等于拼团价" },
          { name: product_name || show_name, variant },
        ),
    },
    max_amount: stockField(line, record, { mayLack }),
    group_count: {
      ...numberRow('duration', line, 'group_count', $t({ defaultMessage: '开团数量' }), {
        required: true,
        bounds: [1],
      }),
      check: () =>
        isRunning(record) &&
        (group_count ?? 1) < before &&
        $t({ defaultMessage: '商品"{name}"的开团数量需大于等于{before}' }, { name: product_name, before }),
    },
    ...numberRows(
      'duration',
      line,
      { group_person_count: $t({ defaultMessage: '每团人数' }) },
      { required: true, bounds: [1] },
    ),
    ...numberRows(
      'amount',
      line,
      { virtual_group_count: $t({ defaultMessage: '虚拟开团数' }) },
      { visible: !isShared },
    ),
    ...limitFields(line, record.limit_mode),
    ...orderedFields(line),
    ...shownSalesFields(line),
  };
};

/** 拼团: a lower price for buyers who form a group. */
export const groupPurchase = activityKind<GroupPurchase, ListedPurchase>({
  right: '拼团活动',
  hasEditRight: true,
  noun: () => $t({ defaultMessage: '拼团活动' }),
  list: 'zorvane/zorvane-grouppurchase-promotion/orders',
  editor: 'zorvane/zorvane-grouppurchase-promotion/detail',
  object: 'grouppurchasepromotion',
  query: { types: [] },

  begin: newPurchase,
  open: (stored) => ({
    ...stored,
    ...openWindow(stored),
    ...openCrowds(stored),
    pay_types: stored.pay_types ?? [],
    discount_rules: (stored.discount_rules ?? []).map((rule) => (rule.discount_type ? rule : openDiscount(rule))),
  }),
  copy: (stored) => copied(stored, newPurchase()),
  isSwitched: true,
  pieces: piecesOf,
  lastCheck: tells(
    'isCreateGrouppurchaseInfo',
    ({ record }) => piecesOf(record) > 1,
    () => $t({ defaultMessage: '多个活动商品会拆分成多个活动，且活动名称相同' }),
  ),
  summary: (record) => [
    goodsFact(record.products),
    // Shown because new goods start with groups of 1, which get the group price at once.
    [$t({ defaultMessage: '每团人数：' }), groupSizes(record).join($t({ defaultMessage: '、' }))],
    [$t({ defaultMessage: '配送方式：' }), waysText(record.pick_type && [record.pick_type])],
    [$t({ defaultMessage: '提货时间：' }), windowText(record) ?? ''],
    buyersFact(record.join_member_type, record.member_labels),
  ],
  fields: (held) => {
    const { record } = held;
    const { products, discount_rules: rules, deleted_variant_ids: deleted } = record;
    const closed = closedVariants(held);
    const { pay_types, point_max_ratio } = payFields(record, true);
    const { start_time, ...period } = periodFields<GroupPurchase>(record, { moved: movePickUp });
    return {
      name: nameField(record, 50),
      start_time: { ...start_time, isAlwaysSent: true },
      ...period,
      start: { sent: () => ({ start: minuteOf(record.start_time), end: minuteOf(record.end_time) }) },
      products: {
        ...productsField(record),
        sent: () => ({
          products: isRunning(record)
            ? linesSent(products)
            : linesSent(products).map((line) => ({
                ...withLimits(line, record.limit_mode),
                virtual_group_count: record.type === 'SHARED' ? 0 : (line.virtual_group_count ?? 0),
              })),
        }),
      },
      deleted_variant_ids: { sent: () => ({ deleted_variant_ids: closed.length || deleted ? closed : deleted }) },
      ...deliveredFields(held),
      pick_type: {
        type: 'choice',
        title: $t({ defaultMessage: '配送方式' }),
        required: true,
        text: waysText(record.pick_type && [record.pick_type]),
        open: () =>
          picked(
            pickFrom<[GroupPurchase]>(
              'zorvane/zorvane-grouppurchase-promotion/pick-type-select',
              { saveData: record },
              'setSaveData',
            ),
            (_, [{ pick_type, pick_types, branch_range_type }]) =>
              withWays({ pick_type, pick_types, branch_range_type }),
          ),
      },
      express_template_id: templateField(held),
      pick_mode: { ...windowField(record), check: () => pickTermProblem(record), sent: () => windowBody(record) },
      ...Object.assign({}, ...CROWDS.map((crowd) => crowdFields(held, crowd))),
      discount_rules: {
        name: $t({ defaultMessage: '会员特权价' }),
        check: () =>
          rules?.some(
            ({ discount_type, discount_rate }) =>
              discount_type !== 'discount_money' && ((discount_rate || 1) < 0 || (discount_rate || 1) > 1),
          ) && $t({ defaultMessage: '会员特权价折扣设置需在1到10之间' }),
        sent: () => ({ discount_rules: rules?.map(discountSent) }),
      },
      pay_types: { ...pay_types, isCheckedLast: true },
      point_max_ratio: { ...point_max_ratio, isCheckedLast: true },
      ...typeFields(record),
      limit_mode: limitModeField(record),
      coupon_disable: couponField(record),
      marked_member_labels: marksField(record, false),
      ...switchRows({
        simulated_success: $t({ defaultMessage: '模拟成团' }),
        lock_on_paid: $t({ defaultMessage: '付款后锁定库存' }),
      }),
      push_start_remind_message: reminderField(record),
      image: { isOpen: true, picture: { title: $t({ defaultMessage: '活动图片' }) } },
    };
  },
  goods: {
    products: {
      fresh: newLine,
      removalQuestion: () =>
        $t({ defaultMessage: '商品规格删除后不允许再添加到该活动，请确定该规格不再参加活动后再删除商品' }),
      fields: goodsFields,
    },
  },
});
