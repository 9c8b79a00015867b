import { lineUseMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { baseQtyWith, inUnit, lineUnit, unitsOf } from '#/services/goods/units';
import { product, quotient, round, sum, toMultiple } from '#/services/numbers/round';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** The limit that stands for none. */
export const UNBOUNDED = 1_000_000_000;

/** A lower price or a present from a certain quantity on. */
export interface TransferPromotion {
  /** 0 special price, 1 factor for the price. */
  quantityPriceType?: number;
  policyType?: string;
  /** The smallest quantity for the promotion, in the use unit. */
  reserveItemUseQty: number;
  quantitySpecialUsePrice?: number;
  quantitySpecialUseUnit?: string;
  presentItemName?: string;
  presentAmount?: number;
  presentUnit?: string;
}

interface GoodsLabel {
  itemLabelNum: number;
  itemLabelName: string;
  colour?: string;
}

/** A product with its limits for a shop's order. */
export interface RequestGoods extends GoodsRecord {
  /** The limits of the product, in base units. */
  itemRequestLowerLimit?: number;
  itemRequestUpperLimit?: number;
  /** The limits of a line, in the unit of a new line. */
  requestLowerLimit?: number;
  requestUpperLimit?: number;
  /** The part of the centre's stock that can be ordered, in base units. */
  centerInventoryQty?: number;
  /** The quantity of a line has to be a multiple of this number. */
  dcmRequestMultiple?: number;
  noStockNoRequest?: boolean;
  requestOverCenterInventoryQty?: boolean;
  /** The shop must order the product. */
  boundGood?: boolean;
  /** 2 for recommended goods. */
  itemTag?: number;
  newItem?: boolean;
  transferPromotions?: TransferPromotion[];
  /** Sales classes of the product, at the centre and at the shop. */
  outMoneyABC?: string;
  moneyABC?: string;
  itemLabelList?: GoodsLabel[];
  appItemLabels?: GoodsLabel[];
  count?: number;
  itemAreaSize?: number;
  itemAreaWeight?: number;
  supplierNum?: number;
  /** The production date of the goods in stock. */
  itemProductingDate?: string;
}

/** A line of a requisition. `count` holds its quantity and `notes` its remark. */
export interface RequestOrderLine
  extends Omit<OrderLine, 'itemUseQty' | 'itemQty' | 'itemMemo' | 'itemPrice' | 'itemUsePrice'>,
    Pick<
      RequestGoods,
      | 'boundGood'
      | 'dcmRequestMultiple'
      | 'requestLowerLimit'
      | 'requestUpperLimit'
      | 'centerInventoryQty'
      | 'noStockNoRequest'
      | 'requestOverCenterInventoryQty'
      | 'itemPurchaseRate'
      | 'itemPurchaseUnit'
      | 'itemDepartment'
      | 'itemBrand'
      | 'supplierNum'
    > {
  count: number;
  notes: string;
  /** The delivery price. Absent if the centre hasn't set one. */
  itemPrice?: number;
  itemUsePrice?: number;
  itemSalePrice?: number;
  /** The quantity sent by the centre, and the quantity received by the shop. */
  itemOutUseQty?: number;
  itemOutReceivedUseQty?: number;
  /** The presents of the line. */
  presentQty?: number;
  presentUnit?: string;
  /** The kit of the product. */
  parentItemNum?: number;
  /** The quantity at the first confirmation of the line. */
  requestOrderDetailStdQty?: number;
  /** The line is unchanged since the last save. */
  confirmed?: boolean;
}

/** Returns the name of the goods in a saved line, which only has their number. They may no longer be offered. */
export const goodsName = (itemNum: number, goods?: Pick<RequestGoods, 'itemName'>): string =>
  goods?.itemName ?? $t({ defaultMessage: '商品{id}' }, { id: String(itemNum) });

/** Returns the quantity of a line in base units. */
export const requestedQty = ({ count, itemUseRate }: Pick<RequestOrderLine, 'count' | 'itemUseRate'>): number =>
  baseQtyWith({ itemUseRate }, count);

/** Returns the money of a line, or nothing when its price is unknown. 0.333 of a box of 12 costs as much as 4 pieces. */
export const requestMoney = ({ itemUsePrice, itemUseRate, count }: RequestOrderLine): number | undefined =>
  itemUsePrice === undefined
    ? undefined
    : lineUseMoney({ itemUsePrice, itemUseRate, itemUseQty: count, itemQty: requestedQty({ count, itemUseRate }) });

/** Names of the fields that totals read. */
export const REQUESTED_FIELDS = {
  price: 'itemUsePrice',
  quantity: 'count',
  areaSize: 'itemAreaSize',
  weight: 'itemAreaWeight',
  moneyOf: (line: RequestOrderLine) => requestMoney(line) ?? 0,
};

/** Returns the price per use unit, or nothing when the price is unknown. */
export const priceInUnit = (itemPrice: number | null | undefined, rate: number): number | undefined =>
  itemPrice === undefined || itemPrice === null ? undefined : product(itemPrice, rate);

/** Returns the price per use unit as the account set rounds it. */
function roundedPrice(itemPrice: number | undefined, rate: number): number | undefined {
  const price = priceInUnit(itemPrice, rate);
  return price === undefined ? undefined : roundUsePrice(round(price, 4), getSession().setting);
}

/**
 * Returns the line in another unit. The standard price is converted from its exact form, as rounding for each unit in turn
 * would change it. The least quantity keeps its number in most account sets.
 */
export function withUseUnit(line: RequestOrderLine, { label: itemUseUnit, value: rate }: UnitOption): RequestOrderLine {
  const { itemStdPrice, itemUseRate, itemUsePrice, requestLowerLimit: least } = line;
  if (rate === itemUseRate) return { ...line, itemUseUnit };
  const requestLowerLimit = least && hasFeature('unitLowerLimit') ? inUnit(product(least, itemUseRate), rate) : least;
  const changed = { ...line, itemUseUnit, itemUseRate: rate, requestLowerLimit };
  return roundedPrice(itemStdPrice, itemUseRate) === itemUsePrice
    ? { ...changed, itemPrice: itemStdPrice, itemUsePrice: roundedPrice(itemStdPrice, rate) }
    : { ...changed, itemUsePrice: priceInUnit(line.itemPrice, rate) };
}

const smallestCount = ({ requestLowerLimit: lower = 0, dcmRequestMultiple }: RequestGoods): number => {
  const multiple = dcmRequestMultiple || 1;
  return multiple < lower ? toMultiple(lower, multiple, 'up') : multiple;
};

/** Returns a new line for the goods. With `filled` it begins with the smallest quantity. */
export function createRequestLine(goods: RequestGoods, filled = false): RequestOrderLine {
  const { setting } = getSession();
  const { itemUseUnit, itemUseRate } = lineUnit(goods, 'Transfer', setting);
  const itemPrice = goods.itemBranchTransferPrice ?? undefined;
  return {
    itemNum: goods.itemNum,
    itemName: goods.itemName,
    itemSpec: goods.itemSpec,
    itemCode: goods.itemCode,
    itemBarcode: goods.itemBarcode,
    itemPinyin: goods.itemPinyin,
    itemType: goods.itemType,
    itemCostMode: goods.itemCostMode,
    boundGood: goods.boundGood,
    dcmRequestMultiple: goods.dcmRequestMultiple,
    requestLowerLimit: goods.requestLowerLimit,
    requestUpperLimit: goods.requestUpperLimit,
    centerInventoryQty: goods.centerInventoryQty,
    itemInventoryQty: goods.itemInventoryQty,
    itemUnit: goods.itemUnit,
    itemAssistUnit: goods.itemAssistUnit,
    itemUseUnit,
    itemUseRate,
    notes: '',
    count: filled ? smallestCount(goods) : goods.count || 0,
    itemPrice,
    itemUsePrice: roundedPrice(itemPrice, itemUseRate),
    itemSalePrice: goods.itemBranchSalePrice,
    itemStdPrice: goods.itemBranchTransferPrice,
    noStockNoRequest: goods.noStockNoRequest,
    itemCategoryCode: goods.itemCategoryCode,
    itemAreaSize: goods.itemAreaSize,
    itemAreaWeight: goods.itemAreaWeight,
    requestOverCenterInventoryQty: goods.requestOverCenterInventoryQty,
    itemPurchaseRate: goods.itemPurchaseRate,
    itemPurchaseUnit: goods.itemPurchaseUnit,
    itemDepartment: goods.itemDepartment,
    itemBrand: goods.itemBrand,
    supplierNum: goods.supplierNum,
    posImageDTOS: hasFeature('requestImage') ? goods.posImageDTOS : undefined,
  };
}

/** An ordered or proposed quantity with its unit. */
interface Ordered {
  count: number;
  itemUseRate: number;
  itemUseUnit?: string;
}

/**
 * Returns a line for a quantity in another unit. If the goods no longer have that unit, the quantity is converted to
 * the usual one.
 */
export function orderedRequestLine(
  goods: RequestGoods,
  { count, itemUseRate, itemUseUnit }: Ordered,
): RequestOrderLine {
  const line = createRequestLine(goods);
  const rate = itemUseRate || line.itemUseRate;
  const usual = { label: line.itemUseUnit, value: line.itemUseRate };
  const fitting = [usual, ...unitsOf(goods)].filter(({ value }) => value === rate);
  const unit = fitting.find(({ label }) => label === itemUseUnit) ?? fitting[0];
  return unit
    ? { ...withUseUnit(line, unit), count }
    : { ...line, count: round(inUnit(requestedQty({ count, itemUseRate: rate }), line.itemUseRate), 3) };
}

/** Returns the presents of the line as a text, if the branch gets presents. */
export function presentOf({ presentQty, presentUnit }: RequestOrderLine): string | undefined {
  const { ENABLE_TRANSFER_EXCESS_PRESENT: getsPresents } = getSession().user.branchParamMap;
  return getsPresents === 'true' && presentQty ? quantityIn(presentQty, presentUnit) : undefined;
}

/** Returns the number of the centre's purchase packs in the lines. */
export const purchaseQuantity = (lines: readonly RequestOrderLine[]): number =>
  round(sum(lines.map((line) => quotient(requestedQty(line), line.itemPurchaseRate || 1))), 3, 'halfUp');

/** Returns the first line of the product in the requisition, or a new one, for the editor. */
export const openRequestLine = (
  goods: RequestGoods,
  lines: readonly RequestOrderLine[] = [],
  filled = false,
): RequestOrderLine => lines.find(({ itemNum }) => itemNum === goods.itemNum) ?? createRequestLine(goods, filled);
