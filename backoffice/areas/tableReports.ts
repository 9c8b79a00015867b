import { average, fraction, percent, times } from '../amounts';
import { area } from '../area';
import { type Bill, cashierOf } from '../bill';
import { listed } from '../documents';
import { type Body, onlyBills } from '../reportFilters';
import {
  costOfSales,
  discountOf,
  memberOrderPrice,
  offlineMoney,
  orderPrice,
  otherIncome,
  profitRate,
  unitPrice,
  withCouponPrice,
  withCouponValue,
  withoutTax,
} from '../salesFigures';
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
  offlineActualMoney: offlineMoney,
  receiptCouponShareMoney: withCouponPrice,
  receiptMoney: withCouponValue,
  otherInoutMoney: otherIncome,
  orderCount: ({ saleOrderCount }) => saleOrderCount,
  orderCountRate: ({ saleOrderCount, memberOrderCount }) => percent(saleOrderCount - memberOrderCount, saleOrderCount),
  orderPrice,
  receiptCouponOrderPrice: (sales) => average(withCouponPrice(sales), sales.saleOrderCount),
  receiptMoneyOrderPrice: (sales) => average(withCouponValue(sales), sales.saleOrderCount),
  memberActualMoney: ({ memberMoney }) => memberMoney,
  memberOrderCount: ({ memberOrderCount }) => memberOrderCount,
  memberOrderCountRate: ({ memberOrderCount, saleOrderCount }) => percent(memberOrderCount, saleOrderCount),
  memberOrderPrice,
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
    kinds ? (bill: Bill) => listed(kinds).includes(couponKind(bill)) : undefined;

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

/** The profit of goods. Coupons come on top of the sales. */
const goodsProfits: Record<string, Figure> = {
  profit: ({ saleProfit }) => saleProfit,
  profitNoCoupon: ({ saleProfit }) => saleProfit,
  profitTax: ({ saleProfit }) => times(saleProfit, 1.09),
  profitRate,
  noTaxProfitRate: profitRate,
  profitRateNoCoupon: profitRate,
  profitTaxRate: ({ saleProfit, saleMoney }) => percent(saleProfit * 1.09, saleMoney),
  cost: costOfSales,
};

/** Figures for each purchase of a customer. */
const tickets: Record<string, Figure> = {
  receiveMoney: ({ saleMoney }) => saleMoney,
  customerNewNum: ({ saleOrderCount }) => saleOrderCount,
  customerPrice: orderPrice,
  receiveMoneyRate: ({ saleMoney }, whole) => percent(saleMoney, whole.saleMoney) / 100,
  customerNumRate: ({ saleOrderCount }, whole) => percent(saleOrderCount, whole.saleOrderCount) / 100,
  receiveMoneyVip: ({ memberMoney }) => memberMoney,
  customerNewNumVip: ({ memberOrderCount }) => memberOrderCount,
  customerVipPrice: memberOrderPrice,
  profit: ({ saleProfit }) => saleProfit,
  profitRate,
};

/** The sales of goods. */
const goodsSales = tableReport({
  figures: {
    totalMoney: ({ saleMoney }) => saleMoney,
    onlineActualMoney: ({ onlineMoney }) => onlineMoney,
    offlineActualMoney: offlineMoney,
    totalAmount: ({ saleAmount }) => saleAmount,
    totalParentAmount: ({ saleAmount }) => saleAmount,
    discountMoney: discountOf,
    shareDiscountMoney: ({ saleMoney }) => times(saleMoney, 0.01),
    avgSalePrice: unitPrice,
    avgParentSalePrice: unitPrice,
    totalCount: ({ saleOrderCount }) => saleOrderCount,
    relatRate: together,
    parentRelatRate: together,
  },
  filters: ['filterHeaders', 'summarizedByGrade', 'sourceRoute', 'compareType'],
});

/** The commission of sellers. */
const commission = tableReport({
  figures: {
    saleCommission: ({ saleMoney }) => times(saleMoney, 0.02),
    saleMoney: ({ saleMoney }) => saleMoney,
    commissionRate: ({ saleMoney }) => (saleMoney ? 0.02 : 0),
    // Coupons come on top of the sales.
    actualDueMoneyNoCoupon: ({ receivedMoney }) => receivedMoney,
    actualDueMoney: ({ receivedMoney }) => receivedMoney,
  },
  filters: ['filterEmptySoldBy=TRUE', 'soldBys'],
  narrowBills: onlyBills(({ soldBys }) => (soldBys ? (bill) => cashierOf(bill) === soldBys : undefined)),
});

/** The figures of dashboards in table form. */
const comprehensive = tableReport({
  figures: {
    totalMoney: ({ saleMoney }) => saleMoney,
    orderCount: ({ saleOrderCount }) => saleOrderCount,
    orderPrice,
    profit: ({ saleProfit }) => saleProfit,
    profitRatio: ({ saleProfit, saleMoney }) => fraction(saleProfit, saleMoney),
    memberTotalMoney: ({ memberMoney }) => memberMoney,
    memberOrderCount: ({ memberOrderCount }) => memberOrderCount,
    memberOrderPrice,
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
      narrowBills: () => (bill) => (bill.member !== undefined && bill.orderNo.endsWith('1') ? [bill] : []),
    }),
    'POST api/comprehensiveDateReport': comprehensive,
    'POST api/comprehensiveBranchReport': comprehensive,
    'POST api/comprehensiveItemReport': comprehensive,
    'POST api/findSalerCommissionAnalysis': commission,
    'POST api/findSalerCommissionDetailAnalysis': commission,
    'POST api/historyBusiness': tableReport({
      figures: { ...business, cost: costOfSales, profit: ({ saleProfit }) => saleProfit, orderNoTaxMoney: withoutTax },
      costs: { 营业成本: ['cost', 'profit'] },
    }),
    'POST api/itemInOutAnalyisReport': tableReport({
      figures: {
        realInoutProfitMoney: ({ saleProfit }) => saleProfit,
        realInoutProfitMoneyRate: profitRate,
        realInoutMoney: ({ saleMoney }) => saleMoney,
        realInoutCost: costOfSales,
      },
      filters: ['dateType', 'managementStyles=购销,代销', 'isQueryCF'],
    }),
    'POST newApi/customerDetailAnalysisReport': tableReport({
      figures: tickets,
      filters: ['queryOffline', 'compareType', 'timePeriod', 'ratioStart', 'ratioEnd'],
      narrowBills: onlyBills(bySource('queryOffline'), byHours),
      costs: { 营业成本: ['profit', 'profitRate'] },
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
        saleAvgRate: unitPrice,
      },
      goals: ['profit', 'totalMoney'],
      filters: ['filterOffline', 'isQueryCF', 'couponTypes'],
      narrowBills: onlyBills(bySource('filterOffline'), byCoupon('couponTypes')),
      costs: { 商品销售成本: Object.keys(goodsProfits) },
    }),
    'POST newApi/saleMemberReport': tableReport({
      figures: business,
      goals: ['actualMoney', 'orderCount', 'memberActualMoney'],
      filters: ['interval', 'filterOffline', 'useCouponTypes', 'compareType'],
      narrowBills: onlyBills(bySource('filterOffline'), byCoupon('useCouponTypes')),
    }),
  },
});
