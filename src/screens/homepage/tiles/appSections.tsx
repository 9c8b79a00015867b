import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';
import { fundSections } from '#/trade/tiles/fundSections';
import { rightFor } from '#/trade/tiles/screenRights';
import type { AppSection, AppTile } from '#/trade/tiles/tile';
import { tileArea } from '#/trade/tiles/tileArea';

/** Returns route and right of a tile with a short key of its own, which users have stored among their frequent ones. */
const leadsTo = (route: RouteName): Pick<Required<AppTile>, 'path' | 'control'> => ({
  path: () => ({ name: route }),
  control: rightFor(route),
});

const supply = tileArea('#4C9673');
const purchase = tileArea('#5B8DB8');
const stock = tileArea('#B0763A');
const goods = tileArea('#7A6BB5');
const wholesale = tileArea('#3E8E9E');
const shop = tileArea('#C65F5F');
const factory = tileArea('#6E7F50');
const money = tileArea('#B87D1F');
const online = tileArea('#B65C8E');
const mall = tileArea('#B65C8E');
const promotion = tileArea('#C9693F');
const office = tileArea('#66758A');

export const appSections = (): AppSection[] => [
  {
    category: '要货配送',
    title: $t({ defaultMessage: '要货配送' }),
    content: [
      supply('replenishment', $t({ defaultMessage: '门店补货' }), 'cart', leadsTo('vio/replenishment/preselect')),
      supply('vio/request-orders/orders', $t({ defaultMessage: '要货单' }), 'clipboard'),
      supply('vio/request-orders-new/orders', $t({ defaultMessage: '要货单(新)' }), 'sheet-plus'),
      supply('vio/request-calendar/orders', $t({ defaultMessage: '要货日历' }), 'calendar'),
      supply('vio/replenish-guide/guide', $t({ defaultMessage: '补货向导' }), 'compass'),
      supply('transfer-out', $t({ defaultMessage: '调拨出库' }), 'box-out', leadsTo('vio/transfer-out/preselect')),
      supply('vio/transfer-out-orders/orders', $t({ defaultMessage: '调出单' }), 'sheet-out'),
      supply('vio/transfer-confirm/orders', $t({ defaultMessage: '调拨收货' }), 'truck'),
      supply('vio/transfer-in-orders/orders', $t({ defaultMessage: '调入单' }), 'sheet-in'),
      supply('vio/branch-review/orders', $t({ defaultMessage: '调入单复核' }), 'sheet-check'),
      supply('vio/storehouse-review/orders', $t({ defaultMessage: '调出单复核' }), 'box-check'),
      supply('vio/internal-apply/orders', $t({ defaultMessage: '内部申请' }), 'plane'),
      supply('vio/center-internal-apply/orders', $t({ defaultMessage: '内部申请单' }), 'inbox'),
    ],
  },
  {
    category: '采购',
    title: $t({ defaultMessage: '采购' }),
    content: [
      purchase('vio/purchase-order/preselect', $t({ defaultMessage: '采购订货' }), 'cart-plus'),
      purchase('vio/purchase-order/orders', $t({ defaultMessage: '采购订单' }), 'clipboard'),
      purchase('vio/purchase-receive/list', $t({ defaultMessage: '采购收货' }), 'box-in'),
      purchase('vio/receive-orders/orders', $t({ defaultMessage: '收货单' }), 'sheet-in'),
      purchase('vio/return-order/orders', $t({ defaultMessage: '采购退货' }), 'box-back'),
      purchase('vio/return-order/list', $t({ defaultMessage: '退货单' }), 'sheet-back'),
      purchase('vio/supplier-delivery/orders', $t({ defaultMessage: '供应商直送单' }), 'truck-fast'),
      purchase('vio/supplier-price-adjust/orders', $t({ defaultMessage: '供应商调价' }), 'yuan-shift'),
      purchase('vio/supplier-manage/list', $t({ defaultMessage: '供应商管理' }), 'factory'),
    ],
  },
  {
    category: '库存',
    title: $t({ defaultMessage: '库存' }),
    content: [
      stock('vio/stock-taking/list', $t({ defaultMessage: '库存盘点' }), 'barcode-scan'),
      stock('vio/stock-taking-orders/orders', $t({ defaultMessage: '盘点单' }), 'checklist'),
      stock('vio/check-mission/missions', $t({ defaultMessage: '盘点任务' }), 'sheet-clock'),
      stock('vio/inventory-query/list', $t({ defaultMessage: '库存查询' }), 'box-search'),
      stock('vio/inventory-adjust/preselect', $t({ defaultMessage: '库存调整' }), 'box-adjust'),
      stock('vio/inventory-adjust/orders', $t({ defaultMessage: '调整单' }), 'sheet-adjust'),
      stock('vio/inventory-warranty/list', $t({ defaultMessage: '保质期管理' }), 'hourglass'),
      stock('vio/inventory-business/list', $t({ defaultMessage: '成本结转' }), 'calculator'),
      stock('vio/assemble-split/orders', $t({ defaultMessage: '组合拆分' }), 'split'),
      stock('vio/branch-process/orders', $t({ defaultMessage: '门店加工' }), 'pot'),
    ],
  },
  {
    category: '商品',
    title: $t({ defaultMessage: '商品' }),
    content: [
      goods('vio/goods-search/goods', $t({ defaultMessage: '商品查询' }), 'search'),
      goods('vio/goods-info/goods', $t({ defaultMessage: '商品档案' }), 'archive'),
      goods('vio/apply-goods/orders', $t({ defaultMessage: '新品申请' }), 'box-plus'),
      goods('vio/my-favorite/orders', $t({ defaultMessage: '筛选模板' }), 'star'),
      goods('vio/goods-sort/list', $t({ defaultMessage: '商品排序' }), 'sort'),
      goods('setting-center/goods-category/list', $t({ defaultMessage: '商品类别' }), 'tree'),
      goods('setting-center/goods-template/orders', $t({ defaultMessage: '新品模板查询' }), 'template'),
    ],
  },
  {
    category: '门店零售',
    title: $t({ defaultMessage: '门店零售' }),
    content: [
      shop('retail/pos-price-adjustment/orders', $t({ defaultMessage: '商品调价' }), 'tag-yuan'),
      shop('retail/pos-price-tag/orders', $t({ defaultMessage: '价签申请' }), 'shelf-label'),
      shop('retail/pos-discount-label/detail', $t({ defaultMessage: '特惠折扣标签' }), 'label'),
      shop('retail/pos-promote-activities/orders', $t({ defaultMessage: '促销特价' }), 'percent'),
      shop('retail/pos-excess-special/orders', $t({ defaultMessage: '超量特价' }), 'layers'),
      shop('retail/pos-excess-price/orders', $t({ defaultMessage: '超额折扣' }), 'yuan-down'),
      shop('retail/pos-promotion-code/list', $t({ defaultMessage: '限时促销条码' }), 'barcode-clock'),
      shop('retail/pos-goods-store-property/goods', $t({ defaultMessage: '零售门店商品属性' }), 'sliders'),
      shop('retail/pos-front-user/orders', $t({ defaultMessage: '前台用户管理' }), 'id-card'),
      shop('retail/pos-grant-code/detail', $t({ defaultMessage: '授权码' }), 'qr'),
      shop('payment-counter/orders', $t({ defaultMessage: '收银缴款' }), 'cash'),
      shop('retail/pos-bills-closed/list', $t({ defaultMessage: '已结账单' }), 'receipt-check'),
      shop('crm/coupon-query/detail', $t({ defaultMessage: '优惠券查询' }), 'ticket'),
    ],
  },
  {
    category: '批发',
    title: $t({ defaultMessage: '批发' }),
    content: [
      wholesale('whs/wholesale/preselect', $t({ defaultMessage: '批发订货' }), 'trolley'),
      wholesale('whs/wholesale-orders/orders', $t({ defaultMessage: '批发订单' }), 'clipboard'),
      wholesale('whs/wholesale-out/orders', $t({ defaultMessage: '批发销售' }), 'box-yuan'),
      wholesale('whs/wholesale-out-orders/orders', $t({ defaultMessage: '批发销售单' }), 'receipt-yuan'),
      wholesale('whs/wholesale-back/preselect', $t({ defaultMessage: '批发退货' }), 'box-back'),
      wholesale('whs/wholesale-back-orders/orders', $t({ defaultMessage: '批发退货单' }), 'sheet-back'),
      wholesale('whs/wholesale-inner/orders', $t({ defaultMessage: '售后申请' }), 'headset'),
    ],
  },
  {
    category: '仓库与加工',
    title: $t({ defaultMessage: '仓库与加工' }),
    content: [
      factory('wms/direct-receipt/orders', $t({ defaultMessage: '直配收货' }), 'box-in'),
      factory('wms/production-process/orders', $t({ defaultMessage: '生产加工单' }), 'gear'),
      factory('wms/production-receipt/orders', $t({ defaultMessage: '生产入库单' }), 'warehouse'),
      factory('wms/material-bill/orders', $t({ defaultMessage: '物料调整单' }), 'sheet-adjust'),
      factory('wms/return-basket/orders', $t({ defaultMessage: '还筐申请' }), 'crate-back'),
      factory('wms/direct-receipt/add', $t({ defaultMessage: '门店还筐' }), 'box-back'),
      factory('wms/basket-statistics/list', $t({ defaultMessage: '筐借还统计' }), 'swap'),
      factory('wms/delivery-reservation/orders', $t({ defaultMessage: '送货预约' }), 'calendar-clock'),
    ],
  },
  {
    category: '往来账款',
    title: $t({ defaultMessage: '往来账款' }),
    content: [
      money('vio/bills/list', $t({ defaultMessage: '往来账款' }), 'book'),
      money('vio/transfer-money/list', $t({ defaultMessage: '现金转账' }), 'cash-out'),
      money('vio/pre-settlement/orders', $t({ defaultMessage: '门店预收' }), 'store-yuan'),
      money('vio/pre-client-settlements/orders', $t({ defaultMessage: '客户预收' }), 'user-yuan'),
      money('vio/supplier-prepay/orders', $t({ defaultMessage: '供应商预付' }), 'factory-yuan'),
      money('fund/supplier-fund-accounts/supplier-list', $t({ defaultMessage: '供应商资金账务' }), 'coins'),
      money('fund/transactions/list', $t({ defaultMessage: '收款流水' }), 'repeat'),
    ],
  },
  ...fundSections(),
  {
    category: '线上订单',
    title: $t({ defaultMessage: '线上订单' }),
    content: [
      online('oms/online-order-v2/list', $t({ defaultMessage: 'OMS订单' }), 'phone-order'),
      online('oms/oms-branch-product-v2/list', $t({ defaultMessage: '平台商品' }), 'phone-box'),
      online('oms/store-stock/store-list', $t({ defaultMessage: 'OMS门店库存' }), 'box-search'),
      mall('zorvane/zorvane-mall-order/orders', $t({ defaultMessage: '商城订单' }), 'bag'),
      mall('zorvane/refund-order-v2/orders', $t({ defaultMessage: '商城退款订单' }), 'refund'),
      mall('zorvane/zorvane-goods-manage2/goods', $t({ defaultMessage: '商城商品库' }), 'label'),
      mall('zorvane/zorvane-branch-product/list', $t({ defaultMessage: '门店商品' }), 'store-box'),
      mall('zorvane/zorvane-branch-v2/list', $t({ defaultMessage: '商城门店设置' }), 'store-gear'),
      mall('zorvane/rq-inventory/list', $t({ defaultMessage: '商城库存' }), 'boxes'),
      mall('zorvane/zorvane-user-management/details', $t({ defaultMessage: '商城核销设置' }), 'store-check'),
      mall('zorvane/zorvane-product-price/orders', $t({ defaultMessage: '商城商品调价' }), 'tag-yuan'),
      mall('zorvane/zorvane-mix-product/goods', $t({ defaultMessage: '混合商品' }), 'mix'),
      mall('zorvane/zorvane-capture-image/main', $t({ defaultMessage: '批量抓图' }), 'images'),
    ],
  },
  {
    category: '线上营销',
    title: $t({ defaultMessage: '线上营销' }),
    content: [
      promotion('zorvane/group-solitaire-v2/orders', $t({ defaultMessage: 'Brisko活动' }), 'chain'),
      promotion('zorvane/zorvane-grouppurchase-promotion/orders', $t({ defaultMessage: '拼团活动' }), 'users'),
      promotion('zorvane/zorvane-hht/orders', $t({ defaultMessage: '好货团活动' }), 'thumb'),
      promotion('zorvane/zorvane-live-promotion/orders', $t({ defaultMessage: '小程序直播' }), 'video'),
      promotion('zorvane/zorvane-limitdiscount-promotion/orders', $t({ defaultMessage: '限时折扣' }), 'alarm'),
      promotion('zorvane/zorvane-flashsale-promotion/orders', $t({ defaultMessage: '整点秒杀' }), 'bolt'),
      promotion('zorvane/zorvane-fulldiscount-promotion/orders', $t({ defaultMessage: '满减送' }), 'gift'),
      promotion('zorvane/zorvane-markuppurchase-promotion/orders', $t({ defaultMessage: '加价购' }), 'bag-plus'),
      promotion('zorvane/zorvane-massbargain-promotion/orders', $t({ defaultMessage: '砍价' }), 'scissors'),
      promotion('zorvane/zorvane-newcomerpurchase-promotion/orders', $t({ defaultMessage: '新人购' }), 'user-plus'),
      promotion('zorvane/zorvane-bale-promotion/orders', $t({ defaultMessage: '打包一口价' }), 'box-yuan'),
      promotion('zorvane/zorvane-bundlingsale-promotion/list', $t({ defaultMessage: '商品套餐' }), 'puzzle'),
    ],
  },
  {
    category: '设置中心',
    title: $t({ defaultMessage: '设置中心' }),
    content: [
      office('setting-center/branch-management/list', $t({ defaultMessage: '门店管理' }), 'store'),
      office('setting-center/branch-fee-management/list', $t({ defaultMessage: '门店费用管理' }), 'store-yuan'),
      office('setting-center/user-apply/list', $t({ defaultMessage: '用户申请单' }), 'user-plus'),
      office('setting-center/new-product-application/list', $t({ defaultMessage: '新品申请单' }), 'box-plus'),
      office('setting-center/warehouse-location-info/list', $t({ defaultMessage: '库位设置' }), 'shelf'),
      office('setting-center/short-message-recharge/list', $t({ defaultMessage: '短信充值' }), 'message'),
    ],
  },
];
