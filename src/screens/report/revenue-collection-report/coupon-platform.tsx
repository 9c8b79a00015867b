import {
  type CollectionParams,
  couponCollections,
  filtersIn,
  loadPlatforms,
} from '#/screens/report/revenue-collection-report/collections';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ReportGroup } from '#/trade/report/report';

export type Params = CollectionParams;

/** Shows the platforms that have sold the coupons. */
function CouponPlatform(props: ScreenProps<Params>) {
  const filters = filtersIn(props.route.params);
  const byPlatform: ReportGroup = {
    key: 'platform',
    title: '',
    primaryKey: 'couponPlatformType',
    labelKey: 'couponPlatformType',
    withoutKey: {},
    onPress: ({ key }, { start, end, type, branches }) =>
      props.navigation.push('report/revenue-collection-report/detail', {
        ...{ start, end, type, branches, ...filters },
        isCoupon: true,
        couponPlatform: key,
      }),
  };
  return (
    <DetailScreen
      {...props}
      report={{ ...couponCollections(filters, [byPlatform]), loadRows: loadPlatforms }}
      hideGroups
      mayBeUnsorted={false}
      hasFilter={false}
      keepsView={false}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/revenue-collection-report/coupon-platform',
  component: CouponPlatform,
  options: { title: $t({ defaultMessage: '收款分析明细' }) },
});
