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

/** What is named by ids, as far as the mall describes it. Nothing is lost of what it doesn't describe any more. */
export const describedBy = <Entry>(
  ids: readonly number[] | null | undefined,
  find: (id: number) => Entry | undefined,
  unknown: (id: number) => Entry,
): Entry[] => (ids ?? []).map((id) => find(id) ?? unknown(id));

export const asOption = ({ id, name }: Named): MallOption => ({ value: id, label: name });
export const asNamed = ({ value, label }: MallOption): Named => ({ id: value, name: label });

/** Levels and labels come as records or as numbers, and go as numbers. */
export type LevelEntry = number | { member_level: number } | { level: number };
export type LabelEntry = number | { label_id: number; label_name: string };

/** A line of goods in an activity. */
export interface ActivityGoods extends ZorvanePromotionGoods {
  /** How many it has sold; only the mall knows. */
  sold_amount?: number;
  /** Buyers see them on top of those. */
  virtual_sold_amount?: number;
  /** Buyers order so many, or a multiple of it. */
  multiple?: number;
}

export type ActivityState = 'NOT_YET' | 'IN_TIME' | 'EXPIRED';

/**
 * An activity of the mall as it is read, in the scales of the wire. Forms change it in place, so what nobody has touched
 * goes back as it came: levels that the mall no longer lists, and fields that the app doesn't know.
 */
export interface Activity {
  id?: number;
  name?: string;
  tag?: string;
  effective_state?: ActivityState;
  /** "YYYY-MM-DD HH:mm:ss", as its end. */
  start_time?: string;
  end_time?: string;
  branch_range_type?: BranchRangeType;
  /** The shops that take part, or those that don't. */
  branches?: Named[] | null;
  /** The ids of `branches`. */
  branch_ids?: number[];
  member_levels?: LevelEntry[] | null;
  marked_member_labels?: LabelEntry[];
  products?: ActivityGoods[];
  title?: string;
  image?: MallMedia | null;
}

export const isRunning = ({ effective_state }: Activity): boolean => effective_state === 'IN_TIME';
export const isOver = ({ effective_state }: Activity): boolean => effective_state === 'EXPIRED';
/** Most of it can't be changed any more. */
export const hasBegun = (activity: Activity): boolean => isRunning(activity) || isOver(activity);

/** The state of an activity that is saved now. */
export const stateBy = ({ start_time }: Activity): ActivityState =>
  dayjs(start_time).isAfter(dayjs(serverNow())) ? 'NOT_YET' : 'IN_TIME';

export const MINUTE = 'YYYY-MM-DD HH:mm';
/** A time as it is shown and chosen. */
export const minuteOf = (time: string | null | undefined): string => time?.slice(0, MINUTE.length) ?? '';
const periodText = ({ start_time, end_time }: Activity): string => `${minuteOf(start_time)} ~ ${minuteOf(end_time)}`;

/** What new activities of most kinds begin with: seven days from now, in all shops that the user may act for. */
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

/** Shops that have closed since, or that the user may not see, still count. */
export const withAllShops = <Draft extends Activity>(stored: Draft): Draft => {
  const { branch_ids, branches } = stored;
  if (!branch_ids?.length) return stored;
  const named = describedBy(
    branch_ids,
    (id) => branches?.find((shop) => shop.id === id),
    (id) => ({ id, name: $t({ defaultMessage: '门店{id}' }, { id: String(id) }) }),
  );
  return { ...stored, branches: named };
};

/** For kinds that leave the levels out where everybody may take part. */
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
 * Makes lines of the goods that a picker has returned. Goods that are among the `known` lines keep their settings, also
 * when they were taken out and picked again. `fresh` completes the others.
 */
export const mergePicked = <Line extends ActivityGoods>(
  picked: readonly ActivityGoods[],
  known: readonly Line[],
  fresh: (line: ActivityGoods) => Line = (line) => line as Line,
): Line[] => picked.map((line) => known.find((each) => isSameLine(each, line)) ?? fresh(line));

/** The time from now until then, in words. */
export function zorvaneDateCount(time = ''): string {
  const minutes = Math.max(0, dayjs(time).diff(dayjs(serverNow()), 'minute')) || 0;
  return $t(
    { defaultMessage: '{days}天{hours}小时{minutes}分' },
    { days: Math.floor(minutes / 1440), hours: Math.floor(minutes / 60) % 24, minutes: minutes % 60 },
  );
}

export const periodFact = (activity: Activity): Fact => [$t({ defaultMessage: '活动时间：' }), periodText(activity)];
