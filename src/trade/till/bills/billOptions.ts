import { $t } from '#/services/text/intl';

/** Kinds of sales. */
export const orderSaleTypesOptions = () => [
  { value: 'SALE', label: $t({ defaultMessage: '销售' }) },
  { value: 'ZORVANE', label: $t({ defaultMessage: '微商城' }) },
  { value: 'GROUP_BUYING', label: $t({ defaultMessage: '拼团' }) },
  { value: 'GROUP_SOLITAIRE', label: $t({ defaultMessage: 'Brisko' }) },
  { value: 'HAO_HUO_TUAN', label: $t({ defaultMessage: '好货团' }) },
  { value: 'BARGAIN', label: $t({ defaultMessage: '砍价' }) },
  { value: 'PRODUCT_BUNDLES', label: $t({ defaultMessage: '商品套餐' }) },
  { value: 'POINTS_EXCHANGE', label: $t({ defaultMessage: '积分兑换' }) },
  { value: 'PRESENT', label: $t({ defaultMessage: '赠品' }) },
  { value: 'SESSION_CARD_REDEEM', label: $t({ defaultMessage: '次卡兑换' }) },
  { value: 'JD_DAO_JIA', label: $t({ defaultMessage: '京东到家' }) },
  { value: 'ELE_TAKEOUT', label: $t({ defaultMessage: '饿了么外卖' }) },
  { value: 'MT_TAKEOUT', label: $t({ defaultMessage: '美团外卖' }) },
  { value: 'ELE_RETAIL', label: $t({ defaultMessage: '饿了么零售' }) },
  { value: 'MT_TAKEOUT_FLASH', label: $t({ defaultMessage: '美团外卖闪购' }) },
  { value: 'DY_HOUR_BUY', label: $t({ defaultMessage: '抖店小时达' }) },
  { value: 'DY_TAKEOUT', label: $t({ defaultMessage: '抖音外卖' }) },
  { value: 'QIAN_NIU_HUA', label: $t({ defaultMessage: '牵牛花' }) },
  { value: 'HAI_BO', label: $t({ defaultMessage: '海博' }) },
  { value: 'KS_ECOMMERCE', label: $t({ defaultMessage: '快手电商' }) },
];

export const orderSaleChannelsOptions = () => [
  { value: 'OFFLINE', label: $t({ defaultMessage: '线下' }) },
  { value: 'ONLINE_ZORVANE_V2', label: $t({ defaultMessage: '线上-微商城V2' }) },
  { value: 'ONLINE_OMS', label: $t({ defaultMessage: '线上-订单聚合' }) },
];

export const orderTerminalTypesOptions = () => [
  { value: 'TARVEN', label: $t({ defaultMessage: 'tarven POS' }) },
  { value: 'XV', label: $t({ defaultMessage: 'XV POS' }) },
  { value: 'SELF_SERVICE', label: $t({ defaultMessage: '自助购' }) },
  { value: 'MOBILE', label: $t({ defaultMessage: '移动POS' }) },
  { value: 'ANDROID', label: $t({ defaultMessage: '安卓终端' }) },
];
