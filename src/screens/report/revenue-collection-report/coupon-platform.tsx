import { useState } from 'react';
import {
  COUPON_COLLECTIONS,
  type CollectionParams,
  collectionRight,
  couponColumns,
  couponParams,
  loadPlatforms,
  PAGE_NAME,
} from '#/screens/report/revenue-collection-report/collections';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { RankedList } from '#/trade/report/RankedList';
import { withReportRight } from '#/trade/report/ReportRight';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';

export type Params = CollectionParams;

/** The platforms on which the coupons were sold. */
function CouponPlatform({ navigation, route }: ScreenProps<Params>) {
  const { filterPayType, queryType, dateType, countType, cashier, ...opened } = route.params ?? {};
  const filters = { filterPayType, queryType, dateType, countType, cashier };
  const [query, setQuery] = useState<ReportQuery>(() => ({ ...getDefaultReportParams(), ...opened }));
  return (
    <RankedList
      pageName={PAGE_NAME}
      report={COUPON_COLLECTIONS}
      query={query}
      onQuery={setQuery}
      columns={couponColumns(filterPayType)}
      params={couponParams(filters, query)}
      compares
      load={loadPlatforms}
      groups={[
        {
          key: 'platform',
          title: '',
          primaryKey: 'couponPlatformType',
          labelKey: 'couponPlatformType',
          withoutKey: {},
        },
      ]}
      hideGroups
      onPress={({ key }) =>
        navigation.push('report/revenue-collection-report/detail', {
          ...query,
          ...filters,
          isCoupon: true,
          couponPlatform: key,
        })
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/revenue-collection-report/coupon-platform',
  component: withReportRight(collectionRight, CouponPlatform),
  options: () => ({ title: $t({ defaultMessage: '收款分析明细' }) }),
});
