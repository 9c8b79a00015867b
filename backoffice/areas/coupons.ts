import type { Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { area, type Handler, PAGE, page, takes } from '../area';
import { inHour, partOf, periodsOf, type Sales, salesOf, salesTotal } from '../seed/sales';

export const SUMMARY_QUERY = ['branchNums', 'dateFrom', 'dateTo', 'dateType', 'dateRange', 'queryMonth'] as const;

export const branchesOf = (branchNums: string): number[] => String(branchNums).split(',').filter(Boolean).map(Number);

/** The figures of coupons, calculated from sales. */
const FIGURES: Record<string, (sales: Sales) => number> = {
  sendCount: ({ memberOrderCount }) => memberOrderCount,
  sendMoney: ({ memberOrderCount }) => memberOrderCount * 5,
  consumeCount: ({ newCardCount }) => newCardCount * 3,
  consumeMoney: ({ newCardCount }) => newCardCount * 15,
  deductionMoney: ({ newCardCount }) => newCardCount * 15,
  orderMoney: ({ onlineMoney }) => onlineMoney,
  consumeSaleMoney: ({ newCardCount }) => newCardCount * 9,
  consumeActSaleMoney: ({ newCardCount }) => newCardCount * 6,
  orderMoneyRate: ({ onlineMoney, newCardCount }) => (newCardCount ? cents(onlineMoney / (newCardCount * 15)) : 0),
};
const figures = (sales: Sales, suffix = '') =>
  Object.fromEntries(Object.entries(FIGURES).map(([key, of]) => [key + suffix, of(sales)]));

const TYPES = ['满50减5', '满100减12', '水果8折', '新客立减8元', '蔬菜兑换', '鸡蛋兑换', '生日券', '晚市折扣'];
const MORE_TYPES = ['周三会员日', '粮油满减', '奶制品9折', '积分换券'];
const ACTIVITIES = ['新客礼包', '会员日发券', '周末买赠'];

/** Parts that add up to the whole, one for each name. The first is the largest. */
const shared = (names: readonly string[]) => {
  const mark = (place: number) => 1 - ((names.length - place) / names.length) ** 1.5;
  return names.map((name, i) => ({ name, from: mark(i), to: mark(i + 1) }));
};

/** Divides the sales of a period by hour, by day, or by type of coupon. */
function entries(dateType: string, branchNums: number[], days: Dayjs[]) {
  const sold = (on: Dayjs[], part: (sales: Sales, day: Dayjs) => Sales = (whole) => whole) =>
    figures(salesTotal(branchNums.flatMap((branchNum) => on.map((day) => part(salesOf(branchNum, day), day)))));
  if (dateType === '小时')
    return Array.from({ length: 24 }, (_, hour) => ({
      date: String(hour).padStart(2, '0'),
      ...sold(days, (sales, day) => inHour(sales, hour, day)),
    }));
  if (dateType === '天') return days.map((day) => ({ date: day.format('YYYYMMDD'), ...sold([day]) }));
  return shared([...TYPES, ...MORE_TYPES]).map(({ name, from, to }, i) => ({
    typeId: i + 1,
    typeName: name,
    ...sold(days, (sales) => partOf(sales, from, to)),
  }));
}

const summary = takes([...SUMMARY_QUERY, 'sortField', 'sortType', ...PAGE], ({ body }) => {
  const { days, earlier } = periodsOf(body);
  const branchNums = branchesOf(body.branchNums);
  const total = (period: Dayjs[], suffix = '') =>
    figures(salesTotal(branchNums.flatMap((branchNum) => period.map((day) => salesOf(branchNum, day)))), suffix);
  const details: Record<string, number | string>[] = entries(body.dateType, branchNums, days);
  const direction = body.sortType === 'ASC' ? 1 : -1;
  const { sortField } = body;
  if (sortField) details.sort((one, other) => direction * (Number(one[sortField]) - Number(other[sortField])));
  return {
    ...total(days),
    ...total(earlier, 'Month'),
    details: body.limit ? page(details, body) : details,
    detailMonths: body.queryMonth ? entries(body.dateType, branchNums, earlier) : [],
  };
});

const activities = takes(SUMMARY_QUERY, ({ body }) => {
  const { days } = periodsOf(body);
  const sold = branchesOf(body.branchNums).flatMap((branchNum) => days.map((day) => salesOf(branchNum, day)));
  return shared(ACTIVITIES).map(({ name, from, to }, i) => {
    const { consumeMoney, orderMoney } = figures(salesTotal(sold.map((sales) => partOf(sales, from, to))));
    return { actionId: i + 1, actionName: name, consumeMoney, orderMoney };
  });
});

/** Coupons, and the activities that give them to customers. */
export const couponCalls: Record<string, Handler> = {
  'POST findCouponDateSummarys': summary,
  'POST findCouponActionSummarys': activities,
};

/** A ranking of branches by new member cards, the same for every user. */
export const cardRanking = area({
  prefix: '/vireon-center/v2/card/',
  payload: 'content',
  calls: {
    'POST findDeliverCardRank': takes(['dateFrom', 'dateTo'], ({ body }, world) => {
      const { days } = periodsOf(body);
      return world.branches
        .map(({ branchNum, branchName, branchCode }) => ({
          branchName,
          outBranchName: `${branchCode}号店`,
          count: salesTotal(days.map((day) => salesOf(branchNum, day))).newCardCount,
        }))
        .filter(({ count }) => count)
        .sort((one, other) => other.count - one.count);
    }),
  },
});
