import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import {
  type Activity,
  type ActivityGoods,
  bodyOf,
  isGiven,
  type LabelEntry,
  labelOf,
  levelOf,
  minuteOf,
  newActivity,
} from '#/trade/mall/activity/activity';
import type { ActivityBody } from '#/trade/mall/activity/activityCalls';
import { asOption, labelNames } from '#/trade/mall/activity/activityRows';
import { goodsFacts } from '#/trade/mall/activity/activityTexts';
import type { PickUp } from '#/trade/mall/activity/PickDateSetting';
import { type PickWay, waysText, withOwnShops } from '#/trade/mall/group/pickWays';
import { addressOf, type MediaAddress } from '#/trade/mall/media/uploads';
import { openPoster, type PosterBlock, type StoredBlock, storedPoster } from '#/trade/mall/poster/poster';

/** What group chains and quality groups have in common: neighbours buy together, and fetch their goods later. */

export type Following = 'ALL' | 'LABEL' | 'MEMBER' | 'WE_COM_LIMIT';

export interface DiscountStep {
  full_money: number;
  discount_money: number;
}
interface LevelDiscount {
  member_level: number;
  name?: string;
  /** What is paid of the price: 0.9 is 9折. All of it unless given. */
  discount?: number | null;
}
/** What some pay less: those who are in a group of the enterprise WeChat, or members of a level. */
export interface FriendDiscount {
  discount_type?: 'discount_rate' | 'discount_money';
  discount_rate?: number | null;
  discount_money?: number | null;
}

export interface GroupActivity extends PickUp {
  /** Lists tell them. */
  min_product_price?: number | null;
  max_product_price?: number | null;
  pick_types?: PickWay[];
  /** Calls a rider when somebody pays after the goods can be fetched. */
  auto_call?: boolean;
  pay_types?: string[];
  /** The share of an order that points may pay. */
  point_max_ratio?: number;
  start_money?: number;
  coupon_disable?: boolean;
  new_member_discount_money?: number;
  new_member_order_limit?: number | null;
  full_discount_params?: DiscountStep[];
  member_discount_params?: LevelDiscount[];
  we_com_discount_param?: FriendDiscount | null;
  /** Who may take part. What was chosen for the other ways stays until the save. */
  group_following?: Following;
  member_labels?: LabelEntry[] | null;
  we_com_limit?: boolean;
  push_start_remind_message?: boolean;
  /** What others see of those who take part. */
  dis_show_wechat_name?: boolean;
  dis_show_avatar?: boolean;
  show_star_levels?: number[];
  poster?: PosterBlock[];
}

export const isByDays = ({ pick_date_type }: PickUp): boolean => pick_date_type === 'DAYS';

/** The last that applies counts. */
function followingOf({ we_com_limit, member_labels, member_levels }: GroupActivity): Following | undefined {
  if (we_com_limit) return 'WE_COM_LIMIT';
  if (member_labels?.length) return 'LABEL';
  return member_levels?.length ? 'MEMBER' : undefined;
}

/** It is either a share of the price or a sum. */
export const openDiscount = <Discount extends FriendDiscount>(stored: Discount): Discount => ({
  ...stored,
  discount_type: isGiven(stored.discount_money) ? 'discount_money' : 'discount_rate',
});

/** The mall may say null where there is nothing. */
const lists = (stored: GroupActivity): Partial<GroupActivity> => ({
  pick_types: stored.pick_types ?? [],
  pay_types: stored.pay_types ?? [],
  full_discount_params: stored.full_discount_params ?? [],
  member_discount_params: stored.member_discount_params ?? [],
});

export const openGroup = <Stored extends GroupActivity>(stored: Stored): Stored => ({
  ...stored,
  ...lists(stored),
  promise_start: minuteOf(stored.promise_start),
  promise_end: minuteOf(stored.promise_end),
  pick_date_type: isGiven(stored.after_distributed_days) ? 'DAYS' : 'DATE',
  point_max_ratio: stored.point_max_ratio ?? 1,
  group_following: followingOf(stored) ?? stored.group_following,
  we_com_discount_param: stored.we_com_discount_param && openDiscount(stored.we_com_discount_param),
  poster: openPoster((stored.poster ?? []) as StoredBlock[]),
  products: stored.products?.map((line) => ({ ...line, variant_name: line.variant, multiple: line.multiple || 1 })),
});

export const newGroup = (): GroupActivity => ({
  ...newActivity(),
  name: '',
  pick_types: ['SELF_PICK', 'DELIVERY'],
  pick_date_type: 'DATE',
  promise_start: '',
  promise_end: '',
  after_distributed_days: 1,
  auto_call: false,
  pay_types: ['WEAPP', 'ALIPAY', 'CARD'],
  point_max_ratio: 1,
  start_money: 0,
  coupon_disable: true,
  new_member_discount_money: 0,
  new_member_order_limit: null,
  full_discount_params: [],
  member_discount_params: [],
  we_com_discount_param: null,
  group_following: 'ALL',
  member_labels: [],
  member_levels: [],
  marked_member_labels: [],
  push_start_remind_message: false,
  show_star_levels: [],
  poster: [],
  products: [],
  image: { url: '', id: '' },
});

export const pictureText = (picture: MediaAddress | null | undefined): string | null | undefined =>
  picture && addressOf(picture);

/** Lines as they are sent, once their pictures are stored. */
export const linesSent = <Line extends ActivityGoods>(lines: readonly Line[] = []) =>
  lines.map((line) => ({ ...line, show_images: line.show_images?.map(addressOf) }));

/** What belongs to the other of the two is taken back. */
export const discountSent = <Discount extends FriendDiscount>(discount: Discount): Discount => {
  const isMoney = discount.discount_type === 'discount_money';
  return {
    ...discount,
    discount_rate: isMoney ? null : discount.discount_rate || 1,
    discount_money: isMoney ? discount.discount_money : null,
  };
};

/** What belongs to the other ways to fetch, or to other buyers, is taken back. */
export function groupBody(record: GroupActivity): ActivityBody {
  const { promise_start, promise_end, after_distributed_days, group_following, we_com_discount_param } = record;
  const byDays = isByDays(record);
  return {
    ...bodyOf(record),
    branches: record.branches?.map(asOption),
    products: linesSent(record.products),
    poster: storedPoster(record.poster ?? []),
    promise_start: byDays || !promise_start ? null : `${promise_start}:00`,
    promise_end: byDays || !promise_end ? null : `${promise_end}:59`,
    after_distributed_days: byDays ? after_distributed_days : null,
    member_discount_params: record.member_discount_params?.map((each) => ({ ...each, discount: each.discount ?? 1 })),
    we_com_discount_param: we_com_discount_param ? discountSent(we_com_discount_param) : null,
    member_labels: group_following === 'LABEL' ? record.member_labels?.map(labelOf) : [],
    member_levels: group_following === 'MEMBER' ? record.member_levels?.map(levelOf) : [],
    we_com_limit: group_following === 'WE_COM_LIMIT',
    dis_show_wechat_name: !!record.dis_show_wechat_name,
    dis_show_avatar: !!record.dis_show_avatar,
  };
}

/** Goods can't be fetched before the activity begins, and not only until it ends. */
export const movePickUp = (
  { promise_start = '', promise_end = '' }: PickUp,
  { start, end }: { start: string; end: string },
): Pick<PickUp, 'promise_start' | 'promise_end'> => ({
  promise_start: promise_start && promise_start < start ? start : promise_start,
  promise_end: promise_end && promise_end < end ? end : promise_end,
});

/** What a copy leaves behind, besides the times that are past. */
const OWN = ['id', 'state', 'enable', 'activity_no', 'created_at', 'deleted_variant_ids'];

/** A new activity that begins as a copy. Times that are past become those of `fresh`. */
export function copied<Draft extends PickUp>(stored: Draft, fresh: Draft): Draft {
  const now = minuteOf(newActivity().start_time);
  const coming = (time: string | null | undefined, other: string | undefined) => (time && time > now ? time : other);
  const start_time = coming(stored.start_time, fresh.start_time);
  return {
    ...(Object.fromEntries(Object.entries(stored).filter(([field]) => !OWN.includes(field))) as Draft),
    effective_state: 'NOT_YET',
    start_time,
    end_time: coming(stored.end_time, fresh.end_time),
    promise_start: coming(stored.promise_start, fresh.promise_start),
    promise_end: coming(stored.promise_end, fresh.promise_end),
    products: stored.products?.map(({ sold_amount: _, state: __, ...line }) => ({ ...line, new_product: true })),
  };
}

export const pickUpText = (record: PickUp): string | undefined => {
  if (isByDays(record))
    return $t({ defaultMessage: '门店确认后{days}天' }, { days: record.after_distributed_days ?? 0 });
  return record.promise_start && `${record.promise_start}~${record.promise_end ?? ''}`;
};

/** Who may buy, where it isn't a question of levels. */
export const buyersFact = (
  following: Following | 'WE_COM' | 'NEWCOMER' | 'LEVEL' | undefined,
  labels: readonly LabelEntry[] | null | undefined,
): Fact | false => {
  const title = $t({ defaultMessage: '客户：' });
  if (following === 'LABEL') return [title, labelNames(labels)];
  const isOfGroups = following === 'WE_COM_LIMIT' || following === 'WE_COM';
  return isOfGroups && [title, $t({ defaultMessage: '企微群用户' })];
};

/** Which goods it sells, how and when they come to their buyers, and who may buy. */
export const groupSummary = (record: GroupActivity): (Fact | false)[] => [
  ...goodsFacts(record.products),
  [$t({ defaultMessage: '配送方式：' }), waysText(record.pick_types)],
  [$t({ defaultMessage: '提货时间：' }), pickUpText(record) ?? ''],
  buyersFact(record.group_following, record.member_labels),
];

/** The fields of the body that may change once it has begun. Each kind adds its own. */
export const GROUP_RUNNING = ['products', 'poster', 'promise_start', 'promise_end', 'after_distributed_days', 'image'];

/** Once it has begun, neither its buyers nor the ways of its goods can change. */
export const groupOnceBegun = <Draft extends GroupActivity>(held: Draft, stored: Draft): Draft => ({
  ...withOwnShops(held, stored),
  group_following: stored.group_following,
});

/** The names of what can't change any more once it has begun. */
export const groupFixed = (): Record<string, string> => ({
  start_time: $t({ defaultMessage: '开始时间' }),
  pick_types: $t({ defaultMessage: '配送方式' }),
  auto_call: $t({ defaultMessage: '自动呼叫配送' }),
  pay_types: $t({ defaultMessage: '支付方式' }),
  point_max_ratio: $t({ defaultMessage: '积分支付上限' }),
  start_money: $t({ defaultMessage: '起售金额' }),
  coupon_disable: $t({ defaultMessage: '优惠券叠加' }),
  new_member_discount_money: $t({ defaultMessage: '新人首单优惠' }),
  new_member_order_limit: $t({ defaultMessage: '首单优惠人数' }),
  full_discount_params: $t({ defaultMessage: '满减优惠' }),
  member_discount_params: $t({ defaultMessage: '会员特权价' }),
  we_com_discount_param: $t({ defaultMessage: '群友价' }),
  member_levels: $t({ defaultMessage: '会员等级' }),
  member_labels: $t({ defaultMessage: '客户标签' }),
  we_com_limit: $t({ defaultMessage: '跟团人群' }),
  marked_member_labels: $t({ defaultMessage: '参与人标签' }),
  push_start_remind_message: $t({ defaultMessage: '开始提醒' }),
  dis_show_wechat_name: $t({ defaultMessage: '跟团人展示' }),
  dis_show_avatar: $t({ defaultMessage: '跟团人头像' }),
});

export const groupVerb = ({ id }: Activity, { audit }: { audit: boolean }): string => {
  if (audit) return $t({ defaultMessage: '审核' });
  return id ? $t({ defaultMessage: '保存' }) : $t({ defaultMessage: '创建' });
};
