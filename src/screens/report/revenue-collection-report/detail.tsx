import { useState } from 'react';
import {
  COLLECTIONS,
  COUPON_COLLECTIONS,
  type CollectionParams,
  collectionColumns,
  collectionRight,
  couponColumns,
  couponParams,
  loadPlatformCoupons,
  PAGE_NAME,
  withTypes,
} from '#/screens/report/revenue-collection-report/collections';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { byBranch, byDate } from '#/trade/report/groups';
import { RankedList } from '#/trade/report/RankedList';
import { withReportRight } from '#/trade/report/ReportRight';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';

export interface Params extends CollectionParams {
  /** Lists the coupons of one platform. */
  isCoupon?: boolean;
  /** Empty for coupons without one. */
  couponPlatform?: string;
}

/** One way to pay by branch or by day, or the coupons of one platform. */
function CollectionDetail({ route }: ScreenProps<Params>) {
  const { filterPayType, queryType, dateType, countType, cashier, isCoupon, couponPlatform, ...opened } =
    route.params ?? {};
  const filters = { filterPayType, queryType, dateType, countType, cashier };
  const [query, setQuery] = useState<ReportQuery>(() => ({ ...getDefaultReportParams(), ...opened }));
  const shared = { pageName: PAGE_NAME, query, onQuery: setQuery };
  if (isCoupon)
    return (
      <RankedList
        {...shared}
        report={COUPON_COLLECTIONS}
        columns={couponColumns(filterPayType)}
        params={couponParams(filters, query)}
        compares
        load={loadPlatformCoupons(couponPlatform ?? '')}
      />
    );
  return (
    <RankedList
      {...shared}
      report={COLLECTIONS}
      columns={collectionColumns()}
      groups={[byBranch(), byDate('date')]}
      params={{ ...withTypes(filters), payType: 'HIDDEN', vioReport: 'TRUE' }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/revenue-collection-report/detail',
  component: withReportRight(collectionRight, CollectionDetail),
  options: ({ route }) => ({ title: route.params?.couponPlatform || $t({ defaultMessage: '收款分析明细' }) }),
});
