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

/** Parts of the money, by way to pay or by platform. */
type Parts = ReportRecord[] | undefined;
interface ChannelParts {
  paymentMoneys?: Parts;
  couponPlatformTypeMoneys?: Parts;
}
type ChannelSum = 'paymentReceiptMoneySum' | 'paymentCouponReceiptMoneySum';

type MemberSum = `${'cardDepositMoney' | 'cardRelateMoney' | 'cardReplaceMoney'}Sum`;
type MembershipSum = `paidMembership${'Sign' | 'ReSign' | 'Relate' | 'Return'}MoneySum`;
/** The back office misspells the last one. */
type CardSum = 'cardChangeMoneySum' | 'cardRevokeMoneySum' | 'cardChnageInMoneySum';

/** The answer about a channel. The parts are in its only row; for members each way to pay has a row. */
interface Collections<Row, Sum extends string> {
  content?: Row[];
  summary?: Partial<Record<Sum, ReportValue>>;
}

const collections = backOffice(
  '/vireon-report/report/center/quorix.vireon.databusinessanalysis.businesscollection.',
  'data',
);
export const getOfflineData = collections.post<
  Collections<ChannelParts & { otherInoutMoneys?: Parts }, ChannelSum | 'otherInoutMoneySum'> | undefined,
  CollectionQuery
>('offline');
export const getMemberData = collections.post<
  Collections<ReportRecord, MemberSum | MembershipSum | CardSum> | undefined,
  CollectionQuery
>('customer');
export const getOnlineData = collections.post<
  Collections<ChannelParts, ChannelSum | 'orderPostFeeSum'> | undefined,
  CollectionQuery
>('online');
/** Reads the orders of outside platforms, which have no totals. */
export const getOrderData = collections.post<{ content?: { paymentMoneys?: Parts }[] } | undefined, CollectionQuery>(
  'all',
);

/** The sums of coupons, by the platforms that have sold them. */
export const couponTable = () => ({
  titleCol: { key: 'couponPlatformType', name: $t({ defaultMessage: '券核销平台' }) },
  cols: [
    { key: 'couponAmount', name: $t({ defaultMessage: '券数量' }) },
    { key: 'couponDetailPaymentMoney', name: $t({ defaultMessage: '券抵扣金额' }) },
    { key: 'couponDetailSaleMoney', name: $t({ defaultMessage: '券售价金额' }) },
  ],
});
