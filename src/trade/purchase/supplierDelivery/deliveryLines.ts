import dayjs from 'dayjs';
import { storedLine } from '#/documents/matchingLine';
import { withCounts } from '#/documents/takenUpAgain';
import { changeLine } from '#/services/documents/changeLine';
import { changesIn } from '#/services/documents/changes';
import { orderStatistic } from '#/services/documents/statistics';
import { isLotItem } from '#/services/goods/isLotItem';
import { exactUseQty, inUnit, rateOf, surplusOf } from '#/services/goods/units';
import { difference, product, quotient, round, toMultiple } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';
import { type ReceiptLimits, receiptLimits } from '#/trade/purchase/receipt/receiptLimits';
import type { RoleName } from '#/trade/purchase/supplierDelivery/deliveryRoles';
import type {
  DeliveryLine,
  DeliveryState,
  SupplierDeliveryOrder,
} from '#/trade/purchase/supplierDelivery/supplierDelivery';
import { arrivingGoods, presentsIn } from '#/trade/receiving/arrivingGoods';

/** Returns the ordered quantity in base units. */
export const orderedQty = ({ purchaseAmount, itemUseRate }: DeliveryLine): number | undefined =>
  purchaseAmount ? round(product(purchaseAmount, itemUseRate || 1), 4) : undefined;

/** Direct deliveries as goods that are received. */
export const arrivingDeliveries = arrivingGoods<DeliveryLine>({
  kind: 'deliveryReceipt',
  tick: 'checkFlag',
  expected: (line) => ({
    useQty: line.purchaseAmount ?? 0,
    ...presentsIn(line, line.orderDetailPresentQty),
  }),
});

/** Who opens a delivery: its centre, a store that scans the goods, or a store that ticks them. */
export type Start = 'order' | 'scan' | 'tick';

export function openedLine(saved: DeliveryLine, start: Start): DeliveryLine {
  const line = { ...saved, orderDetailPresentQty: saved.itemPresentQty, purchaseAmount: exactUseQty(saved) };
  if (start === 'order') return line;
  if (start === 'scan')
    return { ...arrivingDeliveries.begin(line, arrivingDeliveries.first(line, true)), checkFlag: false };
  const { itemBranchReceivedUseQty, itemBranchReceivedQty } = saved;
  // A weighed line holds counts in both units.
  const received = { useQty: itemBranchReceivedUseQty || undefined, qty: itemBranchReceivedQty || undefined };
  return { ...changeLine(line, received, { kind: 'deliveryReceipt' }).line, isCounted: !!itemBranchReceivedUseQty };
}

const MEANING = {
  // A count stays valid when the ordered quantity changes.
  expected: ['itemUseRate', 'itemPrice'],
  count: [
    'checkFlag',
    'isCounted',
    'itemUseUnit',
    'itemUseRate',
    'itemUsePrice',
    'itemUseQty',
    'itemQty',
    'itemMoney',
    'itemPresentUnit',
    'itemPresentUseRate',
    'itemPresentUseQty',
    'itemPresentQty',
  ],
} as const;

/**
 * Returns the receipt with the current state of its delivery and the counts and texts of this device. `lost` names
 * counts that no longer apply.
 */
export function withDeliveryNow(held: DeliveryState, now: DeliveryState) {
  const { begun = now.order, order } = held;
  const byNumber = ({ details }: SupplierDeliveryOrder) =>
    new Map(details.map((line) => [`${line.itemNum},${line.itemGradeNum ?? ''},${line.orderDetailNum}`, line]));
  const { lines: details, lost } = withCounts<DeliveryLine>(
    { begun: byNumber(begun), held: byNumber(order), now: byNumber(now.order) },
    MEANING,
  );
  const withAmount = (line: DeliveryLine): DeliveryLine => {
    const ordered = storedLine(now.order.details, line)!;
    return orderedInUnitOf({ ...line, purchaseAmount: ordered.purchaseAmount }, ordered);
  };
  const typed = { ...changesIn<SupplierDeliveryOrder>(begun, order), details: details.map(withAmount) };
  return { receipt: { ...now, images: held.images, order: { ...now.order, ...typed } }, lost };
}

/**
 * Converts the ordered quantity when the unit of the line has changed. Quantities that don't fit a use unit are stored
 * in base units.
 */
export const orderedInUnitOf = (line: DeliveryLine, before: DeliveryLine): DeliveryLine =>
  line.itemUseUnit === before.itemUseUnit || !before.purchaseAmount
    ? line
    : { ...line, purchaseAmount: inUnit(orderedQty(before), rateOf(line)) };

type Head = Pick<SupplierDeliveryOrder, 'branchNum'>;

/** Returns whether the line needs a lot. That depends on the ordering branch. */
export const deliveryLineNeedsLot = ({ itemCostMode }: DeliveryLine, { branchNum }: Head): boolean =>
  isLotItem({ itemCostMode, branchNum });

const DATE = 'YYYY-MM-DD HH:mm:ss';

/** Sets the production date, and a lot number if the goods need one and have none. */
export function withDeliveryProductDate(line: DeliveryLine, date: string, order: Head, now = new Date()): DeliveryLine {
  const lot = dayjs(date, DATE).format('YYYYMMDD') + dayjs(now).format('HHmmss');
  return {
    ...line,
    itemProductDate: date,
    ...(deliveryLineNeedsLot(line, order) && !line.itemLotNumber && { itemLotNumber: lot }),
  };
}

/** Adds the lot to all lines that need one and have no number or date. */
export const withLots = (
  lines: DeliveryLine[],
  lot: Required<Pick<DeliveryLine, 'itemLotNumber' | 'itemProductDate'>>,
  order: Head,
): DeliveryLine[] =>
  lines.map((line) =>
    deliveryLineNeedsLot(line, order) && !(line.itemLotNumber && line.itemProductDate) ? { ...line, ...lot } : line,
  );

/** Returns why a new line is refused. Only centres are bound to the multiples of the supplier. */
export function orderProblem(
  { itemUseQty, itemQty, itemPresentUseQty = 0 }: DeliveryLine,
  { orderBase }: Pick<PurchaseGoods, 'orderBase'>,
  role: RoleName,
  { orderForbidNegative }: Pick<Setting, 'orderForbidNegative'>,
): string | undefined {
  if (!itemUseQty || !itemQty) return $t({ defaultMessage: '数量不可以为0' });
  if (role === 'centre' && orderBase && toMultiple(itemUseQty, orderBase, 'down') !== itemUseQty) {
    return $t({ defaultMessage: '订购数量必须是订购基数{orderBase}的倍数' }, { orderBase });
  }
  if (!orderForbidNegative) return undefined;
  if (itemPresentUseQty < 0) return $t({ defaultMessage: '赠品数量不能小于0' });
  return itemUseQty < 0 ? $t({ defaultMessage: '数量不能小于0' }) : undefined;
}

/** Returns the limits of quantity and price for a received line. */
export const deliveryLimits = (
  { orderFid }: Pick<SupplierDeliveryOrder, 'orderFid'>,
  line: DeliveryLine,
  goods: Parameters<typeof receiptLimits>[2],
  setting: Setting,
): ReceiptLimits =>
  receiptLimits(
    { purchaseOrderFid: orderFid, fromCenter: true },
    { orderDetailPurchaseQty: orderedQty(line) },
    goods,
    false,
    setting,
  );

/** Stores are limited in quantity, centres in price. A difference of one cent is accepted, as rounding can cause it. */
const LIMITED: Record<
  RoleName,
  (line: DeliveryLine, limits: ReceiptLimits, seesPrices: boolean) => string | undefined
> = {
  centre: ({ itemPrice }, { price }, seesPrices) =>
    difference(itemPrice || 0, 0.01) > price
      ? $t({ defaultMessage: '基本单价不可以超过{price}' }, { price: seesPrices ? price : '***' })
      : undefined,
  store: (line, { quantity }) => (surplusOf(line, quantity) > 0 ? $t({ defaultMessage: '不可超量收货' }) : undefined),
};

/** Returns why a received line is refused. */
export function receiptProblem(
  line: DeliveryLine,
  limits: ReceiptLimits,
  role: RoleName,
  { orderForbidNegative }: Pick<Setting, 'orderForbidNegative'>,
  seesPrices = true,
): string | undefined {
  const problem = LIMITED[role](line, limits, seesPrices);
  if (problem || !orderForbidNegative) return problem;
  if (line.itemUseQty < 0) return $t({ defaultMessage: '收货数量不能小于0' });
  if (line.itemQty < 0) return $t({ defaultMessage: '收货基本数量不能小于0' });
  return (line.itemPresentUseQty ?? 0) < 0 ? $t({ defaultMessage: '赠品数量不能小于0' }) : undefined;
}

/** Returns the first received line without a required production date. Weighed goods may have no count of pieces. */
export const lacksProductDate = ({ details }: Pick<SupplierDeliveryOrder, 'details'>): DeliveryLine | undefined =>
  details.find(
    ({ itemUseQty, itemQty, checkFlag, itemNeedProductDate, itemProductDate }) =>
      (itemUseQty > 0 || itemQty > 0) && checkFlag && itemNeedProductDate && !itemProductDate,
  );

type PriceOf = (line: DeliveryLine) => number;

/**
 * Returns the lines at the prices of one role. The lines themselves hold the price that the centre pays the supplier.
 */
export const atPricesOf = (lines: readonly DeliveryLine[], priceOf: PriceOf): DeliveryLine[] =>
  lines.map((line) => {
    const itemUsePrice = priceOf(line);
    return { ...line, itemUsePrice, itemPrice: quotient(itemUsePrice, rateOf(line)), itemMoney: undefined };
  });

/** Returns the totals at the prices of one role. */
export const deliveryTotals = (lines: readonly DeliveryLine[], priceOf: PriceOf) =>
  orderStatistic(atPricesOf(lines, priceOf));

/**
 * Returns the line with its transfer price after its weight has changed the rate. Goods with a fixed price for their
 * assist unit keep the price per use unit.
 */
export function atTransferPrice(
  line: DeliveryLine,
  before: DeliveryLine,
  { itemFixAssistTransferPrice }: Pick<PurchaseGoods, 'itemFixAssistTransferPrice'>,
  { enableAssistUnit }: Pick<Setting, 'enableAssistUnit'>,
): DeliveryLine {
  const { itemUseUnit, itemUseRate, itemAssistUnit } = line;
  const isFixed = !!itemAssistUnit && !!itemFixAssistTransferPrice && enableAssistUnit;
  if (!isFixed || !itemUseRate || itemUseUnit !== before.itemUseUnit || !before.itemTransferPrice) return line;
  return { ...line, itemTransferPrice: quotient(product(rateOf(before), before.itemTransferPrice), itemUseRate) };
}
