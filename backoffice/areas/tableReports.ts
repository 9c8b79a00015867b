import { average, cents, fraction, percent, times } from '../amounts';
import { area } from '../area';
import type { Bill } from '../bill';
import { type Body, listOf, onlyBills } from '../reportFilters';
import { otherIncome, withCouponPrice, withCouponValue, withoutTax } from '../salesFigures';
import { type Figure, tableReport } from '../tableReport';
import { collectionCalls } from './collections';
import { lossCalls } from './lossReports';
import { memberReport } from './members/money';
import { supplyCalls } from './supplyReports';

/** How many products customers buy together. */
const together: Figure = ({ allLinesCount, saleOrderCount }) => average(allLinesCount, saleOrderCount);

/** The sales of shops. */
const business: Record<string, Figure> = {
  actualMoney: ({ saleMoney }) => saleMoney,
  onlineActualMoney: ({ onlineMoney }) => onlineMoney,
  offlineActualMoney: ({ saleMoney, onlineMoney }) => cents(saleMoney - onlineMoney),
  receiptCouponShareMoney: withCouponPrice,
  receiptMoney: withCouponValue,
  otherInoutMoney: otherIncome,
  orderCount: ({ saleOrderCount }) => saleOrderCount,
  orderCountRate: ({ saleOrderCount, memberOrderCount }) => percent(saleOrderCount - memberOrderCount, saleOrderCount),
  orderPrice: ({ saleMoney, saleOrderCount }) => average(saleMoney, saleOrderCount),
  receiptCouponOrderPrice: (sales) => average(withCouponPrice(sales), sales.saleOrderCount),
  receiptMoneyOrderPrice: (sales) => average(withCouponValue(sales), sales.saleOrderCount),
  memberActualMoney: ({ memberMoney }) => memberMoney,
  memberOrderCount: ({ memberOrderCount }) => memberOrderCount,
  memberOrderCountRate: ({ memberOrderCount, saleOrderCount }) => percent(memberOrderCount, saleOrderCount),
  memberOrderPrice: ({ memberMoney, memberOrderCount }) => average(memberMoney, memberOrderCount),
  memberActualHundredRatio: ({ memberMoney, saleMoney }) => percent(memberMoney, saleMoney),
  relatRate: together,
};

/** "TRUE" limits the sales to those in shops, "FALSE" to online orders. */
const bySource =
  (field: string) =>
  ({ [field]: source }: Body) =>
    source ? ({ channel }: Bill) => (source === 'TRUE') === (channel === 'SHOP') : undefined;

/** The kind of the coupon that was used for a bill. Those that no platform sells are the company's own. */
const couponKind = ({ coupon }: Bill): string => (coupon ? `${coupon.platform ?? '内部'}券` : '未用券');
/** Limits the sales to those with some kinds of coupons. */
const byCoupon =
  (field: string) =>
  ({ [field]: kinds }: Body) =>
    kinds ? (bill: Bill) => listOf(kinds).includes(couponKind(bill)) : undefined;

/** Limits the sales to some hours of each day. */
const byHours = ({ ratioStart, ratioEnd }: Body) => {
  if (!ratioStart) return undefined;
  const [from, to] = [ratioStart, ratioEnd].map((time) => String(time).slice(11)) as [string, string];
  return ({ orderTime }: Bill): boolean => {
    const time = orderTime.slice(11);
    // The hours of a user in another time zone may begin on the day before.
    return from <= to ? from <= time && time <= to : from <= time || time <= to;
  };
};

const COST = '数据字典/营业成本/查询';
const profits: Record<string, Figure> = {
  cost: ({ saleMoney, saleProfit }) => cents(saleMoney - saleProfit),
  profit: ({ saleProfit }) => saleProfit,
};

const GOODS_COST = '数据字典/商品销售成本/查询';
/** The profit of goods. Coupons come on top of the sales. */
const goodsProfits: Record<string, Figure> = {
  profit: ({ saleProfit }) => saleProfit,
  profitNoCoupon: ({ saleProfit }) => saleProfit,
  profitTax: ({ saleProfit }) => times(saleProfit, 1.09),
  profitRate: ({ saleProfit, saleMoney }) => percent(saleProfit, saleMoney),
  noTaxProfitRate: ({ saleProfit, saleMoney }) => percent(saleProfit, saleMoney),
  profitRateNoCoupon: ({ saleProfit, saleMoney }) => percent(saleProfit, saleMoney),
  profitTaxRate: ({ saleProfit, saleMoney }) => percent(saleProfit * 1.09, saleMoney),
  cost: ({ saleMoney, saleProfit }) => cents(saleMoney - saleProfit),
};

/** Figures for each purchase of a customer. */
const tickets: Record<string, Figure> = {
  receiveMoney: ({ saleMoney }) => saleMoney,
  customerNewNum: ({ saleOrderCount }) => saleOrderCount,
  customerPrice: ({ saleMoney, saleOrderCount }) => average(saleMoney, saleOrderCount),
  receiveMoneyRate: ({ saleMoney }, whole) => percent(saleMoney, whole.saleMoney) / 100,
  customerNumRate: ({ saleOrderCount }, whole) => percent(saleOrderCount, whole.saleOrderCount) / 100,
  receiveMoneyVip: ({ memberMoney }) => memberMoney,
  customerNewNumVip: ({ memberOrderCount }) => memberOrderCount,
  customerVipPrice: ({ memberMoney, memberOrderCount }) => average(memberMoney, memberOrderCount),
  profit: ({ saleProfit }) => saleProfit,
  profitRate: ({ saleProfit, saleMoney }) => percent(saleProfit, saleMoney),
};

/** The sales of goods. */
const goodsSales = tableReport({
  figures: {
    totalMoney: ({ saleMoney }) => saleMoney,
    onlineActualMoney: ({ onlineMoney }) => onlineMoney,
    offlineActualMoney: ({ saleMoney, onlineMoney }) => cents(saleMoney - onlineMoney),
    totalAmount: ({ saleAmount }) => saleAmount,
    totalParentAmount: ({ saleAmount }) => saleAmount,
    discountMoney: ({ saleMoney }) => times(saleMoney, 0.04),
    shareDiscountMoney: ({ saleMoney }) => times(saleMoney, 0.01),
    avgSalePrice: ({ saleMoney, saleAmount }) => average(saleMoney, saleAmount),
    avgParentSalePrice: ({ saleMoney, saleAmount }) => average(saleMoney, saleAmount),
    totalCount: ({ saleOrderCount }) => saleOrderCount,
    relatRate: together,
    parentRelatRate: together,
  },
  filters: ['filterHeaders', 'summarizedByGrade', 'sourceRoute', 'compareType'],
});

/** The figures of dashboards in table form. */
const comprehensive = tableReport({
  figures: {
    totalMoney: ({ saleMoney }) => saleMoney,
    orderCount: ({ saleOrderCount }) => saleOrderCount,
    orderPrice: ({ saleMoney, saleOrderCount }) => average(saleMoney, saleOrderCount),
    profit: ({ saleProfit }) => saleProfit,
    profitRatio: ({ saleProfit, saleMoney }) => fraction(saleProfit, saleMoney),
    memberTotalMoney: ({ memberMoney }) => memberMoney,
    memberOrderCount: ({ memberOrderCount }) => memberOrderCount,
    memberOrderPrice: ({ memberMoney, memberOrderCount }) => average(memberMoney, memberOrderCount),
  },
});

/** Reports in table form, by their names. */
export const tableReports = area({
  prefix: '/vireon-report/cloud/v2/report/',
  payload: 'content',
  ownBranches: true,
  calls: {
    ...collectionCalls,
    ...lossCalls,
    ...supplyCalls,
    // Some members pay with points.
    'POST api/findConsumePoint': tableReport({
      figures: {
        consumePointPoint: ({ lineCount }) => lineCount * 20,
        consumePointAmount: ({ lineCount }) => lineCount,
        consumePointCount: ({ lineCount }) => lineCount,
      },
      narrow: () => (bill) => (bill.member !== undefined && bill.orderNo.endsWith('1') ? [bill] : []),
    }),
    'POST api/comprehensiveDateReport': comprehensive,
    'POST api/comprehensiveBranchReport': comprehensive,
    'POST api/comprehensiveItemReport': comprehensive,
    'POST api/historyBusiness': tableReport({
      figures: { ...business, ...profits, orderNoTaxMoney: withoutTax },
      rights: { cost: COST, profit: COST },
    }),
    'POST api/itemInOutAnalyisReport': tableReport({
      figures: {
        realInoutProfitMoney: ({ saleProfit }) => saleProfit,
        realInoutProfitMoneyRate: ({ saleProfit, saleMoney }) => percent(saleProfit, saleMoney),
        realInoutMoney: ({ saleMoney }) => saleMoney,
        realInoutCost: ({ saleMoney, saleProfit }) => cents(saleMoney - saleProfit),
      },
      filters: ['dateType', 'managementStyles', 'isQueryCF'],
    }),
    'POST newApi/customerDetailAnalysisReport': tableReport({
      figures: tickets,
      filters: ['queryOffline', 'compareType', 'timePeriod', 'ratioStart', 'ratioEnd'],
      narrow: onlyBills(bySource('queryOffline'), byHours),
      rights: { profit: COST, profitRate: COST },
    }),
    // The same report has several names.
    'POST itemReport': goodsSales,
    'POST api/itemReport': goodsSales,
    'POST newApi/itemReport': goodsSales,
    'POST newApi/itemReportInfo': goodsSales,
    'POST newApi/memberAnalysis': memberReport,
    'POST newApi/profitReport2': tableReport({
      figures: {
        ...goodsProfits,
        totalMoney: ({ saleMoney }) => saleMoney,
        totalMoneyNoCoupon: ({ saleMoney }) => saleMoney,
        totalNoTaxMoney: withoutTax,
        totalAmount: ({ saleAmount }) => saleAmount,
        saleAvgRate: ({ saleMoney, saleAmount }) => average(saleMoney, saleAmount),
      },
      goals: ['profit', 'totalMoney'],
      filters: ['filterOffline', 'isQueryCF', 'couponTypes'],
      narrow: onlyBills(bySource('filterOffline'), byCoupon('couponTypes')),
      rights: Object.fromEntries(Object.keys(goodsProfits).map((key) => [key, GOODS_COST])),
    }),
    'POST newApi/saleMemberReport': tableReport({
      figures: business,
      goals: ['actualMoney', 'orderCount', 'memberActualMoney'],
      filters: ['interval', 'filterOffline', 'useCouponTypes', 'compareType'],
      narrow: onlyBills(bySource('filterOffline'), byCoupon('useCouponTypes')),
    }),
  },
});
