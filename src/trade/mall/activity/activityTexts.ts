import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, isRunning, minuteOf, type Named } from '#/trade/mall/activity/activity';

/** What an activity comes to, in words: who gets it, where, when, and what is free. */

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

const shopsText = ({ branch_range_type, branches }: Activity): string => {
  const names = firstNames(branches ?? []);
  if (branch_range_type === 'SELECTED') return names;
  const all = $t({ defaultMessage: '全部门店' });
  return branch_range_type === 'EXCEPT' ? $t({ defaultMessage: '{all}，除了{names}' }, { all, names }) : all;
};

const timeText = (activity: Activity, now: string): string => {
  const end = minuteOf(activity.end_time);
  if (isRunning(activity)) return $t({ defaultMessage: '进行中，到{end}' }, { end });
  const start = minuteOf(activity.start_time);
  return start <= now
    ? $t({ defaultMessage: '保存后立即开始，到{end}' }, { end })
    : $t({ defaultMessage: '{start}到{end}' }, { start, end });
};

/** `now` as "YYYY-MM-DD HH:mm". */
export const reachFacts = (activity: Activity, now: string): (Fact | false)[] => [
  !!activity.member_levels?.length && [
    $t({ defaultMessage: '客户：' }),
    $t({ defaultMessage: '{count}个会员等级' }, { count: activity.member_levels.length }),
  ],
  [$t({ defaultMessage: '门店：' }), shopsText(activity)],
  [$t({ defaultMessage: '时间：' }), timeText(activity, now)],
];

const namesOf = (lines: readonly ActivityGoods[]): string =>
  firstNames(lines.map((line) => ({ id: line.variant_id, name: line.product_name || (line.show_name ?? '') })));

/**
 * How many goods it is about, and the names of those whose price may be a slip: 0 may be meant, but an emptied price is 0,
 * too, and an offer that costs more than usual is none. Where one rate counts for all of them, their prices don't.
 */
export const goodsFacts = (products: readonly ActivityGoods[] = [], isRated = false): (Fact | false)[] => {
  const priced = isRated ? [] : products;
  const free = priced.filter(({ price }) => !price);
  const dear = priced.filter(
    ({ price, std_price, current_std_price }) =>
      (price ?? 0) > (std_price ?? current_std_price ?? Number.POSITIVE_INFINITY),
  );
  return [
    [$t({ defaultMessage: '商品：' }), $t({ defaultMessage: '{count}种' }, { count: products.length })],
    free.length > 0 && [$t({ defaultMessage: '价格为0：' }), namesOf(free)],
    dear.length > 0 && [$t({ defaultMessage: '高于标准售价：' }), namesOf(dear)],
  ];
};
