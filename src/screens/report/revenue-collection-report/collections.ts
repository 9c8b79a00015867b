import { inOwnBranches, userOption } from '#/components/picker/optionPickers';
import { SAME_DAYS } from '#/services/dates/periods';
import { groupBy } from '#/services/platform/groupBy';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { datedPoints, figuresIn, loadRows, totalsOf } from '#/trade/report/loadReport';
import { amount, count, rate } from '#/trade/report/measures';
import type {
  Figure,
  GroupRow,
  Report,
  ReportColumn,
  ReportFilter,
  ReportGroup,
  RowsQuestion,
} from '#/trade/report/report';
import { reportRequest } from '#/trade/report/reportRequest';
import { fetchReport, type ReportQuery } from '#/trade/report/reportService';
import { monthAndDay } from '#/trade/report/timeRows';
import { collectionDateFilter, countedMoneyFilter } from '#/trade/report/usualFilters';
import { allPages, wholeList } from '#/trade/report/whole';

/** The kinds of income. */
const allTypes = (): Option[] => [
  { value: '营业收入', label: $t({ defaultMessage: '营业收入' }) },
  { value: '会员储值', label: $t({ defaultMessage: '会员储值' }) },
  { value: '会员换卡', label: $t({ defaultMessage: '会员换卡' }) },
  { value: '会员续卡', label: $t({ defaultMessage: '会员续卡' }) },
  { value: '其他收支', label: $t({ defaultMessage: '其他收支' }) },
  { value: '付费会员', label: $t({ defaultMessage: '付费会员' }) },
];

/** The filters of the collections, as screens send them and pass them on. */
export interface CollectionFilters {
  queryType?: string | readonly string[];
  dateType?: string;
  countType?: string;
  /** The name of the cashier. */
  cashier?: string;
  /** One way to pay. */
  filterPayType?: string;
}

export type CollectionParams = Partial<ReportQuery> & CollectionFilters;

/** Returns the filters that a screen was opened with. */
export const filtersIn = ({ queryType, dateType, countType, cashier, filterPayType }: CollectionParams = {}) =>
  ({ queryType, dateType, countType, cashier, filterPayType }) satisfies Record<keyof CollectionFilters, unknown>;

/** The values of the filter panel. */
export type ChosenCollections = Omit<CollectionFilters, 'cashier'> & { cashier?: Option<number> };

/** Adds the parameters that all requests about collections share. */
const withTypes = (filters: CollectionFilters): CollectionFilters => ({
  ...filters,
  queryType: filters.queryType ?? allTypes().map(({ value }) => value),
});

export const collectionFilters = (): ReportFilter<ChosenCollections>[] => [
  {
    key: 'queryType',
    label: $t({ defaultMessage: '类型' }),
    type: 'radio',
    group: [{ value: '', label: $t({ defaultMessage: '全部' }) }, ...allTypes()],
  },
  collectionDateFilter(),
  countedMoneyFilter(),
  {
    key: 'cashier',
    label: $t({ defaultMessage: '收银员' }),
    type: 'select',
    labelValue: true,
    group: ({ cashier }) => userOption(cashier, inOwnBranches()),
  },
];

/** The common part of these reports. */
const shared = (): Pick<Report, 'pageName' | 'comparison' | 'keepsView' | 'limit'> => ({
  pageName: '收款分析',
  comparison: SAME_DAYS,
  keepsView: false,
  limit: 200,
});

const COLLECTIONS = 'newApi/paymentNewReport';

/** The report about the takings from one way to pay, or from all. */
export const collections = (filters: CollectionFilters, groups: readonly ReportGroup[]): Report => ({
  ...shared(),
  name: COLLECTIONS,
  namesOrder: true,
  columns: [
    amount('money', $t({ defaultMessage: '收款金额' })),
    count('count', $t({ defaultMessage: '收款次数' })),
    rate('moneyRatio', $t({ defaultMessage: '金额占比' })),
    rate('countRatio', $t({ defaultMessage: '次数占比' })),
  ],
  groups: groups.map((group) => ({ ...group, compares: false })),
  params: { ...withTypes(filters), payType: 'HIDDEN', vioReport: 'TRUE' },
});

const OF_WAY = 'money&payType=';
/** Whether a way to pay has details. A request without a name would cover all ways. */
export const hasDetails = ({ key }: Pick<Figure, 'key'>): boolean => key !== OF_WAY;

/** Returns the takings from each way to pay, largest first. */
export async function loadWays(query: ReportQuery, filters: CollectionFilters): Promise<Figure[]> {
  const params = { ...withTypes(filters), moneyRatio: 'HIDDEN', countRatio: 'HIDDEN', vioReport: 'TRUE' };
  const { rows, summary } = await fetchReport(COLLECTIONS, reportRequest({ query, params }), {
    fields: ['date', 'money', '*money'],
    comparison: SAME_DAYS,
  });
  const ways = Object.keys(rows[0] ?? summary ?? {}).filter((name) => name.startsWith(OF_WAY));
  const columns = (ways.length ? ways : ['money']).map((key) => ({
    key,
    name: hasDetails({ key }) ? key.slice(OF_WAY.length) : $t({ defaultMessage: '未命名' }),
    precision: 2,
  }));
  const points = datedPoints(rows, { field: 'date', label: monthAndDay }, query, columns);
  return figuresIn(columns, points).sort((one, other) => other.current - one.current);
}

const COUPON = '消费券';
/** Whether the takings are coupons, which have a report of their own. */
export const isCouponType = (payType: string): boolean => [COUPON, '券售价'].includes(payType);

/** Reads coupons, whose request names the kind of period instead of the kind of date. */
const loadCouponRows: typeof loadRows = (report, { params, ...question }) =>
  loadRows(report, { ...question, params: { ...params, dateType: question.query.type } });

/** The report about coupons, by their value or their sale price. */
export const couponCollections = (filters: CollectionFilters, groups: readonly ReportGroup[]): Report => ({
  ...shared(),
  name: 'paymentNewCoupon',
  columns: [
    count('totalAmount', $t({ defaultMessage: '核销券数' })),
    filters.filterPayType === COUPON
      ? amount('totalMoney', $t({ defaultMessage: '抵扣金额' }))
      : amount('saleMoney', $t({ defaultMessage: '券售价' })),
  ],
  groups,
  params: { ...withTypes(filters), payType: 'HIDDEN' },
  loadRows: loadCouponRows,
});

export const byCoupon = (own: Partial<ReportGroup> = {}): ReportGroup => ({
  key: 'coupon',
  title: '',
  primaryKey: 'couponName',
  labelKey: 'couponName',
  ...own,
});

/** Returns the platform that has sold a coupon; empty for the company's own. */
const platformOf = ({ values }: GroupRow): string => String(values.couponPlatformType || '');

/** Returns every used coupon with its platform. Each page holds coupons of all platforms. */
const loadCoupons = (report: Report, question: RowsQuestion): Promise<GroupRow[]> =>
  allPages((page) =>
    loadCouponRows(report, { ...question, group: byCoupon({ params: { couponPlatformType: 'VISIBLE' } }), page }),
  );

/** Reads the coupons of one platform. */
export const loadPlatformCoupons =
  (platform: string): typeof loadRows =>
  (report, question) =>
    wholeList(async () => {
      const coupons = await loadCoupons(report, question);
      return coupons.filter((coupon) => platformOf(coupon) === platform);
    })(report, question);

/** Adds up the coupons of each platform. */
export const summarizeCoupons = (coupons: readonly GroupRow[], columns: readonly ReportColumn[]): GroupRow[] =>
  [...groupBy(coupons, platformOf)].map(([key, own]) => ({
    key,
    label: key || $t({ defaultMessage: '未分组' }),
    values: totalsOf(
      columns,
      own.map(({ values }) => values),
    ),
  }));

export const loadPlatforms: typeof loadRows = (report, question) =>
  wholeList(async () => summarizeCoupons(await loadCoupons(report, question), report.columns))(report, question);
