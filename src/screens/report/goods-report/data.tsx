import { useState } from 'react';
import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { FollowButton } from '#/screens/report/goods-report/FollowButton';
import {
  brandRows,
  categoryRows,
  counting,
  departmentRows,
  type GoodsReportParams,
  goodsRows,
  ownSupplier,
} from '#/screens/report/goods-report/goodsAnalysis';
import type { RouteName } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { DataScreen } from '#/trade/report/DataScreen';
import { goodsMeasures } from '#/trade/report/goodsMeasures';
import type { ReportFilter, ReportGroup, ReportParams, ShownReport } from '#/trade/report/report';
import { switchFilter } from '#/trade/report/switchFilter';
import { followedGoodsFilter } from '#/trade/report/usualFilters';

const filters = (): ReportFilter[] => [
  followedGoodsFilter(),
  // Only supermarkets grade their goods.
  ...(isSupermarket()
    ? [
        switchFilter({
          key: 'summarizedByGrade',
          label: $t({ defaultMessage: '商品等级' }),
          text: $t({ defaultMessage: '按等级汇总' }),
        }),
      ]
    : []),
  switchFilter({
    key: 'ratio',
    label: $t({ defaultMessage: '环比展开' }),
    text: $t({ defaultMessage: '展开' }),
    isLocal: true,
    isBelowFields: true,
  }),
];

/** The screens with the whole lists, by group. */
const LISTS: Record<string, RouteName> = {
  department: 'report/goods-report/departments',
  item: 'report/goods-report/goods',
  category: 'report/goods-report/categories',
  brand: 'report/goods-report/brands',
};

const groups = (categoryLevel: number, isGraded: boolean): ReportGroup[] => [
  goodsRows(isGraded, { title: $t({ defaultMessage: '商品排行' }), params: { itemFlagNum: 'VISIBLE' } }),
  categoryRows({ params: { categoryLevel } }),
  departmentRows(),
  brandRows(),
];

function GoodsAnalysis({ navigation }: ScreenProps) {
  const { level } = useDefaultPreferFilter('analysisGoods', { level: 0 });
  const [{ summarizedByGrade, ratio }, setFilters] = useState<ReportParams>({});
  const isGraded = summarizedByGrade === true;
  const columns = goodsMeasures({ isGraded });
  const isOpen = ratio === true;
  const openList = ({ otherParams, sort: _sort, ...shown }: ShownReport, { appFlagNums }: ReportParams) => {
    // `vioReport` selects the older report, which each list does itself.
    const { vioReport: _, ...handedOn } = otherParams ?? {};
    const params: GoodsReportParams = {
      ...shown,
      otherParams: handedOn,
      isOpen,
      focusTemplate: appFlagNums as Option<number> | undefined,
    };
    navigation.navigate(LISTS[shown.group!]!, params);
  };
  return (
    <DataScreen
      navigation={navigation}
      report={{
        name: 'newApi/itemReport',
        pageName: '商品分析',
        columns,
        groups: groups(level, isGraded).map((group) => counting(columns, group)),
        params: { vioReport: 'TRUE', ...ownSupplier() },
        filters: filters(),
        keepsView: false,
      }}
      onFilters={setFilters}
      dateField="bizday"
      enableTime
      more={openList}
      heading={({ title }, active) =>
        $t({ defaultMessage: '{figure}{ranking}(TOP10)' }, { figure: active?.name ?? '', ranking: title })
      }
      rows={{
        medals: true,
        isOpen,
        extra: (row, reload) => 'itemFlagNum' in row.values && <FollowButton row={row} onChange={reload} />,
      }}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'report/goods-report/data',
  component: GoodsAnalysis,
  options: { title: $t({ defaultMessage: '商品分析' }) },
});
