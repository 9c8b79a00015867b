import { mayActForAll } from '#/components/hooks/useAllBranchRegion';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, isRunning } from '#/trade/mall/activity/activity';
import type { ActivityCheck } from '#/trade/mall/activity/activityKind';
import type { Paid } from '#/trade/mall/activity/payRows';

/** Checks that several kinds make. Each lists them in its own order. */

/** For what can't be changed any more while an activity runs: it isn't sent then, and nobody could mend it. */
export const beforeStart =
  <Draft extends Activity>(check: ActivityCheck<Draft>): ActivityCheck<Draft> =>
  (edited, how) =>
    isRunning(edited.record) ? undefined : check(edited, how);

export const hasName: ActivityCheck = ({ record }) =>
  record.name ? undefined : $t({ defaultMessage: '请输入活动名称' });
export const hasTag: ActivityCheck = ({ record }) =>
  record.tag ? undefined : $t({ defaultMessage: '请输入活动标签' });
export const hasPeriod: ActivityCheck = ({ record }) =>
  record.start_time && record.end_time ? undefined : $t({ defaultMessage: '请选择活动日期' });
export const hasGoods: ActivityCheck = ({ record }) =>
  record.products?.length ? undefined : $t({ defaultMessage: '请选择商品' });

/** A range, one that the user may act for, and the shops that it needs. */
export const hasShops: ActivityCheck = ({ record: { branch_range_type: range, branches } }) => {
  if (!range) return $t({ defaultMessage: '请选择活动门店' });
  if (range !== 'SELECTED' && !mayActForAll()) return $t({ defaultMessage: '存在您无权查看或修改的门店信息' });
  return range === 'ALL' || branches?.length ? undefined : $t({ defaultMessage: '请选择门店' });
};

/** How an activity is paid is fixed once it has begun, whatever its kind. */
export const hasPayType = beforeStart<Activity & Paid>(({ record }) =>
  record.pay_types?.length ? undefined : $t({ defaultMessage: '请选择允许支付方式' }),
);

/** How much of an order points may pay. */
export const hasPoints = beforeStart<Activity & Paid>(({ record: { pay_types, point_max_ratio: share = 0 } }) => {
  if (share < 0 || share > 1) return $t({ defaultMessage: '积分支付上限需在0到100之间' });
  return pay_types?.join() === 'POINT' && share < 1
    ? $t({ defaultMessage: '支付方式仅积分支付，积分支付上限必须为100%' })
    : undefined;
});

/** What activities need that sell chosen goods, in the order of their form. */
export const usualChecks: readonly ActivityCheck[] = [hasName, hasTag, hasPeriod, hasGoods, hasShops];

/** What the mall has sold already can't be taken out of the stock. `kind` tells goods apart where there are several lists. */
export const stockProblem = (
  { product_name: name, max_amount, sold_amount }: ActivityGoods,
  kind = $t({ defaultMessage: '商品' }),
): string | undefined =>
  (max_amount ?? 0) < (sold_amount ?? 0)
    ? $t({ defaultMessage: '{kind}"{name}"的活动库存设置需不小于当前销量' }, { kind, name })
    : undefined;

/** The first problem of the first line that has one. */
export const firstProblem = <Line>(
  lines: readonly Line[] = [],
  ...problems: ((line: Line) => string | false | undefined)[]
): string | undefined => {
  for (const line of lines)
    for (const problemOf of problems) {
      const problem = problemOf(line);
      if (problem) return problem;
    }
  return undefined;
};
