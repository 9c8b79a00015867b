import type { GlyphName } from '#/components/text/glyphs';
import { Icon } from '#/components/text/Icon';
import { scaleFont } from '#/components/theme/sizeScale';
import type { Dashboard } from '#/services/session/basicData';
import { $t } from '#/services/text/intl';
import { rightFor } from '#/trade/tiles/screenRights';
import type { AppSection, AppState, AppTile } from '#/trade/tiles/tile';
import { tileArea } from '#/trade/tiles/tileArea';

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
  control: rightFor('report/dashboard'),
  path: () =>
    mine
      ? { name: 'report/dashboard/dashboard', params: { dashboardId: dashboard.dashboardId } }
      : { name: 'report/dashboard/single-dashboard', params: { dashboard } },
});

const business = tileArea('#4F7CC9');
const goods = tileArea('#7A6BB5');
const members = tileArea('#B65C8E');
const mall = tileArea('#3E8E9E');

export const reportSections = (): AppSection[] => [
  {
    category: '我的仪表盘',
    title: $t({ defaultMessage: '我的仪表盘' }),
    content: [business('report/dashboard/dashboard', $t({ defaultMessage: '仪表盘' }), 'gauge')],
    shortcuts: ownedBy(true),
  },
  { category: '共享仪表盘', title: $t({ defaultMessage: '共享仪表盘' }), content: [], shortcuts: ownedBy(false) },
  {
    category: '经营',
    title: $t({ defaultMessage: '经营' }),
    content: [
      business('report/business-report/data', $t({ defaultMessage: '经营分析' }), 'statistic'),
      business('report/branch-operation-report/data', $t({ defaultMessage: '门店经营分析' }), 'store'),
      business('report/branch-performance-summary-report/index', $t({ defaultMessage: '门店业绩汇总' }), 'trophy'),
      business('report/branch-custom-sort-report/data', $t({ defaultMessage: '门店自定义排名' }), 'podium'),
      business('report/customer-report/data', $t({ defaultMessage: '客单分析' }), 'receipt'),
      business('report/gross-profit-report/data', $t({ defaultMessage: '毛利分析' }), 'pie'),
      business('report/business-gross-profit-report/data', $t({ defaultMessage: '营业进销毛利' }), 'swap'),
      business('report/revenue-collection-report/data', $t({ defaultMessage: '收款分析' }), 'wallet'),
      business('report/revenue-collection-report-v2/data', $t({ defaultMessage: '收款分析V2' }), 'coin'),
      business('report/profit-loss-report/data', $t({ defaultMessage: '损益分析' }), 'balance'),
      business('report/history-report/data', $t({ defaultMessage: '历史营业分析' }), 'history'),
      business('report/bi-reports/actual-revenue-report', $t({ defaultMessage: '门店实收报表' }), 'cash'),
      business('report/bi-reports/receivable-report', $t({ defaultMessage: '门店经营利润' }), 'line'),
      business(
        'report/bi-reports/funds-collection-summary-report/data',
        $t({ defaultMessage: '资金回款明细' }),
        'refund',
      ),
      business(
        'report/bi-reports/funds-income-summary-report/index',
        $t({ defaultMessage: '资金收支汇总' }),
        'yuan-swap',
      ),
    ],
  },
  {
    category: '商品与供应',
    title: $t({ defaultMessage: '商品与供应' }),
    content: [
      goods('report/goods-report/data', $t({ defaultMessage: '商品分析' }), 'label'),
      goods('report/abc-report/data', $t({ defaultMessage: 'ABC分析' }), 'abc'),
      goods('report/sales-inventory-report/data', $t({ defaultMessage: '销售库存分析' }), 'boxes'),
      goods('report/procurement-report/data', $t({ defaultMessage: '采配分析' }), 'cart'),
      goods('report/arrival-rate-report/data', $t({ defaultMessage: '到货率分析' }), 'box-check'),
      goods('report/pur-fre-count-report/data', $t({ defaultMessage: '进货频次统计' }), 'repeat'),
      goods('report/distribution-report/data', $t({ defaultMessage: '配送分析' }), 'truck'),
      goods('report/distribution-sale-report/data', $t({ defaultMessage: '配销分析' }), 'route'),
      goods('report/wholesale-report/data', $t({ defaultMessage: '批发分析' }), 'trolley'),
      goods('report/ai-recognition-report/data', $t({ defaultMessage: 'AI识别分析' }), 'eye-scan'),
    ],
  },
  {
    category: '营销与会员',
    title: $t({ defaultMessage: '营销与会员' }),
    content: [
      members('report/coupon-report/data', $t({ defaultMessage: '营销分析' }), 'target'),
      members('report/promotion-report/orders', $t({ defaultMessage: '促销分析' }), 'megaphone'),
      members('report/card-rank-report/index', $t({ defaultMessage: '发卡排行' }), 'card'),
      members('report/integral-redemption-report/data', $t({ defaultMessage: '积分兑换分析' }), 'gift'),
      members('report/salesperson-commission-report/data', $t({ defaultMessage: '销售员提成' }), 'user-yuan'),
      members('report/abnormal-report/data', $t({ defaultMessage: '异常收银分析' }), 'warning'),
      members('crm/analysis-member/data', $t({ defaultMessage: '会员分析' }), 'users'),
      members('crm/analysis-member-purchase/data', $t({ defaultMessage: '付费会员' }), 'crown'),
      members('crm/analysis-member-deposit-consume/list', $t({ defaultMessage: '存款消费明细' }), 'sheet-yuan'),
      members('crm/comment-analysis/data', $t({ defaultMessage: '会员评价' }), 'comment-star'),
      members('crm/coin-purse-statistics/data', $t({ defaultMessage: '零钱包统计' }), 'coins'),
    ],
  },
  {
    category: '商城分析',
    title: $t({ defaultMessage: '商城分析' }),
    content: [
      mall('zorvane/analysis-zorvane2-business/data', $t({ defaultMessage: '营业分析' }), 'statistic'),
      mall('zorvane/analysis-zorvane2-collection/data', $t({ defaultMessage: '收入分析' }), 'coin'),
      mall('zorvane/analysis-zorvane2-group-buy/data', $t({ defaultMessage: '拼团分析' }), 'users'),
      mall('zorvane/analysis-zorvane2-verification/data', $t({ defaultMessage: '核销分析' }), 'ticket-check'),
      mall('zorvane/analysis-zorvane2-wechat-delivery/data', $t({ defaultMessage: '微信发货分析' }), 'plane'),
    ],
  },
];
