import { lineUseMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { baseQtyWith, lineUnit, unitsOf } from '#/services/goods/units';
import { product, quotient, round, sum, toMultiple } from '#/services/numbers/round';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';

/** Stands for "no bound". */
export const UNBOUNDED = 1_000_000_000;

/** What is offered to whoever orders enough of a product. */
export interface TransferPromotion {
  /** 0 a special price, 1 a factor on the price. */
  quantityPriceType?: number;
  policyType?: string;
  /** The quantity that it begins with, in the use unit. */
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

/** Goods with what a shop may order of them. */
export interface RequestGoods extends GoodsRecord {
  /** The goods' own limits, in base units. */
  itemRequestLowerLimit?: number;
  itemRequestUpperLimit?: number;
  /** Limits of a line, in the unit of a new one. */
  requestLowerLimit?: number;
  requestUpperLimit?: number;
  /** How much of the centre's stock the goods may take, in base units. */
  centerInventoryQty?: number;
  /** Lines hold a multiple of it. */
  dcmRequestMultiple?: number;
  noStockNoRequest?: boolean;
  requestOverCenterInventoryQty?: boolean;
  /** Must be ordered. */
  boundGood?: boolean;
  /** 2 for recommended goods. */
  itemTag?: number;
  newItem?: boolean;
  transferPromotions?: TransferPromotion[];
  /** How well the goods sells, by the centre and by the shop. */
  outMoneyABC?: string;
  moneyABC?: string;
  itemLabelList?: GoodsLabel[];
  appItemLabels?: GoodsLabel[];
  count?: number;
  itemAreaSize?: number;
  itemAreaWeight?: number;
  supplierNum?: number;
  /** When the goods in stock were made. */
  itemProductingDate?: string;
}

/** A line of a requisition. It counts in `count` and remarks in `notes`. */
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
  /** The delivery price, where the centre has given one. */
  itemPrice?: number;
  itemUsePrice?: number;
  itemSalePrice?: number;
  /** What the centre has sent of it, and what the shop has received. */
  itemOutUseQty?: number;
  itemOutReceivedUseQty?: number;
  /** Given free with it. */
  presentQty?: number;
  presentUnit?: string;
  /** The kit that the product is a part of. */
  parentItemNum?: number;
  /** The quantity fixed when the line was first confirmed. */
  requestOrderDetailStdQty?: number;
  /** The line hasn't changed since it was last sent. */
  confirmed?: boolean;
}

/** What a line orders, in base units. */
export const requestedQty = ({ count, itemUseRate }: Pick<RequestOrderLine, 'count' | 'itemUseRate'>): number =>
  baseQtyWith({ itemUseRate }, count);

/** What a line costs, where its price is known. */
export const requestMoney = ({ itemUsePrice, count }: RequestOrderLine): number | undefined =>
  itemUsePrice === undefined ? undefined : lineUseMoney({ itemUsePrice, itemUseQty: count });

/** Under which names totals find what a line orders. */
export const REQUESTED_FIELDS = {
  price: 'itemUsePrice',
  quantity: 'count',
  areaSize: 'itemAreaSize',
  weight: 'itemAreaWeight',
};

/** What a use unit costs. Goods whose price isn't known have none there either. */
export const priceInUnit = (itemPrice: number | null | undefined, rate: number): number | undefined =>
  itemPrice === undefined || itemPrice === null ? undefined : product(itemPrice, rate);

const smallestCount = ({ requestLowerLimit: lower = 0, dcmRequestMultiple }: RequestGoods): number => {
  const multiple = dcmRequestMultiple || 1;
  return multiple < lower ? toMultiple(lower, multiple, 'up') : multiple;
};

/** A line for the goods; `filled` ones start with the least that can be ordered. */
export function createRequestLine(goods: RequestGoods, filled = false): RequestOrderLine {
  const { setting } = getSession();
  const { itemUseUnit, itemUseRate } = lineUnit(goods, 'Transfer', setting);
  const itemPrice = goods.itemBranchTransferPrice ?? undefined;
  const itemUsePrice = priceInUnit(itemPrice, itemUseRate);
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
    itemUsePrice: itemUsePrice === undefined ? undefined : roundUsePrice(round(itemUsePrice, 4), setting),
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

/** What was ordered, or is proposed, in some unit. */
interface Ordered {
  count: number;
  itemUseRate: number;
  itemUseUnit?: string;
}

/** A line for what was ordered elsewhere, in its unit. Where the goods have no such unit any more, as much in the usual one. */
export function orderedRequestLine(
  goods: RequestGoods,
  { count, itemUseRate, itemUseUnit }: Ordered,
): RequestOrderLine {
  const line = createRequestLine(goods);
  const rate = itemUseRate || line.itemUseRate;
  if (rate === line.itemUseRate) return { ...line, count };
  const fitting = unitsOf(goods).filter(({ value }) => value === rate);
  const unit = fitting.find(({ label }) => label === itemUseUnit) ?? fitting[0];
  return unit
    ? { ...line, count, itemUseUnit: unit.label, itemUseRate: rate, itemUsePrice: priceInUnit(line.itemPrice, rate) }
    : { ...line, count: round(quotient(product(count, rate), line.itemUseRate), 3) };
}

/** What is given free with the line, where the branch gets such presents. */
export function presentOf({ presentQty, presentUnit }: RequestOrderLine): string | undefined {
  const { ENABLE_TRANSFER_EXCESS_PRESENT: getsPresents } = getSession().user.branchParamMap;
  return getsPresents === 'true' && presentQty ? quantityIn(presentQty, presentUnit) : undefined;
}

/** How many packs of the centre's own purchases the lines are. */
export const purchaseQuantity = (lines: readonly RequestOrderLine[]): number =>
  round(sum(lines.map((line) => quotient(requestedQty(line), line.itemPurchaseRate || 1))), 3, 'halfUp');

/** The line that a product is edited on: the first one that the requisition has of it, else a new one. */
export const openRequestLine = (
  goods: RequestGoods,
  lines: readonly RequestOrderLine[] = [],
  filled = false,
): RequestOrderLine => lines.find(({ itemNum }) => itemNum === goods.itemNum) ?? createRequestLine(goods, filled);
