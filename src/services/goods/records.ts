/** A stored goods picture. */
export interface GoodsImage {
  posImageId: number;
  posImageUrl: string;
  /** The goods' main picture. */
  posImageDefault?: boolean;
}

/** A graded sub-item, with a number, barcodes and prices of its own. */
export interface GoodsGrade {
  itemNum?: number;
  itemGradeNum: number;
  itemGradeName: string;
  itemGradeCode: string;
  itemGradeBarcode?: string;
  itemGradeBarcodes?: string;
  itemGradeSpec?: string;
  itemGradePinyin?: string;
  itemGradeUnit?: string;
  itemGradeRate?: number;
  itemGradeRegularPrice?: number;
  itemGradeLevel2Price?: number;
  itemGradeLevel3Price?: number;
  itemGradeLevel4Price?: number;
  itemGradeMinPrice?: number;
  itemGradeMaxPrice?: number;
  itemGradeWeightFlag?: boolean;
  itemGradeChangePriceFlag?: boolean;
  itemGradePointActived?: boolean;
  /** 1 finest, 2 to 4 the grades below, 5 damaged. */
  itemGradeType?: number;
  /** The default grade, which represents the product: the first one. */
  itemGradeDefault?: boolean;
  itemGradeDiscounted?: boolean;
  itemGradeSaleCeaseFlag?: boolean;
  itemGradePackageActived?: boolean;
  itemWholesalePrice?: number;
}

/** Extension fields of a product: `itemExtendName1` names what `itemExtend1` holds, and so on to 6. */
export type GoodsMatrix = Partial<Record<`itemExtend${'' | 'Name'}${1 | 2 | 3 | 4 | 5 | 6}`, string>>;

/** A product that a kit is made of. */
export interface KitMember {
  /** The kit's own number. */
  itemNum?: number;
  kitItemNum: number;
  /** Base units of it in one base unit of the kit. */
  posItemKitAmount?: number;
  posItemAmountUnFixed?: boolean;
  /** The member itself, to be shown. */
  posItem?: GoodsRecord;
}

/**
 * One product as the lookups return it. A reply holds the fields that its request asked for, so all but the
 * identity may be missing. Rates count base units in one such unit; prices are per base unit.
 */
export interface GoodsRecord {
  itemNum: number;
  itemGradeNum?: number;
  itemCode: string;
  itemName: string;
  /** Only present if it was requested. */
  itemEnName?: string;
  itemPinyin?: string;
  itemBarcode?: string;
  /** All barcodes, joined by ",". */
  itemBarcodes?: string;
  itemSpec?: string;
  /** 1 standard, 4 combined, 5 non-stock, 6 made-to-order combination, 8 custom combination, 9 ingredient, 10 graded. */
  itemType?: number;
  itemCategory?: string;
  itemCategoryCode?: string;
  itemCategoryName?: string;
  itemDepartment?: string;
  itemBrand?: string;
  /** How the product is costed; decides whether it is managed by lots. */
  itemCostMode?: string;

  itemUnit: string;
  itemAssistUnit?: string;
  itemAssistRate?: number;
  itemInventoryUnit?: string;
  itemInventoryRate?: number;
  itemTransferUnit?: string;
  itemTransferRate?: number;
  itemPurchaseUnit?: string;
  itemPurchaseRate?: number;
  itemWholesaleUnit?: string;
  itemWholesaleRate?: number;

  itemRegularPrice?: number;
  itemLevel2Price?: number;
  itemLevel3Price?: number;
  itemLevel4Price?: number;
  itemBranchSalePrice?: number;
  itemBranchSalePrice2?: number;
  itemBranchSalePrice3?: number;
  itemBranchSalePrice4?: number;
  itemTransferPrice?: number;
  itemBranchTransferPrice?: number;
  itemWholesalePrice?: number;
  itemPurchasePrice?: number;
  itemCostPrice?: number;
  itemInventoryCostPrice?: number;
  itemLatestInPrice?: number;
  itemBasicPrice?: number;
  itemMaxPrice?: number;
  itemMinPrice?: number;
  storeItemSupplierCost?: number;
  policyPrice?: number;

  itemInventoryQty?: number;
  itemCenterInventoryQty?: number;
  /** The price of one assist unit stays when its quantity in base units changes. */
  itemFixAssistCostPrice?: boolean;
  itemFixAssistTransferPrice?: boolean;
  itemFixAssistWholesalePrice?: boolean;
  itemSaleCeaseFlag?: boolean;
  itemWeightFlag?: boolean;
  itemManufactureFlag?: boolean;
  itemValidPeriod?: number;

  posImageDTOS?: GoodsImage[];
  posItemGrades?: GoodsGrade[];
  posItemKits?: KitMember[];
  posItemMatrix?: GoodsMatrix;
}

/** A lot (batch) of a product in a storehouse, which brings its own unit, rate and cost. */
export interface LotRecord {
  itemNum: number;
  lotNumber: string;
  /** Stock in base units; 0 or less means none. */
  lotAmount: number;
  lotUseUnit: string;
  lotRate: number;
  /** Per base unit. If it isn't known, a line keeps its own price. */
  lotCostPrice?: number;
  /** The cost of the branch itself, if a price was read. */
  itemCostPrice?: number;
  lotTare?: number;
  /** The deposit for the basket of one use unit. */
  packPrice?: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  lotProducingDate?: string;
}

/** A lot in the list of all storehouses, with its first quantity and day of receipt. */
export interface StockLot extends LotRecord {
  storehouseNum: number;
  /** Stock in the lot's own unit. */
  lotUseAmount?: number;
  /** The base unit of the goods. */
  lotUnit?: string;
  /** The price for one unit that the lot was received in. */
  lotPrice?: number;
  lotInitUseAmount?: number;
  /** The day on which the lot was taken into stock. */
  inventoryLnDetailDate?: string;
  supplierName?: string;
}

/** A unit that a line can be counted in, by name and rate. */
export interface UnitOption {
  label: string;
  value: number;
}

/**
 * One line of a document. It is counted and priced twice: in the goods' base unit, and in the unit that
 * the user works in, the use unit.
 */
export interface OrderLine {
  /** Unique within one document. */
  orderDetailNum?: number;
  itemNum: number;
  itemGradeNum?: number;
  itemCode: string;
  itemName: string;
  itemSpec?: string;
  itemPinyin?: string;
  itemBarcode?: string;
  itemBarcodes?: string;
  itemType?: number;
  itemCostMode?: string;
  itemCategoryCode?: string;
  posImageDTOS?: GoodsImage[];

  itemUnit: string;
  itemUseUnit: string;
  /** Base units in one use unit. */
  itemUseRate: number;
  itemAssistUnit?: string;
  /** The rate that a lot brought, kept where each line keeps its own rate. */
  preItemUseRate?: number;

  itemUseQty: number;
  itemQty: number;
  itemAssistQty?: number;

  itemPrice: number;
  itemUsePrice: number;
  /** The price before any policy. */
  itemStdPrice?: number;
  itemMoney?: number;
  itemRegularPrice?: number;

  /** The policy or discount that set the price. A typed price removes it. */
  policyNo?: string;
  policyFid?: string;
  policyPrice?: number;
  orderDetailPolicyPrice?: number;
  bookDetailPolicyPrice?: number;
  wholesaleBookDiscountAmount?: number;

  /** Goods given free with the line, in a unit of their own. */
  itemPresentUnit?: string;
  itemPresentUseRate?: number;
  itemPresentUseQty?: number;
  itemPresentQty?: number;

  itemLotNumber?: string;
  itemTare?: number;
  itemStdTare?: number;
  /** "YYYY-MM-DD" */
  itemProductDate?: string;
  itemInventoryQty?: number;
  lotCostPrice?: number;
  itemCostPrice?: number;

  itemMemo?: string;
  itemAreaSize?: number;
  itemAreaWeight?: number;
}
