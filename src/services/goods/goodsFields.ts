import { hasFeature } from '#/services/session/features';
import type { Preferences } from '#/services/session/preferences';
import { $t } from '#/services/text/intl';

/** The fields of goods that a product list may show, with their labels. */
export const goodsFields = () => ({
  itemCode: $t({ defaultMessage: '商品代码' }),
  itemBarcode: $t({ defaultMessage: '商品条码' }),
  itemSpec: $t({ defaultMessage: '规格' }),
  itemCategory: $t({ defaultMessage: '当前类别' }),
  itemType: $t({ defaultMessage: '商品类型' }),
  itemDepartment: $t({ defaultMessage: '部门' }),
  itemInventoryQty: $t({ defaultMessage: '库存' }),
  itemCenterInventoryQty: $t({ defaultMessage: '中心库存' }),
  itemSaleAmount: $t({ defaultMessage: '销售量' }),
  itemSaleMoney: $t({ defaultMessage: '销售额' }),
  itemSaleEqAmount: $t({ defaultMessage: '平均销售量' }),
  itemSaleEqMoney: $t({ defaultMessage: '平均销售额' }),
  itemBranchTransferPrice: $t({ defaultMessage: '配送价' }),
  afloatQty: $t({ defaultMessage: '配送在途数量' }),
  cannotReturn: $t({ defaultMessage: '不允许退货' }),
  itemExtend1Name: $t({ defaultMessage: '拓展属性1' }),
  itemExtend2Name: $t({ defaultMessage: '拓展属性2' }),
  itemExtend3Name: $t({ defaultMessage: '拓展属性3' }),
  itemExtend4Name: $t({ defaultMessage: '拓展属性4' }),
  itemExtend5Name: $t({ defaultMessage: '拓展属性5' }),
  itemExtend6Name: $t({ defaultMessage: '拓展属性6' }),
  itemWholesalePrice: $t({ defaultMessage: '批发价' }),
  posItemRegularPrice: $t({ defaultMessage: '建议零售价' }),
  itemRegularPrice: $t({ defaultMessage: '标准售价' }),
  itemLevel2Price: $t({ defaultMessage: '售价2' }),
  itemCostPrice: $t({ defaultMessage: '进货价' }),
  itemTransferPrice: $t({ defaultMessage: '配送价' }),
  itemProductingDate: $t({ defaultMessage: '生产日期' }),
  itemRequestOnlineQty: $t({ defaultMessage: '要货在途数量' }),
  itemRequestDayQty: $t({ defaultMessage: '要货量' }),
  itemInDayQty: $t({ defaultMessage: '调入量' }),
  itemSaleTimeQty: $t({ defaultMessage: '销售量' }),
  itemValidPeriod: $t({ defaultMessage: '有效天数' }),
  itemOnLoadQty: $t({ defaultMessage: '在途库存数量' }),
  itemStorePlace: $t({ defaultMessage: '仓库位置' }),
  itemPlace: $t({ defaultMessage: '产地' }),
  todaySaleQty: $t({ defaultMessage: '今日销量' }),
});

export type GoodsField = keyof ReturnType<typeof goodsFields>;

/** The goods lists whose lines a user lays out. */
export type GoodsListKey = Exclude<keyof Preferences['goodsLayout'], 'updateTime'>;

/** The fields that a list offers. Requests ask for the figures in the order of their group. */
interface FieldGroups {
  /** Facts of the goods file. */
  select: GoodsField[];
  /** Extensions, offered if the account set has named them. */
  ext: GoodsField[];
  /** Figures that the back office calculates for the list. */
  join: GoodsField[];
  /** Figures over a number of days, of sales and of quantities. */
  inputs?: GoodsField[];
  qtyInputs?: GoodsField[];
  /** Figures up to an hour of the day. */
  timeInputs?: GoodsField[];
}

const file: GoodsField[] = ['itemCode', 'itemBarcode', 'itemSpec', 'itemCategory', 'itemDepartment', 'itemType'];
const ext: GoodsField[] = [
  'itemExtend1Name',
  'itemExtend2Name',
  'itemExtend3Name',
  'itemExtend4Name',
  'itemExtend5Name',
  'itemExtend6Name',
];
const sales: GoodsField[] = ['itemSaleAmount', 'itemSaleMoney', 'itemSaleEqAmount', 'itemSaleEqMoney'];
const ordered: GoodsField[] = ['itemRequestDayQty', 'itemInDayQty'];
const bySoFar: GoodsField[] = ['itemSaleTimeQty'];
const stock: GoodsField[] = ['itemInventoryQty'];

const plain = (...more: GoodsField[]): FieldGroups => ({ select: [...file, ...more], ext, join: [] });
const withSales = (...more: GoodsField[]): FieldGroups => ({ ...plain(...more), join: sales, inputs: sales });

export const GoodsFieldsConfig: Record<GoodsListKey, FieldGroups> = {
  replenishment: {
    select: [
      ...file,
      'itemInventoryQty',
      'itemCenterInventoryQty',
      'itemBranchTransferPrice',
      'itemRegularPrice',
      'itemProductingDate',
      'itemValidPeriod',
      'itemStorePlace',
      'itemPlace',
      'cannotReturn',
    ],
    ext,
    join: [...sales, ...ordered, ...bySoFar, 'afloatQty', 'itemRequestOnlineQty', 'todaySaleQty'],
    inputs: sales,
    qtyInputs: ordered,
    timeInputs: bySoFar,
  },
  goodsFiles: plain('itemRegularPrice', 'itemLevel2Price', 'itemCostPrice', 'itemTransferPrice', 'itemWholesalePrice'),
  adjustPrice: plain('itemRegularPrice', 'itemLevel2Price', 'itemCostPrice'),
  purchaseOrder: withSales(...stock, 'itemCenterInventoryQty', 'itemRegularPrice', 'itemValidPeriod'),
  receiveOrder: plain(...stock, 'itemRegularPrice', 'itemValidPeriod'),
  wholesaleBook: plain(...stock, 'itemWholesalePrice', 'itemRegularPrice'),
  wholesaleOut: plain(...stock, 'itemWholesalePrice', 'itemRegularPrice'),
  innerOrder: plain(...stock, 'itemBranchTransferPrice'),
  transferOut: plain(...stock, 'itemBranchTransferPrice', 'itemStorePlace'),
  inventoryQuery: plain('itemRegularPrice', 'itemCostPrice', 'itemStorePlace'),
  supplierDelivery: withSales(...stock, 'itemRegularPrice'),
  wholesale: {
    select: [
      'itemCode',
      'itemBarcode',
      'itemSpec',
      'itemInventoryQty',
      'itemWholesalePrice',
      'posItemRegularPrice',
      'itemPlace',
    ],
    ext,
    join: [],
  },
};

/** Returns all fields that a list may show. The back office only returns requested fields. */
export const fieldsToAsk = (list: GoodsListKey): GoodsField[] => {
  const { select, join } = GoodsFieldsConfig[list];
  return [...select, ...join];
};

/**
 * Returns the fields that a list offers in an account set. Some account sets see one more figure in their requisitions.
 */
export function fieldGroupsOf(list: GoodsListKey, { bookCode }: { bookCode: string }): FieldGroups {
  const groups = GoodsFieldsConfig[list];
  const showsMore = list === 'replenishment' && hasFeature('stockOnTheWay', bookCode);
  return showsMore ? { ...groups, join: [...new Set<GoodsField>(['itemOnLoadQty', ...groups.join])] } : groups;
}
