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

/** Shows sold goods, ranked by one of their figures. */
export function GoodsList({ report, group, rows, route, ...props }: Props) {
  const columns = report?.columns ?? goodsMeasures({ isGraded: isByGrade(route.params.otherParams) });
  // Each list is first sorted by its own first column.
  const { sort: _, ...params } = route.params;
  return (
    <DetailScreen
      {...props}
      route={{ ...route, params }}
      report={{
        name: 'itemReport',
        pageName: '商品分析',
        limit: 200,
        // The columns are those of the previous screen.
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
