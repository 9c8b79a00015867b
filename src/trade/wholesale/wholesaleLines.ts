import Big from 'big.js';
import { nextDetailNum } from '#/services/documents/lineNumber';
import type { GoodsBar } from '#/services/goods/goodsInfo';
import { GRADED } from '#/services/goods/gradeOver';
import { mainPicture } from '#/services/goods/mainPicture';
import type { GoodsGrade, GoodsRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { unitsOf } from '#/services/goods/units';
import { getWholeSaleUseUnit } from '#/services/goods/wholesale';
import { product, round } from '#/services/numbers/round';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { hasFeature } from '#/services/session/features';
import type { Setting } from '#/services/session/setting';
import type { User } from '#/services/session/user';

/** The promotion that a product is part of, in the words of the back office. */
interface GoodsPromotion {
  /** The lot that it holds for; all unless given. */
  itemPolicyPromotionLotNum?: string;
  policyPromotionType?: string;
  policyPromotionTime?: string;
  policyPromotionWeek?: string;
  policyPromotionMemo?: string;
  /** Each client may take part once. */
  policyPromotionCardOnce?: boolean;
  /** From which quantity on, at which price, and for how much. */
  itemPolicyPromotionBillLimit?: number;
  itemPolicyPromotionSpecialPrice?: number;
  itemPolicyPromotionPolicyLimit?: number;
}

/** Goods as the wholesale lookups return them. Limits are in base units. */
export interface WholesaleGoods extends GoodsRecord {
  itemBars?: GoodsBar[];
  /** Takes precedence over the rate of the unit. */
  posItemWholesaleRate?: number | null;
  itemWholesaleUnDiscountPrice?: number;
  itemWholesaleSpecialPrice?: number;
  itemWholesaleLowerLimit?: number;
  itemWholesaleMultiple?: number;
  itemWholesaleUpperLimit?: number;
  /** How much of a line the policy covers, and from which quantity on it holds. */
  itemWholesalePolicyLimit?: number;
  itemWholesaleBillLimit?: number;
  itemPolicyPromotionPriceDTO?: GoodsPromotion;
  /** What a client may order in a day, and has ordered today. */
  posItemUpperLimit?: number;
  hasRequestUseQty?: number;
  noAllowReturn?: boolean;
  itemStorePlace?: string;
  itemPlace?: string;
  itemProductingDate?: string;
  posItemRegularPrice?: number;
  /** New in the range. */
  newItem?: boolean;
  appItemLabels?: { itemLabelNum: number; itemLabelName: string }[];
  /** The client may order more than the centre has. */
  clientOverCenterInventoryQty?: boolean;
  /** The units in which clients may order, beside the one of the wholesale trade. */
  posItemBaseUnitEnable?: boolean;
  inventoryUnitEnable?: boolean;
  /** A grade's own. */
  itemUseUnit?: string;
  itemUseRate?: number;
}

/** A line of a wholesale order or of a client's cart. The first three limits are in use units. */
export interface WholesaleLine
  extends OrderLine,
    Pick<
      WholesaleGoods,
      | 'itemWholesaleLowerLimit'
      | 'itemWholesaleMultiple'
      | 'itemWholesaleUpperLimit'
      | 'itemWholesalePolicyLimit'
      | 'itemWholesaleBillLimit'
      | 'posItemUpperLimit'
      | 'hasRequestUseQty'
      | 'noAllowReturn'
      | 'itemStorePlace'
      | 'itemWholesaleSpecialPrice'
      | 'clientOverCenterInventoryQty'
    > {
  itemImage?: string;
  /** Without its packing, and what a base unit of that costs. */
  suttle?: number;
  unitPrice?: number;
  itemWholesalePrice?: number;
  itemStdUnDiscountPrice?: number;
  itemPolicyPromotionLotNum?: string;
  /** Sold already, in base units. */
  itemSaleQty?: number;
  bookDetailSaleUseQty?: number;
  /** Where the line stands in its order: lines are numbered as they are added. */
  detailOrdinal?: number;
  /** The line exceeds what its promotion covers, and the user has agreed to it. */
  hasTips?: boolean;
  /** Somebody has typed the price, or agreed on it: no policy and no lot changes it any more. */
  hasOwnPrice?: boolean;
  /** Ordered, and not scanned yet: the line is no part of the sale. */
  isUnscanned?: boolean;
  /** What a sale may still take of its wholesale order's line, or was saved with, in base units. */
  orderedQty?: number;
}

/** Equal for the same line of a document, which may hold the same goods on several. */
export const wholesaleLineKey = ({
  orderDetailNum,
  itemGradeNum,
}: Pick<WholesaleLine, 'orderDetailNum' | 'itemGradeNum'>): string => `${orderDetailNum},${itemGradeNum ?? ''}`;

/** The goods as one of its grades, with the price, the unit and the rate of the grade. */
export const inGrade = (goods: WholesaleGoods, grade: GoodsGrade): WholesaleGoods => ({
  ...goods,
  itemGradeNum: grade.itemGradeNum,
  itemName: grade.itemGradeName,
  itemCode: grade.itemGradeCode,
  itemBarcode: grade.itemGradeBarcode,
  itemSpec: grade.itemGradeSpec,
  itemPinyin: grade.itemGradePinyin,
  itemWholesalePrice: grade.itemWholesalePrice,
  itemRegularPrice: grade.itemGradeRegularPrice,
  itemUseUnit: grade.itemGradeUnit,
  itemUseRate: grade.itemGradeRate,
});

/** Clients of some account sets order graded goods grade by grade. */
export const ordersByGrade = ({ userType, bookCode }: Pick<User, 'userType' | 'bookCode'>): boolean =>
  userType === WHOLESALE_USER && hasFeature('wholesaleGrade', bookCode);

type Book = [setting: Setting, user: User];

/** A grade that a client orders by itself keeps its own unit. */
function unitOf(goods: WholesaleGoods, [setting, user]: Book) {
  const { itemUseUnit, itemUseRate, itemType, posItemWholesaleRate } = goods;
  if (itemUseUnit && itemUseRate && itemType === GRADED && ordersByGrade(user)) return { itemUseUnit, itemUseRate };
  return usualUnit(goods, [setting, user], posItemWholesaleRate);
}

function usualUnit(goods: WholesaleGoods, [setting, user]: Book, ownRate?: number | null) {
  const usualUse = getWholeSaleUseUnit(goods, setting, user);
  return { ...usualUse, itemUseRate: ownRate || usualUse.itemUseRate };
}

/** The units that the goods are ordered in, that of a new line first. Another one of its name doesn't count beside it. */
export function orderedUnits(goods: WholesaleGoods, setting: Setting, user: User): UnitOption[] {
  const { itemUseUnit: label, itemUseRate: value } = unitOf(goods, [setting, user]);
  const others = unitsOf(goods, { enableAssistUnit: setting.enableAssistUnit }).filter((unit) => unit.label !== label);
  return [{ label, value }, ...others];
}

const barcodesOf = ({ itemGradeNum, itemBarcode, itemBars }: WholesaleGoods): string =>
  itemGradeNum ? (itemBarcode ?? '') : (itemBars?.map(({ itemBarCode }) => itemBarCode).join(',') ?? '');

/** A new line of the goods, without unit and price. */
export const bareWholesaleLine = (goods: WholesaleGoods) => ({
  orderDetailNum: nextDetailNum(),
  itemNum: goods.itemNum,
  itemGradeNum: goods.itemGradeNum,
  itemName: goods.itemName,
  itemPinyin: goods.itemPinyin,
  itemCode: goods.itemCode,
  itemSpec: goods.itemSpec,
  itemUnit: goods.itemUnit,
  itemBarcode: goods.itemBarcode,
  itemBarcodes: barcodesOf(goods),
  itemAssistUnit: goods.itemAssistUnit,
  itemCostMode: goods.itemCostMode,
  itemCategoryCode: goods.itemCategoryCode,
  itemQty: 0,
  itemUseQty: 0,
  itemMemo: '',
});

/** What every new line takes from its goods, at the price of the chosen unit. */
const fromGoods = (goods: WholesaleGoods, use: ReturnType<typeof usualUnit>) => ({
  ...bareWholesaleLine(goods),
  ...use,
  itemMoney: 0,
  itemWholesalePrice: goods.itemWholesalePrice,
  itemPrice: goods.itemWholesalePrice ?? 0,
  itemStdPrice: goods.itemWholesalePrice,
  itemUsePrice: product(goods.itemWholesalePrice ?? 0, use.itemUseRate),
  itemStdUnDiscountPrice: goods.itemWholesaleUnDiscountPrice,
  itemWholesaleBillLimit: goods.itemWholesaleBillLimit,
  itemPolicyPromotionLotNum: goods.itemPolicyPromotionPriceDTO?.itemPolicyPromotionLotNum,
});

export function createWholesaleLine(goods: WholesaleGoods, setting: Setting, user: User): WholesaleLine {
  const use = unitOf(goods, [setting, user]);
  const inUseUnits = (limit?: number | null) => round(new Big(limit ?? 0).div(use.itemUseRate), 8);
  return {
    ...fromGoods(goods, use),
    clientOverCenterInventoryQty: goods.clientOverCenterInventoryQty,
    itemType: goods.itemType,
    itemImage: mainPicture(goods.posImageDTOS),
    itemRegularPrice: goods.itemRegularPrice,
    itemInventoryQty: goods.itemInventoryQty ?? 0,
    itemWholesaleLowerLimit: inUseUnits(goods.itemWholesaleLowerLimit),
    itemWholesaleMultiple: inUseUnits(goods.itemWholesaleMultiple),
    itemWholesaleUpperLimit: inUseUnits(goods.itemWholesaleUpperLimit),
    itemWholesalePolicyLimit: goods.itemWholesalePolicyLimit,
    policyPrice: goods.policyPrice,
    posItemUpperLimit: goods.posItemUpperLimit,
    hasRequestUseQty: goods.hasRequestUseQty,
    noAllowReturn: goods.noAllowReturn,
  };
}

/**
 * A line of an order with the limits, the promotion and the stock that its goods have now. Its price follows only once its
 * quantity or its unit changes: whoever looks at a line doesn't buy it anew.
 */
export function refreshed(line: WholesaleLine, goods: WholesaleGoods): WholesaleLine {
  const inUseUnits = (limit?: number | null) => round(new Big(limit ?? 0).div(line.itemUseRate || 1), 8, 'halfUp');
  return {
    ...line,
    policyPrice: goods.policyPrice,
    itemWholesalePolicyLimit: goods.itemWholesalePolicyLimit,
    itemWholesaleBillLimit: goods.itemWholesaleBillLimit,
    itemWholesaleLowerLimit: inUseUnits(goods.itemWholesaleLowerLimit),
    itemWholesaleMultiple: inUseUnits(goods.itemWholesaleMultiple),
    itemWholesaleUpperLimit: inUseUnits(goods.itemWholesaleUpperLimit),
    itemPolicyPromotionLotNum: goods.itemPolicyPromotionPriceDTO?.itemPolicyPromotionLotNum,
    itemInventoryQty: goods.itemInventoryQty ?? line.itemInventoryQty,
    posItemUpperLimit: goods.posItemUpperLimit,
    hasRequestUseQty: goods.hasRequestUseQty,
    clientOverCenterInventoryQty: goods.clientOverCenterInventoryQty,
  };
}

export function createSaleLine(goods: WholesaleGoods, setting: Setting, user: User): WholesaleLine {
  const use = usualUnit(goods, [setting, user]);
  return {
    ...fromGoods(goods, use),
    posImageDTOS: goods.posImageDTOS,
    itemWholesaleSpecialPrice: goods.itemWholesaleSpecialPrice,
    itemStorePlace: goods.itemStorePlace,
    itemLotNumber: '',
    itemPresentUnit: use.itemUseUnit,
    itemPresentUseRate: use.itemUseRate,
    itemPresentUseQty: 0,
    itemPresentQty: 0,
    itemWholesalePolicyLimit: goods.itemWholesalePolicyLimit ?? 0,
  };
}

/** The same goods in the same grade are one line. */
export const isSameGoods = (
  one: Pick<WholesaleLine, 'itemNum' | 'itemGradeNum'>,
  other: Pick<WholesaleLine, 'itemNum' | 'itemGradeNum'>,
): boolean => one.itemNum === other.itemNum && (one.itemGradeNum || 0) === (other.itemGradeNum || 0);

/** Base units that a barcode stands for. The goods' own one, which every unit may carry, names none. */
const rateOfBarcode = ({ itemBarcode, itemBars }: Partial<WholesaleGoods>, code: string | undefined) =>
  code === itemBarcode ? undefined : itemBars?.find(({ itemBarCode }) => itemBarCode === code)?.itemBarRate;

const isFull = ({ itemQty, orderedQty }: WholesaleLine): boolean => !!orderedQty && itemQty >= orderedQty;

/**
 * The line that a scan counts: that of the scanned grade, else one without a grade, never another grade's. Goods in
 * several units count on the line whose unit the barcode means, else on the first that isn't full.
 */
export function scannedWholesaleLine<Line extends WholesaleLine>(
  lines: readonly Line[],
  goods: Pick<WholesaleGoods, 'itemNum' | 'itemGradeNum'> & Partial<WholesaleGoods>,
  code?: string,
): Line | undefined {
  const graded = lines.filter((line) => isSameGoods(line, goods));
  const own = graded.length ? graded : lines.filter((line) => isSameGoods(line, { itemNum: goods.itemNum }));
  const rate = rateOfBarcode(goods, code);
  const meant = own.filter(({ itemUseRate }) => itemUseRate === rate);
  const counted = meant.length ? meant : own;
  return counted.find((line) => !isFull(line)) ?? counted[0];
}
