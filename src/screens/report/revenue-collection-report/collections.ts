import { inOwnBranches, userOption } from '#/components/picker/optionPickers';
import { sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { loadRanked, type RankedQuestion } from '#/trade/report/loadTable';
import { reportRight } from '#/trade/report/ReportRight';
import type { GroupRow, ReportColumn, ReportFilter } from '#/trade/report/report';
import type { ReportQuery } from '#/trade/report/reportService';
import { collectionDateFilter, countedMoneyFilter } from '#/trade/report/usualFilters';
import { allPages, sortedRows } from '#/trade/report/whole';

export const collectionRight = reportRight('收款分析');
/** Its name in the operation log. */
export const PAGE_NAME = '收款分析';
export const COLLECTIONS = 'newApi/paymentNewReport';
export const COUPON_COLLECTIONS = 'paymentNewCoupon';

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

/** What all requests about collections have in common. */
export const withTypes = (filters: CollectionFilters): CollectionFilters => ({
  ...filters,
  queryType: filters.queryType ?? allTypes().map(({ value }) => value),
});

export const collectionFilters = (): ReportFilter[] => [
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
    group: ({ cashier }) => userOption(cashier as Option<number> | undefined, inOwnBranches()),
  },
];

export const collectionColumns = (): ReportColumn[] => [
  { key: 'money', name: $t({ defaultMessage: '收款金额' }), precision: 2 },
  { key: 'count', name: $t({ defaultMessage: '收款次数' }), precision: 0 },
  { key: 'moneyRatio', name: $t({ defaultMessage: '金额占比' }), unit: 'percent' },
  { key: 'countRatio', name: $t({ defaultMessage: '次数占比' }), unit: 'percent' },
];

const COUPON = '消费券';
/** Tells whether money came in as coupons, of which another report knows more. */
export const isCouponType = (payType: string): boolean => [COUPON, '券售价'].includes(payType);

/** What is known of coupons that were taken for what they are worth, or for what they were sold at. */
export const couponColumns = (payType: string | undefined): ReportColumn[] => [
  { key: 'totalAmount', name: $t({ defaultMessage: '核销券数' }), precision: 0 },
  payType === COUPON
    ? { key: 'totalMoney', name: $t({ defaultMessage: '抵扣金额' }), precision: 2 }
    : { key: 'saleMoney', name: $t({ defaultMessage: '券售价' }), precision: 2 },
];

/** Coupons are asked about by the kind of period in place of the kind of date. */
export const couponParams = (filters: CollectionFilters, { type }: ReportQuery) => ({
  ...withTypes(filters),
  payType: 'HIDDEN',
  dateType: type,
});

/** The platform that a coupon was sold on; empty for the company's own. */
const platformOf = ({ values }: GroupRow): string => String(values.couponPlatformType || '');

/** Every coupon that was used, and its platform. They come in pages, which hold coupons of all platforms. */
const loadCoupons = ({ columns, ...question }: RankedQuestion): Promise<GroupRow[]> =>
  allPages((page) =>
    loadRanked({ ...question, columns: [{ key: 'couponName' }, ...columns, { key: 'couponPlatformType' }], page }),
  );

type LoadRanked = typeof loadRanked;

/** The coupons of one platform. */
export const loadPlatformCoupons =
  (platform: string): LoadRanked =>
  async (question) => {
    if (isFurther(question)) return [];
    const coupons = await loadCoupons(question);
    return coupons.filter((coupon) => platformOf(coupon) === platform);
  };

/** The coupons of each platform together. */
export function summarizeCoupons(coupons: readonly GroupRow[], columns: readonly string[]): GroupRow[] {
  return [...groupBy(coupons, platformOf)].map(([key, own]) => ({
    key,
    label: key || $t({ defaultMessage: '未分组' }),
    values: Object.fromEntries(columns.map((name) => [name, sum(own.map(({ values }) => values[name]))])),
  }));
}

export const loadPlatforms: LoadRanked = async (question) => {
  if (isFurther(question)) return [];
  const columns = question.columns.flatMap(({ key }) => [key, `*${key}`]);
  return sortedRows(summarizeCoupons(await loadCoupons(question), columns), question.sort);
};

/** The first page holds everything. */
const isFurther = ({ page }: RankedQuestion): boolean => !!page && page.page > 1;
