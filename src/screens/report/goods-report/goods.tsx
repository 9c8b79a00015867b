import { scanByCamera } from '#/components/media/CameraScanner';
import { Scanner } from '#/devices/scanner/Scanner';
import { FollowButton } from '#/screens/report/goods-report/FollowButton';
import { GoodsAnalysisList } from '#/screens/report/goods-report/GoodsAnalysisList';
import {
  type GoodsReportParams,
  goodsOfRow,
  goodsReportRight,
  goodsRows,
  gradeColumns,
  isByGrade,
} from '#/screens/report/goods-report/goodsAnalysis';
import { useGoodsAnalysis } from '#/screens/report/goods-report/useGoodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { goodsMeasures, mayShowMeasures } from '#/trade/report/goodsMeasures';
import { withReportRight } from '#/trade/report/ReportRight';
import type { GroupRow } from '#/trade/report/report';
import { scanProduct } from '#/trade/report/scanProduct';
import { followedGoodsFilter } from '#/trade/report/usualFilters';

export type Params = GoodsReportParams;

function RankedGoods(props: ScreenProps<Params>) {
  const { otherParams, focusTemplate } = props.route.params;
  const isGraded = isByGrade(otherParams);
  const { supplierNum } = getSession().user;
  const analysis = useGoodsAnalysis({
    ...props,
    columns: goodsMeasures({ isGraded, hasRelatRate: true }),
    filters: [followedGoodsFilter($t({ defaultMessage: '选择我的关注' }))],
    values: { appFlagNums: focusTemplate },
    mayShow: mayShowMeasures,
    actions: [{ title: $t({ defaultMessage: '扫码' }), icon: 'scan', onPress: () => void scanByCamera() }],
  });
  const open = (opened: Pick<GroupRow, 'key' | 'label'> & Partial<GroupRow>) => {
    const { group, row } = goodsOfRow(opened);
    void analysis.open('report/goods-report/branches', group, row, { hasRelatRate: true });
  };
  return (
    <>
      <Scanner onSuccess={(code) => scanProduct(code, open)} />
      <GoodsAnalysisList
        analysis={analysis}
        report="newApi/itemReport"
        group={goodsRows()}
        more={[...gradeColumns(isGraded), { key: 'itemFlagNum' }]}
        params={{ vioReport: 'TRUE', filterSupplierNum: supplierNum, sourceRoute: 'APP商品分析-商品' }}
        search={{ placeholder: $t({ defaultMessage: '请输入商品名称/代码/条码搜索' }), param: 'filterItemName' }}
        extra={(row) => <FollowButton row={row} onChange={() => analysis.setQuery({ ...analysis.query })} />}
        onPress={open}
      />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/goods',
  component: withReportRight(goodsReportRight, RankedGoods),
  options: () => ({ title: $t({ defaultMessage: '商品排行' }) }),
});
