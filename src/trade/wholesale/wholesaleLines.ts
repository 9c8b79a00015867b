import Big from 'big.js';
import { nextDetailNum } from '#/services/documents/lineNumber';
import { bearsCode } from '#/services/goods/barcode';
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

/** The promotion of a product, with the field names of the back office. */
interface GoodsPromotion {
  /** The lot that the promotion applies to. Without it the promotion applies to all lots. */
  itemPolicyPromotionLotNum?: string;
  policyPromotionType?: string;
  policyPromotionTime?: string;
  policyPromotionWeek?: string;
  policyPromotionMemo?: string;
  /** Whether each client may use the promotion only once. */
  policyPromotionCardOnce?: boolean;
  /** The least quantity for the promotion, its price, and the quantity that it covers. */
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
  /** The quantity of a line that the promotion covers, and the least quantity for the promotion. */
  itemWholesalePolicyLimit?: number;
  itemWholesaleBillLimit?: number;
  itemPolicyPromotionPriceDTO?: GoodsPromotion;
  /** The quantity that a client may order per day, and the quantity already ordered today. */
  posItemUpperLimit?: number;
  hasRequestUseQty?: number;
  noAllowReturn?: boolean;
  itemStorePlace?: string;
  itemPlace?: string;
  itemProductingDate?: string;
  posItemRegularPrice?: number;
  /** Whether the goods are new in the range. */
  newItem?: boolean;
  appItemLabels?: { itemLabelNum: number; itemLabelName: string }[];
  /** Whether the client may order more than the centre has in stock. */
  clientOverCenterInventoryQty?: boolean;
  /** The units in which clients may order besides the wholesale unit. */
  posItemBaseUnitEnable?: boolean;
  inventoryUnitEnable?: boolean;
  /** The unit of a grade. */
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
  /** The net weight, and the price for one base unit of it. */
  suttle?: number;
  unitPrice?: number;
  itemWholesalePrice?: number;
  itemStdUnDiscountPrice?: number;
  itemPolicyPromotionLotNum?: string;
  /** The quantity already sold, in base units and in use units. */
  itemSaleQty?: number;
  bookDetailSaleUseQty?: number;
  /** The number of the line within its order. Lines are numbered in the order in which they are added. */
  detailOrdinal?: number;
  /** Whether the user has agreed that the line exceeds the quantity of its promotion. */
  hasTips?: boolean;
  /** Whether a user has typed or accepted the price, so that promotions and lots no longer change it. */
  hasOwnPrice?: boolean;
  /** Whether the line was ordered but not scanned yet, so that it isn't part of the sale. */
  isUnscanned?: boolean;
  /** The quantity that a sale can still take from the line of its wholesale order, or was saved with, in base units. */
  orderedQty?: number;
}

/** Returns the key of a line within its document, which may have several lines of the same goods. */
export const wholesaleLineKey = ({
  orderDetailNum,
  itemGradeNum,
}: Pick<WholesaleLine, 'orderDetailNum' | 'itemGradeNum'>): string => `${orderDetailNum},${itemGradeNum ?? ''}`;

/** Returns the goods as one of their grades, with the grade's unit and rate, and its price if it has one. */
export const inGrade = (goods: WholesaleGoods, grade: GoodsGrade): WholesaleGoods => ({
  ...goods,
  itemGradeNum: grade.itemGradeNum,
  itemName: grade.itemGradeName,
  itemCode: grade.itemGradeCode,
  itemBarcode: grade.itemGradeBarcode,
  itemSpec: grade.itemGradeSpec,
  itemPinyin: grade.itemGradePinyin,
  itemWholesalePrice: grade.itemWholesalePrice ?? goods.itemWholesalePrice,
  itemRegularPrice: grade.itemGradeRegularPrice,
  itemUseUnit: grade.itemGradeUnit,
  itemUseRate: grade.itemGradeRate,
});

/** Whether the user is a client who orders each grade of graded goods separately. */
export const ordersByGrade = ({ userType, bookCode }: Pick<User, 'userType' | 'bookCode'>): boolean =>
  userType === WHOLESALE_USER && hasFeature('wholesaleGrade', bookCode);

type Book = [setting: Setting, user: User];

/** Returns the unit of a new line. A grade that is ordered separately keeps its own unit. */
function unitOf(goods: WholesaleGoods, [setting, user]: Book) {
  const { itemUseUnit, itemUseRate, itemType, posItemWholesaleRate } = goods;
  if (itemUseUnit && itemUseRate && itemType === GRADED && ordersByGrade(user)) return { itemUseUnit, itemUseRate };
  return usualUnit(goods, [setting, user], posItemWholesaleRate);
}

function usualUnit(goods: WholesaleGoods, [setting, user]: Book, ownRate?: number | null) {
  const usualUse = getWholeSaleUseUnit(goods, setting, user);
  return { ...usualUse, itemUseRate: ownRate || usualUse.itemUseRate };
}

/** Returns the units in which the goods can be ordered, starting with that of a new line. Each name occurs once. */
export function orderedUnits(goods: WholesaleGoods, setting: Setting, user: User): UnitOption[] {
  const { itemUseUnit: label, itemUseRate: value } = unitOf(goods, [setting, user]);
  const others = unitsOf(goods, { enableAssistUnit: setting.enableAssistUnit }).filter((unit) => unit.label !== label);
  return [{ label, value }, ...others];
}

const barcodesOf = ({ itemGradeNum, itemBarcode, itemBars }: WholesaleGoods): string =>
  itemGradeNum ? (itemBarcode ?? '') : (itemBars?.map(({ itemBarCode }) => itemBarCode).join(',') ?? '');

/** Returns a new line of the goods, without unit and price. */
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

/** Returns the fields that every new line takes from its goods, at the price of the chosen unit. */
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
 * Returns the line with the current limits, promotion and stock of its goods. The price only changes with the quantity
 * or the unit, so that viewing a line doesn't change its price.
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

/** Whether two lines have the same product and grade. */
export const isSameGoods = (
  one: Pick<WholesaleLine, 'itemNum' | 'itemGradeNum'>,
  other: Pick<WholesaleLine, 'itemNum' | 'itemGradeNum'>,
): boolean => one.itemNum === other.itemNum && (one.itemGradeNum || 0) === (other.itemGradeNum || 0);

/** Returns the number of base units for a barcode, or undefined for the main barcode, which may stand for any unit. */
const rateOfBarcode = ({ itemBarcode, itemBars }: Partial<WholesaleGoods>, code: string | undefined) =>
  !code || bearsCode(itemBarcode, code)
    ? undefined
    : itemBars?.find(({ itemBarCode }) => bearsCode(itemBarCode, code))?.itemBarRate;

/** Whether only free goods were ordered on the line. They are sold without a scan, and a scan doesn't charge them. */
export const isOnlyFree = ({ orderedQty }: WholesaleLine): boolean => orderedQty === 0;

const isFull = ({ itemQty, orderedQty }: WholesaleLine): boolean => !!orderedQty && itemQty >= orderedQty;

/**
 * Returns the line that a scan adds to: one with the scanned grade, or else one without a grade, but never one with
 * another grade. Of several units it is the one of the barcode, or else the first line that isn't full.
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
  const charged = counted.filter((line) => !isOnlyFree(line));
  return charged.find((line) => !isFull(line)) ?? charged[0] ?? counted[0];
}
