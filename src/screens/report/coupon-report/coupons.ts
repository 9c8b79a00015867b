import { difference } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { figureOf } from '#/trade/report/loadReport';
import { amount, count } from '#/trade/report/measures';
import type {
  Figure,
  GroupRow,
  Report,
  ReportColumn,
  ReportGroup,
  ReportQuestion,
  RowsQuestion,
} from '#/trade/report/report';
import type { ReportRecord } from '#/trade/report/reportService';
import { formatComparison, openAfterEnd } from '#/trade/report/shaping';
import { getCouponActions, getCouponDetail, summaryForm } from '#/trade/report/summaries';
import { allPages } from '#/trade/report/whole';

const byActivity = (): ReportGroup => ({
  key: 'activity',
  title: $t({ defaultMessage: '营业活动分析' }),
  primaryKey: 'actionId',
  labelKey: 'actionName',
  isWhole: true,
});

const byCouponType = (): ReportGroup => ({
  key: 'couponType',
  title: $t({ defaultMessage: '消费券类型' }),
  primaryKey: 'typeId',
  labelKey: 'typeName',
});

/** The report about issued and used coupons, and the sales with them. */
export const couponReport = (): Report => ({
  name: 'couponAnalysis',
  columns: [
    count('sendCount', $t({ defaultMessage: '发券数量' })),
    amount('sendMoney', $t({ defaultMessage: '发券金额' })),
    count('consumeCount', $t({ defaultMessage: '核销券数' })),
    amount('deductionMoney', $t({ defaultMessage: '核销券金额' })),
    amount('orderMoney', $t({ defaultMessage: '连带金额' })),
    amount('consumeSaleMoney', $t({ defaultMessage: '消费券销售金额' })),
    amount('consumeActSaleMoney', $t({ defaultMessage: '消费券优惠金额' })),
    {
      key: 'orderMoneyRate',
      name: $t({ defaultMessage: '拉动消费额比' }),
      precision: 2,
      unit: 'fraction',
      hasCommas: false,
      hiddenInSummary: true,
    },
  ],
  groups: [byActivity(), byCouponType()],
  loadFigures: loadCouponFigures,
  loadRows: loadCouponRows,
});

/** The coupon report by type of coupon, with a longer list. */
export const couponTypeReport = (): Report => ({ ...couponReport(), groups: [byCouponType()] });

/** Returns the totals of both periods, with a point for each day, or for each hour of a single day. */
async function loadCouponFigures({ columns }: Report, question: ReportQuestion): Promise<Figure[]> {
  const { start, end, type } = question.query;
  const dateType = type === '日' ? '小时' : '天';
  const summary = await getCouponDetail({ ...summaryForm(question), dateType, queryMonth: true });
  const keys = columns.map(({ key }) => key);
  const series = formatComparison(keys, summary, start, end, type);
  return columns.map((column, i) => {
    const { prev, current, source } = series[i]!;
    return figureOf(column, [prev, current], openAfterEnd(source, question.query));
  });
}

const LIMIT = 1000;

/** Returns every type of coupon, with the figures of the compared period under "*" and their names. */
async function loadCouponTypes({ columns }: Report, question: RowsQuestion): Promise<GroupRow[]> {
  const { sort } = question;
  const compared = new Map<unknown, ReportRecord>();
  const details = await allPages(async ({ page, limit }) => {
    const answer = await getCouponDetail({
      ...summaryForm(question),
      dateType: '消费券类型',
      queryMonth: true,
      ...(sort && { sortField: sort[0], sortType: sort[1] }),
      offset: (page - 1) * limit,
      limit,
    });
    // The compared period may have the type on another page.
    for (const entry of answer.detailMonths) compared.set(entry.typeId, entry);
    return answer.details;
  }, LIMIT);
  return details.map((entry) => ({
    key: String(entry.typeId),
    label: String(entry.typeName ?? ''),
    values: { ...entry, ...underStars(columns, compared.get(entry.typeId)) },
  }));
}

/** Returns the figures of the compared period under "*" and their names. They are 0 for a type that it lacks. */
const underStars = (columns: readonly ReportColumn[], figures: ReportRecord = {}): ReportRecord =>
  Object.fromEntries(columns.map(({ key }) => [`*${key}`, figures[key] ?? 0]));

/** Returns the cost and the sales of each activity's coupons. */
async function loadActivities(question: RowsQuestion): Promise<GroupRow[]> {
  const { start, end } = question.query;
  const activities = await getCouponActions({ ...summaryForm(question), dateFrom: start, dateTo: end });
  return activities.map(({ actionId, actionName, consumeMoney = 0, orderMoney = 0 }) => ({
    key: String(actionId),
    label: actionName,
    values: { cost: consumeMoney, gain: difference(orderMoney, consumeMoney), orderMoney },
  }));
}

export const activityColumns = (): ReportColumn[] => [
  amount('cost', $t({ defaultMessage: '营销成本' })),
  amount('gain', $t({ defaultMessage: '营销收益' })),
  amount('orderMoney', $t({ defaultMessage: '账单总额' })),
];

/** The answers are complete, so there is no second page. */
async function loadCouponRows(report: Report, question: RowsQuestion): Promise<GroupRow[]> {
  if (question.page.page > 1) return [];
  return question.group.key === 'activity' ? loadActivities(question) : loadCouponTypes(report, question);
}
