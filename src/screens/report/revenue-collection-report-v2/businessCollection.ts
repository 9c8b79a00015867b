import { backOffice } from '#/services/http/calls';
import { $t } from '#/services/text/intl';
import type { ReportRecord, ReportValue } from '#/trade/report/reportService';

export interface CollectionQuery {
  /** Selects the business day or the calendar day of the takings. */
  dateType: string;
  countType: string;
  /** Leaves out the company's own coupons. */
  onlyThirdCoupon: boolean;
  dateFrom: string;
  dateTo: string;
  branchNums: number[];
}

/** The parts of the money. */
interface CollectionBreakdown {
  paymentMoneys?: ReportRecord[];
  otherInoutMoneys?: ReportRecord[];
  couponPlatformTypeMoneys?: ReportRecord[];
}

type MemberSum = `${'cardDepositMoney' | 'cardRelateMoney' | 'cardReplaceMoney'}Sum`;
type MembershipSum = `paidMembership${'Sign' | 'ReSign' | 'Relate' | 'Return'}MoneySum`;
/** The back office misspells the last one. */
type CardSum = 'cardChangeMoneySum' | 'cardRevokeMoneySum' | 'cardChnageInMoneySum';
type ShopSum = 'paymentReceiptMoneySum' | 'paymentCouponReceiptMoneySum' | 'otherInoutMoneySum' | 'orderPostFeeSum';

interface Collections<Row, Sum extends string> {
  content?: Row[];
  summary?: Partial<Record<Sum, ReportValue>>;
}
type ShopCollections = Collections<CollectionBreakdown, ShopSum>;
type MemberCollections = Collections<ReportRecord, MemberSum | MembershipSum | CardSum>;

const collections = backOffice(
  '/vireon-report/report/center/quorix.vireon.databusinessanalysis.businesscollection.',
  'data',
);
export const getOfflineData = collections.post<ShopCollections | undefined, CollectionQuery>('offline');
export const getMemberData = collections.post<MemberCollections | undefined, CollectionQuery>('customer');
export const getOnlineData = collections.post<ShopCollections | undefined, CollectionQuery>('online');
/** The orders of outside platforms. */
export const getOrderData = collections.post<ShopCollections | undefined, CollectionQuery>('all');

/** The sums of coupons, by the platforms that have sold them. */
export const couponTable = () => ({
  titleCol: { key: 'couponPlatformType', name: $t({ defaultMessage: '券核销平台' }) },
  cols: [
    { key: 'couponAmount', name: $t({ defaultMessage: '券数量' }) },
    { key: 'couponDetailPaymentMoney', name: $t({ defaultMessage: '券抵扣金额' }) },
    { key: 'couponDetailSaleMoney', name: $t({ defaultMessage: '券售价金额' }) },
  ],
});
