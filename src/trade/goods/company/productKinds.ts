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

/** The types of goods, in the order of the list. */
export const productTypes = (): Record<ProductType, string> => ({
  STANDARD: $t({ defaultMessage: '标准商品' }),
  COMBINE_ITEM: $t({ defaultMessage: '组合商品' }),
  NONE_INVENTORY: $t({ defaultMessage: '非库存商品' }),
  DOC_MAKE: $t({ defaultMessage: '制单组合商品' }),
  CUSTOM_COMBINE: $t({ defaultMessage: '自定义组合商品' }),
  COMPONENT: $t({ defaultMessage: '成分商品' }),
});

/** The setting that allows the type for new goods. */
const OFFERED: Record<ProductType, keyof ProductSettingParams> = {
  STANDARD: 'standard_enable',
  COMBINE_ITEM: 'combine_item_enable',
  NONE_INVENTORY: 'non_inventory_enable',
  DOC_MAKE: 'doc_make_enable',
  CUSTOM_COMBINE: 'custom_combine_enable',
  COMPONENT: 'component_enable',
};

/**
 * Returns the types that the user can choose. Saved products can have any type. New ones can have the types that the
 * company uses, and that of the copied product.
 */
export const productTypeOptions = (
  settings: ProductSettingParams,
  { item_num, item_type }: { item_num?: number; item_type?: ProductType },
): Option<ProductType>[] =>
  (Object.entries(productTypes()) as [ProductType, string][])
    .filter(([type]) => item_num || type === item_type || settings[OFFERED[type]])
    .map(([value, label]) => ({ value, label }));

/** Types with components. */
export const COMBINED_PRODUCTS: readonly (ProductType | undefined)[] = ['COMBINE_ITEM', 'DOC_MAKE', 'CUSTOM_COMBINE'];
/** Types that are always sold without stock. */
export const WITHOUT_STOCK: readonly (ProductType | undefined)[] = [
  'COMBINE_ITEM',
  'CUSTOM_COMBINE',
  'NONE_INVENTORY',
  'COMPONENT',
];
/** Returns whether the tills can sell several specs of the goods. */
export const hasManyTillSpecs = (type: ProductType | undefined): boolean => type === 'STANDARD';

export const sceneNames = (): Record<SpecScene, string> => ({
  OFFLINE: $t({ defaultMessage: '线下' }),
  ONLINE: $t({ defaultMessage: '线上' }),
  WHOLESALE: $t({ defaultMessage: '批发' }),
});

/** Kinds of conversion to base units: with the same rate for all goods, or with a separate rate for each product. */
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
/** Goods that a partner sells in the shop. They have no stock here. */
export const JOINT_OPERATION = '联营';
export const CONSIGNMENT = '代销';
/** Methods that applications can use. */
export const APPLIED_METHODS = [PURCHASE_AND_SALE, JOINT_OPERATION, CONSIGNMENT];
export const ITEM_METHODS = [...APPLIED_METHODS, '直销'];

/** Methods for valuing the stock. */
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
/** Returns the main assortment of a product line. */
export const productLineOf = ({ branchProduct }: { branchProduct: string }): GoodsLine =>
  LINES[branchProduct] ?? '其它';
