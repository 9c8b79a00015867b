import dayjs from 'dayjs';
import type { Fact } from '#/documents/DocumentRow';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';
import {
  type Activity,
  type ActivityGoods,
  isRunning,
  MINUTE,
  minuteOf,
  type Named,
} from '#/trade/mall/activity/activity';

/** Texts about an activity: its buyers, shops, period and presents. */

const MOST_NAMES = 3;
export const firstNames = (named: readonly Named[]): string => {
  const names = named
    .slice(0, MOST_NAMES)
    .map(({ name }) => name)
    .join($t({ defaultMessage: '、' }));
  return named.length > MOST_NAMES
    ? $t({ defaultMessage: '{names}等{count}个' }, { names, count: named.length })
    : names;
};

/** `names` are those of the shops that are chosen, or left out. */
export const shopsText = ({ branch_range_type, branches }: Activity, names = firstNames(branches ?? [])): string => {
  const all = $t({ defaultMessage: '全部门店' });
  if (branch_range_type !== 'ALL' && branch_range_type !== 'EXCEPT') return names;
  return branch_range_type === 'EXCEPT' ? $t({ defaultMessage: '{all}，除了{names}' }, { all, names }) : all;
};

const timeText = (activity: Activity, isSwitched: boolean): string => {
  const end = minuteOf(activity.end_time);
  if (isRunning(activity)) return $t({ defaultMessage: '进行中，到{end}' }, { end });
  const start = minuteOf(activity.start_time);
  return start <= dayjs(serverNow()).format(MINUTE) && !isSwitched
    ? $t({ defaultMessage: '保存后立即开始，到{end}' }, { end })
    : $t({ defaultMessage: '{start}到{end}' }, { start, end });
};

export const reachFacts = (activity: Activity, isSwitched = false): (Fact | false)[] => [
  [$t({ defaultMessage: '时间：' }), timeText(activity, isSwitched)],
  [$t({ defaultMessage: '门店：' }), shopsText(activity)],
  !!activity.member_levels?.length && [
    $t({ defaultMessage: '客户：' }),
    $t({ defaultMessage: '{count}个会员等级' }, { count: activity.member_levels.length }),
  ],
];

const namesOf = (lines: readonly ActivityGoods[]): string =>
  firstNames(lines.map((line) => ({ id: line.variant_id, name: line.product_name || (line.show_name ?? '') })));

export const goodsFact = (products: readonly ActivityGoods[] = []): Fact => [
  $t({ defaultMessage: '商品：' }),
  $t({ defaultMessage: '{count}种' }, { count: products.length }),
];

/** Names prices that may be mistakes: 0, as an emptied price is 0, too, and prices above the usual one. */
export const priceWarnings = (lines: readonly ActivityGoods[]): string[] => {
  const free = lines.filter(({ price }) => !price);
  const dear = lines.filter(
    ({ price, std_price, current_std_price }) =>
      (price ?? 0) > (std_price ?? current_std_price ?? Number.POSITIVE_INFINITY),
  );
  return [
    free.length ? $t({ defaultMessage: '价格为0：{goods}' }, { goods: namesOf(free) }) : '',
    dear.length ? $t({ defaultMessage: '高于标准售价：{goods}' }, { goods: namesOf(dear) }) : '',
  ].filter(Boolean);
};
