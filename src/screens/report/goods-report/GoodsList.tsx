import type { ComponentProps } from 'react';
import { counting, type GoodsReportParams, isByGrade } from '#/screens/report/goods-report/goodsAnalysis';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { DetailScreen } from '#/trade/report/DetailScreen';
import { goodsMeasures } from '#/trade/report/goodsMeasures';
import type { Report, ReportGroup } from '#/trade/report/report';

interface Props extends ScreenProps<GoodsReportParams>, Omit<ComponentProps<typeof DetailScreen>, 'report' | 'route'> {
  report?: Partial<Report>;
  group: ReportGroup;
}

/** What was sold, ranked by one of its measures. */
export function GoodsList({ report, group, rows, route, ...props }: Props) {
  const columns = report?.columns ?? goodsMeasures({ isGraded: isByGrade(route.params.otherParams) });
  // Each list begins with its first column, whatever the one before was ordered by.
  const { sort: _, ...params } = route.params;
  return (
    <DetailScreen
      {...props}
      route={{ ...route, params }}
      report={{
        name: 'itemReport',
        pageName: '商品分析',
        namesOrder: true,
        limit: 200,
        // The columns are those of the screen before, not those that the device keeps for the first one.
        keepsView: false,
        ...report,
        columns,
        groups: [counting(columns, group)],
      }}
      rows={{ medals: true, ...rows }}
      hideGroups
      mayBeUnsorted={false}
    />
  );
}
