import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { Composition } from '#/screens/report/revenue-collection-report/Composition';
import {
  COLLECTIONS,
  COUPON_COLLECTIONS,
  type CollectionFilters,
  collectionColumns,
  collectionFilters,
  collectionRight,
  couponColumns,
  couponParams,
  isCouponType,
  PAGE_NAME,
  withTypes,
} from '#/screens/report/revenue-collection-report/collections';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { Analysis } from '#/trade/report/Analysis';
import { withReportRight } from '#/trade/report/ReportRight';
import type { ReportQuery } from '#/trade/report/reportService';
import type { TopListOption } from '#/trade/report/TopLists';
import { wholeDay } from '#/trade/report/timeRows';
import { useReportFilter } from '#/trade/report/useReportFilter';
import { usualCollection } from '#/trade/report/usualFilters';

/** What the branches have taken, by each way to pay. */
function Collections({ navigation }: ScreenProps) {
  const values = useDefaultPreferFilter('analysisPayment', { queryType: '', ...usualCollection });
  const { sent, panel } = useReportFilter({ navigation, filters: collectionFilters(), values });
  const filters: CollectionFilters = sent;

  /** The best days of a way to pay. Coupons are listed by themselves. */
  const topList = (payType: string, query: ReportQuery): TopListOption => {
    const title = $t({ defaultMessage: '{payType}明细' }, { payType });
    const own = { ...filters, filterPayType: payType || undefined };
    const handed = { ...query, ...own };
    if (isCouponType(payType)) {
      const columns = couponColumns(payType);
      return {
        title,
        report: COUPON_COLLECTIONS,
        query: ['couponName', ...columns.map(({ key }) => key)],
        compares: true,
        columns,
        params: { ...couponParams(own, query), totalAmount: 'DESC' },
        more: () => navigation.navigate('report/revenue-collection-report/coupon-platform', handed),
      };
    }
    return {
      title,
      report: COLLECTIONS,
      query: ['date', 'date', ...collectionColumns().map(({ key }) => key)],
      params: { ...withTypes(own), payType: 'HIDDEN', vioReport: 'TRUE' },
      formatter: (value, place) => (place === 1 ? wholeDay(value) : value),
      more: () => navigation.navigate('report/revenue-collection-report/detail', handed),
    };
  };
  return (
    <>
      <Analysis
        pageName={PAGE_NAME}
        report={COLLECTIONS}
        along="date"
        types={[{ key: 'money', name: '', precision: 2 }]}
        dynamicFilter="payType"
        order="desc"
        params={{ ...withTypes(filters), moneyRatio: 'HIDDEN', countRatio: 'HIDDEN', vioReport: 'TRUE' }}
        topColumns={collectionColumns()}
        topLists={({ name }, query) => [topList(name, query)]}
        renderChart={(chart) => <Composition {...chart} />}
      />
      {panel}
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'report/revenue-collection-report/data',
  component: withReportRight(collectionRight, Collections),
  options: () => ({ title: $t({ defaultMessage: '收款分析' }) }),
});
