import dayjs from 'dayjs';
import { type BranchRangeType, mayActForAll } from '#/components/hooks/useAllBranchRegion';
import type { Fact } from '#/documents/DocumentRow';
import { serverNow } from '#/services/http/serverClock';
import type { MallOption } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import type { ZorvanePromotionGoods } from '#/trade/mall/goods/promotionGoods';
import type { MallMedia } from '#/trade/mall/media/uploads';

export interface Named {
  id: number;
  name: string;
}

/** An emptied field holds null. */
export const isGiven = <Value>(value: Value): value is NonNullable<Value> => value !== null && value !== undefined;

export const asOption = ({ id, name }: Named): MallOption => ({ value: id, label: name });
export const asNamed = ({ value, label }: MallOption): Named => ({ id: value, name: label });

/** Levels and labels come as records or as numbers, and go as numbers. */
export type LevelEntry = number | { member_level: number } | { level: number };
export type LabelEntry = number | { label_id: number; label_name: string };

/** A line of goods in an activity. */
export interface ActivityGoods extends ZorvanePromotionGoods {
  /** The sold quantity, which only the mall knows. */
  sold_amount?: number;
  /** Added to the sold quantity that buyers see. */
  virtual_sold_amount?: number;
  /** Buyers order this quantity or a multiple of it. */
  multiple?: number;
}

export type ActivityState = 'NOT_YET' | 'IN_TIME' | 'EXPIRED';

/**
 * An activity as the mall stores it. Forms change the record in place, so unchanged fields go back as they came, also
 * those that the app doesn't know.
 */
export interface Activity {
  id?: number;
  name?: string;
  tag?: string;
  /** Empty for new group chains and quality groups. */
  effective_state?: ActivityState | '';
  /** "YYYY-MM-DD HH:mm:ss", like `end_time`. */
  start_time?: string;
  end_time?: string;
  branch_range_type?: BranchRangeType;
  /** The shops that take part, or those that don't. */
  branches?: Named[] | null;
  member_levels?: LevelEntry[] | null;
  marked_member_labels?: LabelEntry[];
  products?: ActivityGoods[];
  title?: string;
  image?: MallMedia | null;
}

/** An activity in a list, which has few of its fields. */
export type ListedActivity = Pick<Activity, 'id' | 'name' | 'start_time' | 'end_time' | 'effective_state'>;

export const isRunning = ({ effective_state }: Activity): boolean => effective_state === 'IN_TIME';
export const isOver = ({ effective_state }: Activity): boolean => effective_state === 'EXPIRED';
/** Once an activity has begun, most of its fields can't change. */
export const hasBegun = (activity: Activity): boolean => isRunning(activity) || isOver(activity);

/** The state that an activity gets when it is saved now. */
export const stateBy = ({ start_time }: Activity): ActivityState =>
  dayjs(start_time).isAfter(dayjs(serverNow())) ? 'NOT_YET' : 'IN_TIME';

export const MINUTE = 'YYYY-MM-DD HH:mm';
/** A time as it is shown and chosen. */
export const minuteOf = (time: string | null | undefined): string => time?.slice(0, MINUTE.length) ?? '';
const periodText = ({ start_time, end_time }: Activity): string => `${minuteOf(start_time)} ~ ${minuteOf(end_time)}`;

/** Defaults of new activities: seven days from now, in all shops that the user may act for. */
export function newActivity() {
  const now = dayjs(serverNow());
  return {
    effective_state: 'NOT_YET',
    branch_range_type: mayActForAll() ? 'ALL' : 'SELECTED',
    branches: [],
    start_time: now.format(`${MINUTE}:00`),
    end_time: now.add(7, 'day').format(`${MINUTE}:59`),
  } satisfies Activity;
}

export const levelOf = (entry: LevelEntry): number => {
  if (typeof entry === 'number') return entry;
  return 'member_level' in entry ? entry.member_level : entry.level;
};
/** The levels of members, for kinds whose entries say both `member_level` and `level`, and mean `level`. */
export const byLevel = (entries: readonly LevelEntry[] | null | undefined): number[] | undefined =>
  entries?.map((entry) => (typeof entry === 'object' && 'level' in entry ? entry.level : levelOf(entry)));
export const labelOf = (entry: LabelEntry): number => (typeof entry === 'number' ? entry : entry.label_id);
export const labelOption = (entry: LabelEntry): MallOption => ({
  value: labelOf(entry),
  label: typeof entry === 'number' ? String(entry) : entry.label_name,
});
export const labelNames = (labels: readonly LabelEntry[] | null | undefined): string =>
  (labels ?? []).map((entry) => labelOption(entry).label).join(',');

/** For kinds that send no levels when all members may take part. */
export const levelsSent = ({ member_levels }: Activity): number[] | undefined =>
  member_levels?.length ? member_levels.map(levelOf) : undefined;

/** Stored lines may lack any of their names. */
export const nameOfLine = ({ show_name, product_name, variant, variant_name }: ActivityGoods): string => {
  const [name, sort] = [product_name || show_name || '', variant || variant_name];
  return sort ? `${name}(${sort})` : name;
};

export const isSameLine = (one: ActivityGoods, other: ActivityGoods): boolean =>
  one.variant_id === other.variant_id && one.product_id === other.product_id;
/** Tells the lines of a list apart. */
export const goodsKey = ({ product_id, variant_id }: ActivityGoods): string => `${product_id} ${variant_id}`;

/**
 * Turns the goods of a picker into lines. Goods among the `known` lines keep their settings and sales, also when they
 * were removed and picked again. `fresh` completes the others.
 */
export const mergePicked = <Line extends ActivityGoods>(
  picked: readonly ActivityGoods[],
  known: readonly Line[],
  fresh: (line: ActivityGoods) => Line = (line) => line as Line,
): Line[] => picked.map((line) => known.find((each) => isSameLine(each, line)) ?? fresh(line));

export const periodFact = (activity: Activity): Fact => [$t({ defaultMessage: '活动时间：' }), periodText(activity)];
