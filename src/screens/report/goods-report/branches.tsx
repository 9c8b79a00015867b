import { useState } from 'react';
import { GoodsList } from '#/screens/report/goods-report/GoodsList';
import {
  type GoodsReportParams,
  goodsRows,
  groupingFilter,
  isByGrade,
} from '#/screens/report/goods-report/goodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { goodsMeasures, relatRate } from '#/trade/report/goodsMeasures';
import { byBranch } from '#/trade/report/groups';
import type { ReportParams } from '#/trade/report/report';

export type Params = GoodsReportParams;

const BY_BRANCH: ReportParams = { group: 'branch' };

/** Shows a category, department, brand or product by branch. All but a product can also be grouped by goods. */
function Branches(props: ScreenProps<Params>) {
  const { otherParams = {}, fields = {} } = props.route.params;
  const [{ group }, setFilters] = useState(BY_BRANCH);
  const isGraded = isByGrade(otherParams);
  const [isOfGoods, isOfBrand] = [!!otherParams.filterItemNum, !!otherParams.filterBrand];
  // Only the list of goods has the figure for goods bought together.
  const hasRelatRate = relatRate() in fields;
  const params = {
    // Only the older report supports brands.
    ...(isOfBrand && { vioReport: 'TRUE' }),
    ...(hasRelatRate && { sourceRoute: 'APP商品分析-商品-门店' }),
  };
  const link = isOfGoods ? 'report/goods-report/goods-deep' : 'report/goods-report/branches-deep';
  const branches = byBranch({ link: isOfBrand ? undefined : link });
  return (
    <GoodsList
      {...props}
      report={{
        columns: goodsMeasures({ isGraded, hasRelatRate }),
        params,
        filters: isOfGoods ? [] : [groupingFilter()],
        filterValues: BY_BRANCH,
      }}
      group={group === 'item' ? goodsRows(isGraded) : branches}
      onFilters={setFilters}
      hasFilter={!isOfGoods}
      hasFields={false}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/branches',
  component: Branches,
  options: ({ route }) => ({ title: route.params.title ?? '' }),
});
