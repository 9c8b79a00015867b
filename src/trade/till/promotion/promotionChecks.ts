import dayjs from 'dayjs';
import { priceProblem } from '#/services/documents/priceProblem';
import { product } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { type Promotion, type PromotionLine, WEEKDAYS } from '#/trade/till/promotion/promotion';

/** What is wrong with a promotion. Each kind asks in an order of its own, and the first answer counts. */

export const periodProblem = ({ dateFrom, dateTo, timeFrom, timeTo }: Promotion): string | undefined =>
  `${dateFrom} ${timeFrom}` > `${dateTo} ${timeTo}` ? $t({ defaultMessage: '开始时间不可以大于结束时间' }) : undefined;

/** The times are those of each day, so such a promotion may never run. */
export const isNightly = ({ timeFrom, timeTo }: Promotion): boolean => timeFrom > timeTo;

/** A plan that was left for days may end before it is audited. `now` is "YYYY-MM-DD HH:mm". */
export const hasEnded = ({ dateTo, timeTo, repeatType }: Promotion & { repeatType?: string }, now: string): boolean =>
  !repeatType && `${dateTo} ${timeTo}` < now;

/** Whether none of the promotion's days is one of its weekdays. A repeated promotion reaches every weekday. */
export function neverRuns({ dateFrom, dateTo, repeatType, ...order }: Promotion & { repeatType?: string }): boolean {
  const days = repeatType ? 7 : Math.min(dayjs(dateTo).diff(dateFrom, 'day') + 1, 7);
  return !Array.from({ length: days }, (_, place) => dayjs(dateFrom).add(place, 'day').day()).some(
    // The week begins on Monday here.
    (day) => order[WEEKDAYS[(day + 6) % 7]!],
  );
}

/** What is left of a price, where there is one. */
export const discounted = (price: number | null | undefined, rate: number): number | undefined =>
  typeof price === 'number' ? product(price, rate) : undefined;

export const rateProblem = (rate: number | undefined): string | undefined =>
  rate && rate > 0 && rate < 1 ? undefined : $t({ defaultMessage: '折率必须大于0并且小于1' });

export const membersProblem = ({ cardOnly, levels, cardType }: Promotion): string | undefined =>
  cardOnly && !levels.length && !cardType.length
    ? $t({ defaultMessage: '开启"仅会员参与"时，应用会员等级或储值卡类型请选择其中一种' })
    : undefined;

/** The price of a line. Its field may be empty, and goods without a sale price begin without one. */
export const specialPriceProblem = ({ specialPrice }: { specialPrice?: number }): string | undefined =>
  priceProblem(specialPrice, $t({ defaultMessage: '特价' }));

/** The first line without a price that can be sold at. */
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

/** Why the type can't be changed: its goods would mean something else. */
export function typeIsFixed({ details, exceptItem, itemCategory }: Promotion): string | undefined {
  if (details.length) return $t({ defaultMessage: '已添加商品不可以修改特价类型' });
  if (exceptItem.length) return $t({ defaultMessage: '已添加例外商品不可以修改特价类型' });
  return itemCategory.length ? $t({ defaultMessage: '已添加类别不可以修改特价类型' }) : undefined;
}

/** "【纯牛奶】【酸奶】" */
export const bracketedNames = (lines: readonly PromotionLine[]): string =>
  lines.map(({ posVariant }) => `【${posVariant.itemName}】`).join('');
