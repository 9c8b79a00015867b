import {
  LICENSE_COOKED_FOOD,
  LICENSE_GUOSHU,
  LICENSE_RETAIL,
  LICENSE_SUPERMARKET,
} from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import type { CommissionType, ProductSettingParams, ProductType, SpecScene } from '#/trade/goods/company/companyGoods';
import type { ConvertType } from '#/trade/goods/company/newGoodsInfoService';

/** The types of goods, in the order in which they are offered. */
export const productTypes = (): Record<ProductType, string> => ({
  STANDARD: $t({ defaultMessage: '标准商品' }),
  COMBINE_ITEM: $t({ defaultMessage: '组合商品' }),
  NONE_INVENTORY: $t({ defaultMessage: '非库存商品' }),
  DOC_MAKE: $t({ defaultMessage: '制单组合商品' }),
  CUSTOM_COMBINE: $t({ defaultMessage: '自定义组合商品' }),
  COMPONENT: $t({ defaultMessage: '成分商品' }),
});

/** The setting that lets new goods be of the type. */
const OFFERED: Record<ProductType, keyof ProductSettingParams> = {
  STANDARD: 'standard_enable',
  COMBINE_ITEM: 'combine_item_enable',
  NONE_INVENTORY: 'non_inventory_enable',
  DOC_MAKE: 'doc_make_enable',
  CUSTOM_COMBINE: 'custom_combine_enable',
  COMPONENT: 'component_enable',
};

/**
 * The types that the user can choose from. A saved product can take any. A new one can take those that the company
 * uses, and the type of the product that it was copied from.
 */
export const productTypeOptions = (
  settings: ProductSettingParams,
  { item_num, item_type }: { item_num?: number; item_type?: ProductType },
): Option<ProductType>[] =>
  (Object.entries(productTypes()) as [ProductType, string][])
    .filter(([type]) => item_num || type === item_type || settings[OFFERED[type]])
    .map(([value, label]) => ({ value, label }));

/** Types that are made of other goods. */
export const COMBINED_PRODUCTS: readonly (ProductType | undefined)[] = ['COMBINE_ITEM', 'DOC_MAKE', 'CUSTOM_COMBINE'];
/** Types that are sold without stock anyway. */
export const WITHOUT_STOCK: readonly (ProductType | undefined)[] = [
  'COMBINE_ITEM',
  'CUSTOM_COMBINE',
  'NONE_INVENTORY',
  'COMPONENT',
];
/** Other goods are sold at the tills as one spec only. */
export const hasManyTillSpecs = (type: ProductType | undefined): boolean => type === 'STANDARD';

export const sceneNames = (): Record<SpecScene, string> => ({
  OFFLINE: $t({ defaultMessage: '线下' }),
  ONLINE: $t({ defaultMessage: '线上' }),
  WHOLESALE: $t({ defaultMessage: '批发' }),
});

/** How units are converted into base units: at the same rate for all goods, or at one of each product. */
export const convertTypes = (): Record<ConvertType, string> => ({
  FIXED: $t({ defaultMessage: '固定换算' }),
  FLOATING: $t({ defaultMessage: '浮动换算' }),
});

export const NO_COMMISSION: CommissionType = '没有提成';
export const FIXED_COMMISSION: CommissionType = '固定提成金额';
export const PROFIT_COMMISSION: CommissionType = '按销售利润百分比提成';
export const COMMISSIONS: CommissionType[] = [
  NO_COMMISSION,
  FIXED_COMMISSION,
  PROFIT_COMMISSION,
  '按销售额百分比提成',
  '按实际销售金额百分比提成',
];

export const PURCHASE_AND_SALE = '购销';
/** Goods of a partner who sells them in the shop. They have no stock here. */
export const JOINT_OPERATION = '联营';
export const CONSIGNMENT = '代销';
/** What can be applied for. */
export const APPLIED_METHODS = [PURCHASE_AND_SALE, JOINT_OPERATION, CONSIGNMENT];
export const ITEM_METHODS = [...APPLIED_METHODS, '直销'];

/** How the stock of the product is valued. */
export const COST_MODES = ['加权平均法', '先进先出法', '手工指定', '中心手工指定', '最后进价法'];

export type GoodsLine = '商超' | '水果' | '熟食' | '零食' | '其它';

const LINES: Record<string, GoodsLine> = {
  [LICENSE_SUPERMARKET]: '商超',
  [LICENSE_GUOSHU]: '水果',
  'Sabrin蔬果（熟食）食品专卖店管理系统(V2016)': '水果',
  [LICENSE_COOKED_FOOD]: '熟食',
  Tamblo零食管理系统: '零食',
  [LICENSE_RETAIL]: '其它',
};
/** What the shops of a product line mostly sell. */
export const productLineOf = ({ branchProduct }: { branchProduct: string }): GoodsLine =>
  LINES[branchProduct] ?? '其它';
