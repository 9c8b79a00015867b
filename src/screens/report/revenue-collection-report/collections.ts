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

/** What money is taken for. */
const allTypes = (): Option[] => [
  { value: '营业收入', label: $t({ defaultMessage: '营业收入' }) },
  { value: '会员储值', label: $t({ defaultMessage: '会员储值' }) },
  { value: '会员换卡', label: $t({ defaultMessage: '会员换卡' }) },
  { value: '会员续卡', label: $t({ defaultMessage: '会员续卡' }) },
  { value: '其他收支', label: $t({ defaultMessage: '其他收支' }) },
  { value: '付费会员', label: $t({ defaultMessage: '付费会员' }) },
];

/** The filters of the collections, as they are sent and as one screen hands them to the next. */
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

/** The filters that a screen was opened with. */
export const filtersIn = ({ queryType, dateType, countType, cashier, filterPayType }: CollectionParams = {}) =>
  ({ queryType, dateType, countType, cashier, filterPayType }) satisfies Record<keyof CollectionFilters, unknown>;

/** What the panel holds. */
export type ChosenCollections = Omit<CollectionFilters, 'cashier'> & { cashier?: Option<number> };

/** What all requests about collections have in common. */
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

/** What all of these reports have in common. */
const shared = (): Pick<Report, 'pageName' | 'comparison' | 'keepsView' | 'limit'> => ({
  pageName: '收款分析',
  comparison: SAME_DAYS,
  keepsView: false,
  limit: 200,
});

const COLLECTIONS = 'newApi/paymentNewReport';

/** What was taken by one way to pay, or altogether. */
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
/** Tells whether a way to pay can be asked about. One without a name would ask about all of them. */
export const hasDetails = ({ key }: Pick<Figure, 'key'>): boolean => key !== OF_WAY;

/** What was taken by each way to pay, the most first. */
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
/** Tells whether money came in as coupons, of which another report knows more. */
export const isCouponType = (payType: string): boolean => [COUPON, '券售价'].includes(payType);

/** Coupons are asked about by the kind of period in place of the kind of date. */
const loadCouponRows: typeof loadRows = (report, { params, ...question }) =>
  loadRows(report, { ...question, params: { ...params, dateType: question.query.type } });

/** The coupons that were taken for what they are worth, or for what they were sold at. */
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

/** The platform that a coupon was sold on; empty for the company's own. */
const platformOf = ({ values }: GroupRow): string => String(values.couponPlatformType || '');

/** Every coupon that was used, and its platform. They come in pages, which hold coupons of all platforms. */
const loadCoupons = (report: Report, question: RowsQuestion): Promise<GroupRow[]> =>
  allPages((page) =>
    loadCouponRows(report, { ...question, group: byCoupon({ params: { couponPlatformType: 'VISIBLE' } }), page }),
  );

/** The coupons of one platform. */
export const loadPlatformCoupons =
  (platform: string): typeof loadRows =>
  (report, question) =>
    wholeList(async () => {
      const coupons = await loadCoupons(report, question);
      return coupons.filter((coupon) => platformOf(coupon) === platform);
    })(report, question);

/** The coupons of each platform together. */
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
