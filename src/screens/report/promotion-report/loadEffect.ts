import dayjs from 'dayjs';
import {
  effectPeriods,
  metricOf,
  promotedBranches,
  promotedGoodsQuery,
} from '#/screens/report/promotion-report/effect';
import {
  dayIn,
  type GoodsAtPromotionPrice,
  type PromotionActivity,
} from '#/screens/report/promotion-report/promotions';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { getReport, type ReportRequest, type ReportTable } from '#/trade/report/reportService';
import { getReportInvetory } from '#/trade/report/summaries';

const branchesOf = (activity: PromotionActivity): number[] =>
  promotedBranches(activity).map(({ branchNum }) => branchNum);

/** Reads the sales. A request without goods would return those of all goods. */
const salesOf = async (query: ReportRequest, scope: Record<string, unknown[]>): Promise<ReportTable> =>
  Object.values(scope).some((list) => !list.length)
    ? { header: [], rows: [], summary: [] }
    : getReport('saleReport', { ...query, ...scope });

/** Returns the effect of a promotion on sales, customers, profit and members. */
export async function loadEffect(activity: PromotionActivity) {
  const { periods, isOver } = effectPeriods(activity);
  const { start, end } = periods;
  const branchNums = branchesOf(activity);
  const [sales, applied, cards] = await Promise.all([
    salesOf({ ...periods, branchNums }, promotedGoodsQuery(activity)),
    getReport('saleReport', { start, end, branchNums, orderDetailPolicyFid: activity.policyNo }),
    getReport('cardUserReport', { ...periods, branchNums, cardUserDate: 'VISIBLE' }),
  ]);
  return {
    money: metricOf(sales, 'totalMoney', isOver),
    orderCount: metricOf(sales, 'orderNoCount', isOver),
    profit: metricOf(sales, 'profit'),
    card: metricOf(cards, 'cardUserNum', isOver),
    /** The number of sales with the promotion. */
    appliedOrderCount: Number(applied.summary?.[2]) || 0,
  };
}

/** The number of past days for which the back office stores the stock. */
const STOCK_DAYS = 60;

/** Returns the effect of the promotion on one product. Head office also sees the stock. */
export async function getSingleData(activity: PromotionActivity, { itemNum }: GoodsAtPromotionPrice) {
  const { _start, _end, ...periods } = effectPeriods(activity).periods;
  const { start, end } = periods;
  const { branchNum, bookCode } = getSession().user;
  const branchNums = branchesOf(activity);
  const hasStock =
    branchNum === HEAD_OFFICE && dayjs().diff(dayjs(dayIn(activity.policyDateFrom)), 'day') <= STOCK_DAYS;
  const [sales, stock] = await Promise.all([
    salesOf({ ...periods, branchNums }, { itemNums: [itemNum] }),
    hasStock && branchNums.length
      ? getReportInvetory({ start, end, branchNums, itemNum, isCenter: 'TRUE', systemBookCode: bookCode })
      : undefined,
  ]);
  return {
    money: metricOf(sales, 'totalMoney'),
    amount: metricOf(sales, 'totalAmount'),
    profit: metricOf(sales, 'profit'),
    inventory: stock?.rows.length ? stock.rows : undefined,
  };
}
