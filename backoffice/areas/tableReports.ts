import { area } from '../area';
import type { Sales } from '../seed/sales';
import { tableReport } from '../tableReport';

const cents = (money: number): number => Math.round(money * 100) / 100;
const each = (money: number, count: number): number => (count ? cents(money / count) : 0);
const percent = (part: number, whole: number): number => (whole ? cents((part / whole) * 100) : 0);

/** What the shops have sold. One sale in twenty is paid with a coupon. */
const business: Record<string, (sales: Sales) => number> = {
  actualMoney: ({ saleMoney }) => saleMoney,
  onlineActualMoney: ({ onlineMoney }) => onlineMoney,
  offlineActualMoney: ({ saleMoney, onlineMoney }) => cents(saleMoney - onlineMoney),
  receiptCouponShareMoney: ({ saleMoney }) => cents(saleMoney * 1.05),
  receiptMoney: ({ saleMoney }) => cents(saleMoney * 1.03),
  otherInoutMoney: ({ saleMoney }) => cents(saleMoney * 0.01),
  orderCount: ({ saleOrderCount }) => saleOrderCount,
  orderCountRate: ({ saleOrderCount, memberOrderCount }) => percent(saleOrderCount - memberOrderCount, saleOrderCount),
  orderPrice: ({ saleMoney, saleOrderCount }) => each(saleMoney, saleOrderCount),
  receiptCouponOrderPrice: ({ saleMoney, saleOrderCount }) => each(saleMoney * 1.05, saleOrderCount),
  receiptMoneyOrderPrice: ({ saleMoney, saleOrderCount }) => each(saleMoney * 1.03, saleOrderCount),
  memberActualMoney: ({ memberMoney }) => memberMoney,
  memberOrderCount: ({ memberOrderCount }) => memberOrderCount,
  memberOrderCountRate: ({ memberOrderCount, saleOrderCount }) => percent(memberOrderCount, saleOrderCount),
  memberOrderPrice: ({ memberMoney, memberOrderCount }) => each(memberMoney, memberOrderCount),
  memberActualHundredRatio: ({ memberMoney, saleMoney }) => percent(memberMoney, saleMoney),
  relatRate: () => 3.2,
};

/** "TRUE" asks for what was sold in the shops alone, "FALSE" for what was ordered online. */
const bySource = ({ saleMoney, onlineMoney }: Sales, { filterOffline }: Record<string, unknown>): number => {
  if (!filterOffline) return 1;
  return (filterOffline === 'TRUE' ? saleMoney - onlineMoney : onlineMoney) / saleMoney;
};

/** Reports in table form, by their names. */
export const tableReports = area({
  prefix: '/vireon-report/cloud/v2/report/',
  payload: 'content',
  ownBranches: true,
  calls: {
    'POST newApi/saleMemberReport': tableReport({
      figures: business,
      goals: ['actualMoney', 'orderCount', 'memberActualMoney'],
      filters: ['interval', 'filterOffline', 'useCouponTypes', 'compareType'],
      narrow: bySource,
    }),
  },
});
