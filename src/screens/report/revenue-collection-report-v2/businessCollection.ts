import { backOffice } from '#/services/http/calls';
import { $t } from '#/services/text/intl';
import type { ReportValue } from '#/trade/report/reportService';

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

type Money<Key extends string> = { [Name in Key]?: ReportValue };

/** The money from one way to pay. */
export type PaidMoney = { paymentType?: string } & Money<'money'>;
/** The coupons of one platform. */
export type CouponMoney = { couponPlatformType?: string } & Money<
  'couponAmount' | 'couponDetailPaymentMoney' | 'couponDetailSaleMoney'
>;
/** The takings of a channel, by their parts. */
interface Channel {
  paymentMoneys?: PaidMoney[];
  couponPlatformTypeMoneys?: CouponMoney[];
}
type ChannelSum = 'paymentReceiptMoneySum' | 'paymentCouponReceiptMoneySum';

/** The money that members pay for their cards and memberships. */
export type MemberMoney =
  | 'cardDepositMoney'
  | 'cardRelateMoney'
  | 'cardReplaceMoney'
  | `paidMembership${'Sign' | 'ReSign' | 'Relate' | 'Return'}Money`;
/** Sums without parts. The back office misspells the last one. */
type CardSum = 'cardChangeMoneySum' | 'cardRevokeMoneySum' | 'cardChnageInMoneySum';

/** The parts of a channel are in a single row. For members, each way to pay has a row. */
interface Collections<Row, Sum extends string> {
  content?: Row[];
  summary?: Money<Sum>;
}

const collections = backOffice(
  '/vireon-report/report/center/quorix.vireon.databusinessanalysis.businesscollection.',
  'data',
);
export const getOfflineData = collections.post<
  Collections<Channel & { otherInoutMoneys?: PaidMoney[] }, ChannelSum | 'otherInoutMoneySum'> | undefined,
  CollectionQuery
>('offline');
export const getMemberData = collections.post<
  Collections<{ paymentType?: string } & Money<MemberMoney>, `${MemberMoney}Sum` | CardSum> | undefined,
  CollectionQuery
>('customer');
export const getOnlineData = collections.post<
  Collections<Channel, ChannelSum | 'orderPostFeeSum'> | undefined,
  CollectionQuery
>('online');
/** Reads the orders of outside platforms, each as a way to pay. They have no totals. */
export const getOrderData = collections.post<
  { content?: { paymentMoneys?: (PaidMoney & Money<'orderPostFee' | 'receiptMoney'>)[] }[] } | undefined,
  CollectionQuery
>('all');

/** The sums of coupons, by the platforms that have sold them. */
export const couponTable = () => ({
  titleCol: { key: 'couponPlatformType', name: $t({ defaultMessage: '券核销平台' }) },
  cols: [
    { key: 'couponAmount', name: $t({ defaultMessage: '券数量' }) },
    { key: 'couponDetailPaymentMoney', name: $t({ defaultMessage: '券抵扣金额' }) },
    { key: 'couponDetailSaleMoney', name: $t({ defaultMessage: '券售价金额' }) },
  ],
});
