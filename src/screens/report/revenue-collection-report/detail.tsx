import {
  byCoupon,
  type CollectionParams,
  collections,
  couponCollections,
  filtersIn,
  loadPlatformCoupons,
} from '#/screens/report/revenue-collection-report/collections';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import { byBranch, byDate } from '#/trade/report/groups';
import { wholeDay } from '#/trade/report/timeRows';

export interface Params extends CollectionParams {
  /** Lists the coupons of one platform. */
  isCoupon?: boolean;
  /** Empty for coupons without one. */
  couponPlatform?: string;
}

/** Shows one way to pay by branch or by day, or the coupons of one platform. */
function CollectionDetail(props: ScreenProps<Params>) {
  const { isCoupon, couponPlatform = '' } = props.route.params ?? {};
  const filters = filtersIn(props.route.params);
  const report = isCoupon
    ? { ...couponCollections(filters, [byCoupon()]), loadRows: loadPlatformCoupons(couponPlatform) }
    : collections(filters, [byBranch(), byDate('date', { format: wholeDay })]);
  return (
    <DetailScreen
      {...props}
      report={report}
      query={{ sort: report.columns[0]!.key }}
      hideGroups={isCoupon}
      mayBeUnsorted={!isCoupon}
      hasFilter={false}
      keepsView={false}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/revenue-collection-report/detail',
  component: CollectionDetail,
  options: ({ route }) => ({ title: route.params?.couponPlatform || $t({ defaultMessage: '收款分析明细' }) }),
});
