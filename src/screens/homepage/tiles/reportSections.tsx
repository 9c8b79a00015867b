import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { scaleFont } from '#/components/theme/sizeScale';
import { TileIcon } from '#/screens/homepage/tiles/TileIcon';
import type { AppSection, AppState, AppTile, Control } from '#/screens/homepage/tiles/tile';
import { APP_TYPE_REPORT } from '#/services/constants/appConstants';
import type { Dashboard } from '#/services/session/basicData';
import { $t } from '#/services/text/intl';

/** A report's right, as companies on the newer and on the older interface know it. */
const right = (report: string) => [`Tamblo零售APP-${report}-查询`, `Tamblo零售APP/${report}/查询`];

const control = (report: string): Control => ({ module: APP_TYPE_REPORT, authorities: right(report) });

const ownedBy =
  (mine: boolean) =>
  ({ basicData, user }: AppState): AppTile[] =>
    basicData.dashboards
      .filter(({ appUserNum }) => (appUserNum === Number(user.userId)) === mine)
      .map((dashboard) => dashboardTile(dashboard, mine));

const dashboardTile = (dashboard: Dashboard, mine: boolean): AppTile => ({
  key: String(dashboard.dashboardId),
  name: dashboard.dashboardName,
  icon: (
    <Icon
      name={(dashboard.dashboardIcon || 'pie') as GlyphName}
      size={scaleFont(90)}
      color={dashboard.dashboardColor || '#4C9673'}
    />
  ),
  control: control('仪表盘'),
  path: () =>
    mine
      ? { name: 'report/dashboard/dashboard', params: { dashboardId: dashboard.dashboardId } }
      : { name: 'report/dashboard/single-dashboard', params: { dashboard } },
});

const tile = (key: string, name: string, authority: string, glyph: GlyphName): AppTile => ({
  key,
  name,
  icon: <TileIcon glyph={glyph} color="#4F7CC9" />,
  control: control(authority),
});

export const reportSections = (): AppSection[] => [
  {
    category: '我的仪表盘',
    title: $t({ defaultMessage: '我的仪表盘' }),
    content: [tile('report/dashboard/dashboard', $t({ defaultMessage: '仪表盘' }), '仪表盘', 'pie')],
    shortcuts: ownedBy(true),
  },
  { category: '共享仪表盘', title: $t({ defaultMessage: '共享仪表盘' }), content: [], shortcuts: ownedBy(false) },
  {
    category: '经营',
    title: $t({ defaultMessage: '经营' }),
    content: [
      tile('report/business-report/data', $t({ defaultMessage: '经营分析' }), '经营分析', 'statistic'),
      tile('report/branch-operation-report/data', $t({ defaultMessage: '门店经营分析' }), '门店经营分析', 'store'),
      tile(
        'report/branch-performance-summary-report/index',
        $t({ defaultMessage: '门店业绩汇总' }),
        '门店业绩汇总',
        'flag',
      ),
      tile('report/branch-custom-sort-report/data', $t({ defaultMessage: '门店自定义排名' }), '门店自定义排名', 'star'),
      tile('report/customer-report/data', $t({ defaultMessage: '客单分析' }), '客单分析', 'feet'),
      tile('report/gross-profit-report/data', $t({ defaultMessage: '毛利分析' }), '毛利分析', 'pie'),
      tile(
        'report/business-gross-profit-report/data',
        $t({ defaultMessage: '营业进销毛利' }),
        '营业进销毛利',
        'statistic',
      ),
      tile('report/revenue-collection-report/data', $t({ defaultMessage: '收款分析' }), '收款分析', 'order'),
      tile('report/revenue-collection-report-v2/data', $t({ defaultMessage: '收款分析V2' }), '收款分析V2', 'order'),
      tile('report/profit-loss-report/data', $t({ defaultMessage: '损益分析' }), '损益分析', 'pie'),
      tile('report/history-report/data', $t({ defaultMessage: '历史营业分析' }), '历史营业分析', 'refresh'),
    ],
  },
  {
    category: '商品',
    title: $t({ defaultMessage: '商品' }),
    content: [
      tile('report/goods-report/data', $t({ defaultMessage: '商品分析' }), '商品分析', 'label'),
      tile('report/abc-report/data', $t({ defaultMessage: 'ABC分析' }), 'ABC分析', 'statistic'),
      tile('report/sales-inventory-report/data', $t({ defaultMessage: '销售库存分析' }), '销售库存分析', 'statistic'),
      tile('report/procurement-report/data', $t({ defaultMessage: '采配分析' }), '采配分析', 'cart'),
      tile('report/arrival-rate-report/data', $t({ defaultMessage: '到货率分析' }), '到货率分析', 'check'),
      tile('report/pur-fre-count-report/data', $t({ defaultMessage: '进货频次统计' }), '进货频次统计', 'refresh'),
      tile('report/distribution-report/data', $t({ defaultMessage: '配送分析' }), '配送分析', 'link'),
      tile('report/distribution-sale-report/data', $t({ defaultMessage: '配销分析' }), '配销分析', 'link'),
      tile('report/wholesale-report/data', $t({ defaultMessage: '批发分析' }), '批发分析', 'cart'),
      tile('report/ai-recognition-report/data', $t({ defaultMessage: 'AI识别分析' }), 'AI识别分析', 'camera'),
    ],
  },
  {
    category: '营销与会员',
    title: $t({ defaultMessage: '营销与会员' }),
    content: [
      tile('report/coupon-report/data', $t({ defaultMessage: '营销分析' }), '营销分析', 'label'),
      tile('report/promotion-report/data', $t({ defaultMessage: '促销分析' }), '促销分析', 'flag'),
      tile('report/card-rank-report/index', $t({ defaultMessage: '发卡排行' }), '发卡排行', 'star'),
      tile('report/integral-redemption-report/data', $t({ defaultMessage: '积分兑换分析' }), '积分兑换分析', 'smile'),
      tile('report/salesperson-commission-report/data', $t({ defaultMessage: '销售员提成' }), '销售员提成', 'smile'),
      tile('report/abnormal-report/data', $t({ defaultMessage: '异常收银分析' }), '异常收银分析', 'warning'),
      tile('crm/analysis-member/data', $t({ defaultMessage: '会员分析' }), '会员分析', 'smile'),
      tile('crm/analysis-member-purchase/data', $t({ defaultMessage: '付费会员' }), '付费会员', 'star'),
      tile('crm/analysis-member-deposit-consume/list', $t({ defaultMessage: '存款消费明细' }), '存款消费明细', 'order'),
      tile('crm/comment-analysis/data', $t({ defaultMessage: '会员评价' }), '会员评价', 'message'),
    ],
  },
];
