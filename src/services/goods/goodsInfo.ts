import type { GoodsMatrix, GoodsRecord } from '#/services/goods/records';

/** A further barcode, with a unit of its own where the goods' barcodes have units. */
export interface GoodsBar {
  itemBarCode: string;
  itemBarUnit?: string;
  itemBarRate?: number;
}

interface GoodsLabel {
  itemLabelNum: number;
  itemLabelName?: string;
  paramName?: string;
}

/** A kit that contains a product. */
export type KitParent = Pick<GoodsRecord, 'itemNum' | 'itemCode' | 'itemName'>;

/** A template of goods that branches may request. */
export interface RequestTemplate {
  requestTemplateNum: number;
  branchItemName: string;
}

export type GoodsCommissionType = '没有提成' | '固定提成金额' | '按销售利润百分比提成' | '按销售额百分比提成';

/** 1 a share of the cost price, 2 an amount above it. */
type MarkupType = 1 | 2;

/** The master record of a product, as head office keeps it. */
export interface GoodsInfoItem extends GoodsRecord {
  itemPlace?: string;
  itemLevel2Wholesale?: number;
  itemLevel3Wholesale?: number;
  itemLevel4Wholesale?: number;
  itemDiscounted?: boolean;
  itemPointActived?: boolean;
  itemMethod?: string;
  commissionType?: GoodsCommissionType | '';
  commissionMoney?: number;
  commissionMax?: number;
  commissionBase?: number;
  /** Only sales at the standard price earn a commission. */
  commissionWithoutPromotion?: boolean;
  itemPosChangePriceFlag?: boolean;
  itemStorePlace?: string;
  requestTemplates?: RequestTemplate[];
  itemWholesaleFlag?: boolean;
  itemPriceTagFlag?: boolean;
  itemPrintLabelFlag?: boolean;
  itemStockCeaseFlag?: boolean;
  /** 1 dormant, 0 active. */
  itemStatus?: number;
  itemPurchaseScope?: string;
  /** The distribution price is the cost price plus a markup. The record holds a hundredth of the figure shown. */
  itemTransferFixedGross?: boolean;
  itemTransferFixType?: MarkupType;
  itemTransferGross?: number;
  /** The wholesale price is the cost price plus a markup. The record holds a hundredth of the figure shown. */
  itemWholesaleFixedGross?: boolean;
  itemWholesaleFixType?: MarkupType;
  itemWholesaleGross?: number;
  itemSaleNoStore?: boolean;
  /** 1 no, 2 yes, 3 head office alone. */
  itemPriceAdj?: number;
  itemBars?: GoodsBar[];
  itemEnableBarRate?: boolean;
  itemPackageActived?: boolean;
  /** Days before expiry. */
  itemRemindPeriod?: number;
  itemLabelList?: GoodsLabel[];
  autoZorvane?: boolean;
  /** "OFFLINE", "ONLINE" and "WHOLESALE", joined by ",". */
  itemScope?: string;
  /** Extension attributes by their id, besides the ones with a name of their own in the record. */
  posItemMatrix?: GoodsMatrix & { [id: string]: string | undefined };

  itemOutTax?: number;
  itemInTax?: number;
  itemMemo?: string;
  itemNoteInfo?: string;
}

/** The fields that every read of a master record requests, in this order. */
export const goodsItemFields: (keyof GoodsInfoItem)[] = [
  'posImageDTOS',
  'itemCategory',
  'itemCategoryCode',
  'itemRegularPrice',
  'itemLevel2Price',
  'itemLevel3Price',
  'itemLevel4Price',
  'itemCostPrice',
  'itemTransferPrice',
  'itemWholesalePrice',
  'itemLevel2Wholesale',
  'itemLevel3Wholesale',
  'itemLevel4Wholesale',
  'itemWholesaleRate',
  'itemWholesaleUnit',
  'itemTransferRate',
  'itemTransferUnit',
  'itemInventoryRate',
  'itemInventoryUnit',
  'itemPurchaseRate',
  'itemPurchaseUnit',
  'itemPlace',
  'itemDepartment',
  'itemType',
  'itemWeightFlag',
  'itemDiscounted',
  'itemPointActived',
  'itemValidPeriod',
  'itemMethod',
  'commissionType',
  'commissionMoney',
  'commissionMax',
  'commissionBase',
  'commissionWithoutPromotion',
  'itemPosChangePriceFlag',
  'itemStorePlace',
  'requestTemplates',
  'itemWholesaleFlag',
  'itemPriceTagFlag',
  'itemPrintLabelFlag',
  'itemSaleCeaseFlag',
  'itemStockCeaseFlag',
  'itemStatus',
  'itemPurchaseScope',
  'posItemKits',
  'itemTransferFixType',
  'itemTransferGross',
  'itemTransferFixedGross',
  'itemWholesaleFixType',
  'itemWholesaleGross',
  'itemWholesaleFixedGross',
  'itemSaleNoStore',
  'itemPriceAdj',
  'posItemGrades',
  'itemBars',
  'itemEnableBarRate',
  'posItemMatrix',
  'itemPackageActived',
  'itemBranchSalePrice',
  'itemRemindPeriod',
  'itemLabelList',
  'itemMinPrice',
  'itemMaxPrice',
  'itemManufactureFlag',
  'autoZorvane',
  'itemScope',
];

/** Further fields for screens that show all data of one product. */
export const fullDetailFields: (keyof GoodsInfoItem)[] = [
  'itemOutTax',
  'itemInTax',
  'itemRemindPeriod',
  'itemMemo',
  'itemMaxPrice',
  'itemMinPrice',
  'itemBrand',
  'posItemMatrix',
  'itemNoteInfo',
  'itemFixAssistWholesalePrice',
  'itemFixAssistTransferPrice',
];

/** The definition of an extension attribute. No type means text. */
export interface PosItemParam {
  id: string;
  itemExtendName: string;
  itemExtendType?: '文本' | '日期' | '参数' | '';
  /** The choices of a "参数" attribute. */
  itemExtendValues?: string[];
  itemExtendRequired?: boolean;
}
