import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import {
  type Activity,
  isGiven,
  type LabelEntry,
  type ListedActivity,
  labelNames,
  minuteOf,
  newActivity,
} from '#/trade/mall/activity/activity';
import { goodsFact } from '#/trade/mall/activity/activityTexts';
import { type Delivered, waysText } from '#/trade/mall/group/pickWays';
import { openPickDates, type PickWindow, windowText } from '#/trade/mall/group/pickWindow';
import { addressOf, type MediaAddress } from '#/trade/mall/media/uploads';
import { openPoster, type PosterBlock, type StoredBlock } from '#/trade/mall/poster/poster';

/** Data and rules of group chains and quality groups: neighbours buy together and fetch their goods later. */

type Following = 'ALL' | 'LABEL' | 'MEMBER' | 'WE_COM_LIMIT';

export interface DiscountStep {
  full_money: number;
  discount_money: number;
}
export interface LevelDiscount {
  member_level: number;
  name?: string;
  /** The share of the price to pay: 0.9 is 9折. The whole price unless given. */
  discount?: number | null;
}
/** A discount for members of a WeCom group, or of a level. */
export interface FriendDiscount {
  discount_type?: 'discount_rate' | 'discount_money';
  discount_rate?: number | null;
  discount_money?: number | null;
}

export interface GroupActivity extends PickWindow, Delivered {
  /** Calls a rider when an order is paid after the pick-up time has begun. */
  auto_call?: boolean;
  pay_types?: string[] | null;
  /** The share of an order that points may pay. */
  point_max_ratio?: number;
  start_money?: number;
  coupon_disable?: boolean;
  new_member_discount_money?: number;
  new_member_order_limit?: number | null;
  full_discount_params?: DiscountStep[];
  member_discount_params?: LevelDiscount[];
  we_com_discount_param?: FriendDiscount | null;
  /** The discount that was switched off in this editor, to restore it when it is switched on again. It isn't sent. */
  former_we_com_discount?: FriendDiscount | null;
  /** Who may take part. The values of the other ways are kept until the save. */
  group_following?: Following;
  member_labels?: LabelEntry[] | null;
  we_com_limit?: boolean;
  push_start_remind_message?: boolean;
  /** Whether buyers see each other's names and pictures. */
  dis_show_wechat_name?: boolean;
  dis_show_avatar?: boolean;
  show_star_levels?: number[];
  poster?: PosterBlock[];
}

/** A group chain or quality group in its list. */
export interface ListedGroup extends ListedActivity, Pick<Activity, 'branch_range_type' | 'branches'> {
  /** The lowest and the highest price of its goods. */
  min_product_price?: number;
  max_product_price?: number;
}

/** Returns who may take part. A limit to WeCom friends comes before labels, and labels before levels. */
function followingOf({ we_com_limit, member_labels, member_levels }: GroupActivity): Following | undefined {
  if (we_com_limit) return 'WE_COM_LIMIT';
  if (member_labels?.length) return 'LABEL';
  return member_levels?.length ? 'MEMBER' : undefined;
}

/** Opens a stored discount, which is either a share of the price or a sum. */
export const openDiscount = <Discount extends FriendDiscount>(stored: Discount): Discount => ({
  ...stored,
  discount_type: isGiven(stored.discount_money) ? 'discount_money' : 'discount_rate',
});

/** Returns the lists of an activity, which the mall may store as null. */
const lists = (stored: GroupActivity): Partial<GroupActivity> => ({
  pick_types: stored.pick_types ?? [],
  pay_types: stored.pay_types ?? [],
  full_discount_params: stored.full_discount_params ?? [],
  member_discount_params: stored.member_discount_params ?? [],
});

export const openGroup = <Stored extends GroupActivity>(stored: Stored): Stored => ({
  ...stored,
  ...lists(stored),
  ...openPickDates(stored),
  point_max_ratio: stored.point_max_ratio ?? 1,
  group_following: followingOf(stored) ?? stored.group_following,
  we_com_discount_param: stored.we_com_discount_param && openDiscount(stored.we_com_discount_param),
  poster: openPoster((stored.poster ?? []) as StoredBlock[]),
  products: stored.products?.map((line) => ({ ...line, variant_name: line.variant, multiple: line.multiple || 1 })),
});

export const newGroup = (): GroupActivity => ({
  ...newActivity(),
  effective_state: '',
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

/** Clears the value of the other kind of discount. */
export const discountSent = <Discount extends FriendDiscount>(discount: Discount): Discount => {
  const isMoney = discount.discount_type === 'discount_money';
  return {
    ...discount,
    discount_rate: isMoney ? null : discount.discount_rate || 1,
    discount_money: isMoney ? (discount.discount_money ?? 0) : null,
  };
};

/** Fields that a copy doesn't take over. */
const OWN = ['id', 'state', 'activity_no', 'created_at', 'deleted_variant_ids'];

/** Returns a copy as a new activity. Past times are replaced by those of `fresh`. */
export function copied<Draft extends PickWindow>(stored: Draft, fresh: Draft): Draft {
  const now = minuteOf(newActivity().start_time);
  const coming = (time: string | null | undefined, other: string | undefined) => (time && time > now ? time : other);
  const start_time = coming(stored.start_time, fresh.start_time);
  return {
    ...(Object.fromEntries(Object.entries(stored).filter(([field]) => !OWN.includes(field))) as Draft),
    effective_state: fresh.effective_state,
    start_time,
    end_time: coming(stored.end_time, fresh.end_time),
    promise_start: coming(stored.promise_start, fresh.promise_start),
    promise_end: coming(stored.promise_end, fresh.promise_end),
    products: stored.products?.map(({ sold_amount: _, state: __, ...line }) => ({ ...line, new_product: true })),
  };
}

/** Names the buyers, where they aren't chosen by level. */
export const buyersFact = (
  following: Following | 'WE_COM' | 'NEWCOMER' | 'LEVEL' | undefined,
  labels: readonly LabelEntry[] | null | undefined,
): Fact | false => {
  const title = $t({ defaultMessage: '客户：' });
  if (following === 'LABEL') return [title, labelNames(labels)];
  const isOfGroups = following === 'WE_COM_LIMIT' || following === 'WE_COM';
  return isOfGroups && [title, $t({ defaultMessage: '企微群用户' })];
};

/** Facts for the question before a save: the goods, how and when buyers get them, and who may buy. */
export const groupSummary = (record: GroupActivity): (Fact | false)[] => [
  goodsFact(record.products),
  [$t({ defaultMessage: '配送方式：' }), waysText(record.pick_types)],
  [$t({ defaultMessage: '提货时间：' }), windowText(record) ?? ''],
  buyersFact(record.group_following, record.member_labels),
];

export const groupVerb = ({ id }: Activity, { audit }: { audit: boolean }): string => {
  if (audit) return $t({ defaultMessage: '审核' });
  return id ? $t({ defaultMessage: '保存' }) : $t({ defaultMessage: '创建' });
};
