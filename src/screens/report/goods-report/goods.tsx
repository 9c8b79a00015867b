import { FollowButton } from '#/screens/report/goods-report/FollowButton';
import { GoodsList } from '#/screens/report/goods-report/GoodsList';
import { type GoodsReportParams, goodsRows, isByGrade, ownSupplier } from '#/screens/report/goods-report/goodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { goodsMeasures, mayShowMeasures } from '#/trade/report/goodsMeasures';
import { followedGoodsFilter } from '#/trade/report/usualFilters';

export type Params = GoodsReportParams;

const BRANCHES = 'report/goods-report/branches';

function RankedGoods(props: ScreenProps<Params>) {
  const { otherParams, focusTemplate } = props.route.params;
  const isGraded = isByGrade(otherParams);
  return (
    <GoodsList
      {...props}
      report={{
        name: 'newApi/itemReport',
        columns: goodsMeasures({ isGraded, hasRelatRate: true }),
        mayShow: mayShowMeasures,
        filters: [followedGoodsFilter($t({ defaultMessage: '选择我的关注' }))],
        filterValues: { appFlagNums: focusTemplate },
      }}
      group={goodsRows(isGraded, {
        params: {
          itemFlagNum: 'VISIBLE',
          vioReport: 'TRUE',
          ...ownSupplier(),
          sourceRoute: 'APP商品分析-商品',
        },
        search: { placeholder: $t({ defaultMessage: '请输入商品名称/代码/条码搜索' }), param: 'filterItemName' },
        link: BRANCHES,
      })}
      rows={{ extra: (row, reload) => <FollowButton row={row} onChange={reload} /> }}
      scannerLink={BRANCHES}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/goods',
  component: RankedGoods,
  options: { title: $t({ defaultMessage: '商品排行' }) },
});
