import dayjs from 'dayjs';
import { priceProblem } from '#/services/documents/priceProblem';
import { product } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { type Promotion, type PromotionLine, WEEKDAYS } from '#/trade/till/promotion/promotion';

/** Problems of promotions. Each kind checks them in its own order and shows the first one. */

export const periodProblem = ({ dateFrom, dateTo, timeFrom, timeTo }: Promotion): string | undefined =>
  `${dateFrom} ${timeFrom}` > `${dateTo} ${timeTo}` ? $t({ defaultMessage: '开始时间不可以大于结束时间' }) : undefined;

/**
 * Returns whether the end time is before the start time. Times apply to each day, so such a promotion may never run.
 */
export const isNightly = ({ timeFrom, timeTo }: Promotion): boolean => timeFrom > timeTo;

/** Returns whether the promotion would end before its audit, as an old draft may. `now` is "YYYY-MM-DD HH:mm". */
export const hasEnded = ({ dateTo, timeTo, repeatType }: Promotion & { repeatType?: string }, now: string): boolean =>
  !repeatType && `${dateTo} ${timeTo}` < now;

/** Returns whether the period contains none of the chosen weekdays. A repeated promotion reaches every weekday. */
export function neverRuns({ dateFrom, dateTo, repeatType, ...order }: Promotion & { repeatType?: string }): boolean {
  const days = repeatType ? 7 : Math.min(dayjs(dateTo).diff(dateFrom, 'day') + 1, 7);
  return !Array.from({ length: days }, (_, place) => dayjs(dateFrom).add(place, 'day').day()).some(
    // The list of weekdays begins with Monday.
    (day) => order[WEEKDAYS[(day + 6) % 7]!],
  );
}

/** Returns the price after the discount, or nothing without a price. */
export const discounted = (price: number | null | undefined, rate: number): number | undefined =>
  typeof price === 'number' ? product(price, rate) : undefined;

export const rateProblem = (rate: number | undefined): string | undefined =>
  rate && rate > 0 && rate < 1 ? undefined : $t({ defaultMessage: '折率必须大于0并且小于1' });

export const membersProblem = ({ cardOnly, levels, cardType }: Promotion): string | undefined =>
  cardOnly && !levels.length && !cardType.length
    ? $t({ defaultMessage: '开启"仅会员参与"时，应用会员等级或储值卡类型请选择其中一种' })
    : undefined;

/**
 * Returns the problem of a line's price. The price may be missing, as fields can be emptied and some goods have no sale
 * price.
 */
export const specialPriceProblem = ({ specialPrice }: { specialPrice?: number }): string | undefined =>
  priceProblem(specialPrice, $t({ defaultMessage: '特价' }));

/** Returns the problem of the first line without a valid price. */
export function pricesProblem(lines: readonly (PromotionLine & { specialPrice?: number })[]): string | undefined {
  for (const line of lines) {
    const problem = specialPriceProblem(line);
    if (problem)
      return $t({ defaultMessage: '商品{itemName}：{problem}' }, { itemName: line.posVariant.itemName, problem });
  }
  return undefined;
}

export const goodsProblem = ({ details }: Promotion): string | undefined =>
  details.length ? undefined : $t({ defaultMessage: '商品明细不可为空' });

export const categoryProblem = ({ itemCategory }: Promotion): string | undefined =>
  itemCategory.length ? undefined : $t({ defaultMessage: '类别不可以为空' });

/** Returns why the type can't be changed. The existing lines would get another meaning. */
export function typeIsFixed({ details, exceptItem, itemCategory }: Promotion): string | undefined {
  if (details.length) return $t({ defaultMessage: '已添加商品不可以修改特价类型' });
  if (exceptItem.length) return $t({ defaultMessage: '已添加例外商品不可以修改特价类型' });
  return itemCategory.length ? $t({ defaultMessage: '已添加类别不可以修改特价类型' }) : undefined;
}

/** "【纯牛奶】【酸奶】" */
export const bracketedNames = (lines: readonly PromotionLine[]): string =>
  lines.map(({ posVariant }) => `【${posVariant.itemName}】`).join('');
