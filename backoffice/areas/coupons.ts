import type { Dayjs } from 'dayjs';
import { cents, fraction } from '../amounts';
import { type Handler, inAskedOrder, PAGE, page, takes } from '../area';
import { type Bill, COUPONS, type Coupon } from '../bill';
import { numbersIn } from '../documents';
import { daysBetween, periodsOf, SUMMARY_QUERY } from '../periods';
import { salesIn } from '../sales';
import { billsOf } from '../seed/bills';

/** Returns the type of the coupon that a member gets with a bill, for the next one. */
const sentWith = ({ member, isReturn, orderNo }: Bill) =>
  member === undefined || isReturn ? undefined : COUPONS[Number(orderNo.slice(-4)) % COUPONS.length];

/** The figures of the coupons that came with bills or were used for them, of some types or of all. */
function figures(bills: readonly Bill[], types: readonly Coupon[] = COUPONS, suffix = ''): Record<string, number> {
  const isOne = (coupon: Coupon | undefined) => !!coupon && types.includes(coupon);
  const sendCount = bills.filter((bill) => isOne(sentWith(bill))).length;
  const used = bills.filter(({ coupon }) => isOne(coupon));
  const { saleMoney, 券售价, 消费券 } = salesIn(used);
  const worth = cents(券售价 + 消费券);
  const all = {
    sendCount,
    sendMoney: sendCount * 5,
    consumeCount: used.length,
    consumeMoney: worth,
    deductionMoney: worth,
    orderMoney: saleMoney,
    consumeSaleMoney: 券售价,
    consumeActSaleMoney: 消费券,
    orderMoneyRate: fraction(saleMoney, worth),
  };
  return Object.fromEntries(Object.entries(all).map(([key, value]) => [key + suffix, value]));
}

/** Divides bills by hour, by day, or by type of coupon. */
function entries(dateType: string, bills: readonly Bill[], days: readonly Dayjs[]) {
  if (dateType === '小时')
    return Array.from({ length: 24 }, (_, hour) => ({
      date: String(hour).padStart(2, '0'),
      ...figures(bills.filter((bill) => bill.hour === hour)),
    }));
  if (dateType === '天')
    return days.map((day) => {
      const date = day.format('YYYYMMDD');
      return { date, ...figures(bills.filter(({ orderNo }) => orderNo.startsWith(date))) };
    });
  return COUPONS.map((type, i) => ({ typeId: i + 1, typeName: type.couponName, ...figures(bills, [type]) }));
}

const summary = takes([...SUMMARY_QUERY, 'sortField', 'sortType', ...PAGE], ({ body }) => {
  const { days, earlier } = periodsOf(body);
  const [now, before] = [days, earlier].map((period) => billsOf(numbersIn(body.branchNums), period));
  const details = inAskedOrder<object>(entries(body.dateType, now!, days), body);
  return {
    ...figures(now!),
    ...figures(before!, COUPONS, 'Month'),
    details: body.limit ? page(details, body) : details,
    detailMonths: body.queryMonth ? entries(body.dateType, before!, earlier) : [],
  };
});

const ACTIVITIES = ['新客礼包', '会员日发券', '周末买赠'];

/** Each activity gives some types of coupons. */
const activities = takes(SUMMARY_QUERY, ({ body }) => {
  const bills = billsOf(numbersIn(body.branchNums), daysBetween(body.dateFrom, body.dateTo));
  return ACTIVITIES.map((actionName, place) => {
    const types = COUPONS.filter((_, i) => i % ACTIVITIES.length === place);
    const { consumeMoney, orderMoney } = figures(bills, types);
    return { actionId: place + 1, actionName, consumeMoney, orderMoney };
  });
});

/** Coupons, and the activities that give them to customers. */
export const couponCalls: Record<string, Handler> = {
  'POST findCouponDateSummarys': summary,
  'POST findCouponActionSummarys': activities,
};
