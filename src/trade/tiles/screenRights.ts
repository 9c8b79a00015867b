import { isWholesaleClient } from '#/services/http/byUser';
import type { RouteName } from '#/services/navigation/routes';
import {
  APP_TYPE_OMS,
  APP_TYPE_REPORT,
  APP_TYPE_RETAIL_MIX,
  APP_TYPE_TRELIX,
  APP_TYPE_VIO,
  APP_TYPE_ZOR2,
  CRM2_TO_REPORT_MIX,
  ZOR2_TO_REPORT_MIX,
} from '#/services/platform/appConstants';
import type { AuthoritySpec } from '#/services/rights/authority';
import { type AppRight, eitherRight, fundRight, noRight, refusal, reportRights } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { GATHER_ORDERS, HAND_OVER, REFUND_ORDERS } from '#/trade/mall/saleOrder/orderRights';
import { profitRights } from '#/trade/report/profitRights';

const shop = (authorities?: AuthoritySpec): AppRight => ({ module: APP_TYPE_VIO, authorities });
const report = (...names: string[]): AppRight => reportRights(names);
/** Users who may pay orders may also see the account they are paid from. */
const orPayer = (authority: string): AppRight => fundRight([authority, '付款单管理']);
const everybody: AppRight = {};
/** For pickers and parts of a record, which are only opened by a screen with its own right. */
const ofItsOpener = everybody;

/** The rights for the screens below a path, and for their tiles. The longest matching path counts. */
const screenRights: Record<string, AppRight> = {
  common: everybody,
  dealer: everybody,
  download: everybody,
  'external-apps': everybody,
  homepage: everybody,
  message: everybody,
  'message/edit': shop('留言编辑'),
  user: everybody,

  vio: shop(),
  'vio/bills': shop('往来账款查看'),
  // A new document can only be started with the right to save it.
  'vio/apply-goods/preselect': shop('新品申请编辑'),
  'vio/assemble-split/preselect': shop(['组合拆分编辑', '组合拆分审核']),
  'vio/purchase-order/preselect': shop('采购订单制单'),
  'vio/replenish-guide': shop(['要货单制单', '要货单审核']),
  'vio/replenishment/preselect': shop(['要货单制单', '要货单审核']),
  'vio/supplier-delivery/branch-preselect': shop('供应商直送单审核'),
  'vio/supplier-delivery/preselect': shop('供应商直送单编辑'),
  'vio/supplier-price-adjust/preselect': shop('供应商商品调价编辑'),
  'whs/wholesale/preselect': shop(['批发订单制单', '批发订单审核']),
  'whs/wholesale-back/preselect': shop('批发退货单制单'),
  'whs/wholesale-inner/preselect': shop(['售后申请编辑', '售后申请审核']),
  'whs/wholesale-out/preselect': shop(['批发销售单制单', '批发销售单审核']),
  'wms/material-bill/preselect': shop('物料调整单制单'),
  'vio/goods-search/branch-inventory': shop('库存查询'),
  'vio/inventory-query': shop('库存查询'),
  'vio/transfer-in-orders': {
    ...shop('调入单查看'),
    words: () => $t({ defaultMessage: '无调入单查询权限，请联系管理员' }),
  },
  'vio/transfer-in-orders/detail': ofItsOpener,
  'vio/transfer-out-orders': {
    ...shop('调出单查看'),
    words: () => $t({ defaultMessage: '无调出单查询权限，请联系管理员' }),
  },
  'vio/transfer-out-orders/detail': ofItsOpener,
  whs: shop(),
  wms: shop(),
  'setting-center': shop(),

  retail: { module: APP_TYPE_RETAIL_MIX },
  'retail/pos-price-adjustment': eitherRight(
    ['查看', '制单', '审核'].map((right) => `商品调价单${right}`),
    ['查询', '编辑', '审核'].map((right) => `经营管理-门店商品管理-商品调价-${right}`),
  ),
  // Tags are requested and audited by users who don't print them.
  'retail/pos-price-tag': eitherRight(
    '价签打印查询',
    ['价签打印-查询', '价签申请单-编辑', '价签申请单-审核'].map((right) => `经营管理-经营管理-${right}`),
  ),
  'payment-counter': { module: APP_TYPE_RETAIL_MIX },

  'fund/accounts': fundRight('资金账户'),
  'fund/accounts/bind': orPayer('资金账户'),
  'fund/accounts/recharge': orPayer('资金账户'),
  'fund/accounts-record': fundRight('资金账户流水'),
  // The screen of an account shows its transactions too.
  'fund/accounts-record/citic-detail': fundRight(['资金账户流水', '资金账户']),
  'fund/accounts-record/detail': fundRight(['资金账户流水', '资金账户']),
  'fund/contact': fundRight('往来对账'),
  'fund/contact/calculate-detail': orPayer('往来对账'),
  'fund/contact/order-list': orPayer('往来对账'),
  'fund/fund-accounts-recharge': fundRight('账户充值'),
  'fund/receipts': fundRight('付款单管理'),
  'fund/supplier-fund-accounts': shop(),
  'fund/transactions': { module: APP_TYPE_TRELIX },

  oms: { module: APP_TYPE_OMS },
  zorvane: { module: APP_TYPE_ZOR2 },
  'zorvane/zorvane-mall-order/refund': REFUND_ORDERS,
  'zorvane/zorvane-mall-order/sale-order-distribution': GATHER_ORDERS,
  'zorvane/zorvane-mall-order/ship-order': HAND_OVER,
  'zorvane/analysis-zorvane2-business': { module: ZOR2_TO_REPORT_MIX },
  'zorvane/analysis-zorvane2-collection': { module: ZOR2_TO_REPORT_MIX },
  'zorvane/analysis-zorvane2-group-buy': { module: ZOR2_TO_REPORT_MIX },
  'zorvane/analysis-zorvane2-verification': { module: ZOR2_TO_REPORT_MIX },
  'zorvane/analysis-zorvane2-wechat-delivery': { module: ZOR2_TO_REPORT_MIX },

  'crm/analysis-member': report('会员分析'),
  'crm/analysis-member-deposit-consume': report('存款消费明细'),
  'crm/analysis-member-purchase': report('付费会员'),
  'crm/coin-purse-statistics': { module: CRM2_TO_REPORT_MIX },
  'crm/comment-analysis': report('会员评价'),
  'crm/coupon-query': { module: CRM2_TO_REPORT_MIX },

  report: { module: APP_TYPE_REPORT },
  'report/abc-report': report('ABC分析'),
  'report/abnormal-report': report('异常收银分析', '门店经营分析'),
  'report/abnormal-report/data': report('异常收银分析'),
  'report/abnormal-report/video-player': report('异常收银分析', '门店经营分析', '会员评价'),
  'report/abnormal-report/video-preselect': report('异常收银分析', '门店经营分析', '会员评价'),
  'report/ai-recognition-report': report('AI识别分析'),
  'report/arrival-rate-report': report('到货率分析'),
  'report/bi-reports/receivable-report': { module: APP_TYPE_REPORT, authorities: profitRights },
  'report/branch-custom-sort-report': report('门店自定义排名'),
  'report/branch-operation-report': report('门店经营分析'),
  'report/branch-performance-summary-report': report('门店业绩汇总'),
  'report/business-gross-profit-report': report('营业进销毛利'),
  'report/business-report': report('经营分析'),
  'report/card-rank-report': report('发卡排行'),
  'report/coupon-report': report('营销分析'),
  'report/customer-report': report('客单分析'),
  'report/dashboard': report('仪表盘'),
  'report/dashboard/edit': reportRights(['仪表盘'], '编辑'),
  'report/dashboard/search': ofItsOpener,
  'report/distribution-report': report('配送分析'),
  'report/distribution-sale-report': report('配销分析'),
  'report/goods-report': report('商品分析'),
  'report/goods-report/favorite': ofItsOpener,
  'report/goods-report/flags': ofItsOpener,
  'report/gross-profit-report': report('毛利分析'),
  'report/history-report': report('历史营业分析'),
  'report/integral-redemption-report': report('积分兑换分析'),
  'report/procurement-report': report('采配分析'),
  'report/profit-loss-report': report('损益分析'),
  'report/promotion-report': report('促销分析'),
  'report/pur-fre-count-report': report('进货频次统计'),
  'report/revenue-collection-report': report('收款分析'),
  'report/revenue-collection-report-v2': report('收款分析V2'),
  'report/salesperson-commission-report': report('销售员提成'),
  'report/sales-inventory-report': report('销售库存分析'),
  'report/wholesale-report': report('批发分析'),
};

/**
 * The screens for wholesale clients: those of their portal, and those opened from there or from the fund pages. All
 * others are for staff only.
 */
const CLIENT_SCREENS = [
  'common',
  'dealer',
  'download',
  'external-apps',
  'fund/accounts',
  'fund/accounts-record',
  'fund/contact',
  'fund/receipts',
  'homepage/notice',
  'homepage/update-password',
  'message',
  'user',
  // Clients and staff create applications on the same screens.
  'whs/wholesale-inner/create',
  'whs/wholesale-inner/edit',
  'whs/wholesale-inner/goods',
  'whs/wholesale-inner/search',
];
const isForClients = (route: string): boolean => CLIENT_SCREENS.some((path) => `${route}/`.startsWith(`${path}/`));

/** Returns the right for a screen. */
export function rightFor(route: string): AppRight {
  const steps = route.split('/');
  for (let length = steps.length; length > 0; length--) {
    const found = screenRights[steps.slice(0, length).join('/')];
    if (found) return found;
  }
  // Screens without an entry can't be opened.
  return { authorities: [] };
}

/** Returns why the user may not open a screen, from wherever it is opened: a tile, a notice, a link or a web page. */
export const refusalOf = (route: string): string | undefined =>
  isWholesaleClient() && !isForClients(route) ? noRight() : refusal(rightFor(route));

/** Whether the user may open a screen. Links to other screens are hidden. */
export const mayOpen = (route: RouteName): boolean => refusalOf(route) === undefined;
