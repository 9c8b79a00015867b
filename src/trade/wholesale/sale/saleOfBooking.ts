import { markOf } from '#/documents/attempt';
import { matchingLine, storedLine } from '#/documents/matchingLine';
import { changeLine } from '#/services/documents/changeLine';
import { rateOf } from '#/services/goods/units';
import { difference, quotient, round, sum } from '#/services/numbers/round';
import { quantityByGoods } from '#/trade/wholesale/quantityByGoods';
import { keepsPrices, leftOfPayment } from '#/trade/wholesale/sale/bookingOfSale';
import { type SaleState, wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { changeSold, unscanned } from '#/trade/wholesale/sale/saleLines';
import { inGrade, isOnlyFree, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

const DELIVERED = '发货完成';
export const isDelivered = ({ orderSaleState }: Pick<WholesaleOrder, 'orderSaleState'>): boolean =>
  orderSaleState === DELIVERED;

/** The unit and the rate of a line are those of the order. */
const ordered = { kind: 'wholesale', hasOwnRate: false } as const;

/** Returns the rest of a line that is still to be sold. Its gift belongs to the first sale. */
function remaining(line: WholesaleLine): WholesaleLine {
  if (!line.itemSaleQty) return { ...line, itemSaleQty: 0, itemMemo: '' };
  const { line: left } = changeLine(line, { qty: difference(line.itemQty, line.itemSaleQty) }, ordered);
  return { ...left, itemMemo: '', itemPresentUseQty: 0, itemPresentQty: 0 };
}

/**
 * Returns the goods of a line, or its grade with own barcode and price. Returns undefined if they are no longer sold.
 */
function goodsOf(line: WholesaleLine, goods: readonly WholesaleGoods[]): WholesaleGoods | undefined {
  const found = goods.find(({ itemNum }) => itemNum === line.itemNum);
  if (!found || !line.itemGradeNum) return found;
  const grade = found.posItemGrades?.find(({ itemGradeNum }) => itemGradeNum === line.itemGradeNum);
  return grade && inGrade(found, grade);
}

/** Adds the barcodes and the limit of the promotion, which stored lines don't have. */
export function identified(line: WholesaleLine, goods: readonly WholesaleGoods[]): WholesaleLine {
  const found = goodsOf(line, goods);
  if (!found) return line;
  const barcodes = found.itemGradeNum
    ? found.itemBarcode
    : found.itemBars?.map(({ itemBarCode }) => itemBarCode).join();
  return {
    ...line,
    itemBarcode: found.itemBarcode,
    itemPinyin: found.itemPinyin,
    itemWholesalePolicyLimit: found.itemWholesalePolicyLimit,
    ...(barcodes && { itemBarcodes: barcodes }),
  };
}

/** Returns a line at the client's current price. */
function atPriceOfToday(line: WholesaleLine, goods: readonly WholesaleGoods[]): WholesaleLine {
  const price = goodsOf(line, goods)?.itemWholesalePrice ?? undefined;
  if (price === undefined) return line;
  const { line: priced } = changeLine(line, { price }, ordered);
  const noPromotion = { orderDetailPolicyPrice: undefined, wholesaleBookDiscountAmount: undefined };
  return { ...priced, ...noPromotion, itemStdPrice: price };
}

/** Keeps the price of the order, whatever lot is sold. */
const atAgreedPrice = (line: WholesaleLine): WholesaleLine => ({
  ...line,
  orderDetailPolicyPrice: line.bookDetailPolicyPrice,
  hasOwnPrice: true,
});

interface Making {
  /** The current goods of the order's lines. */
  goods: readonly WholesaleGoods[];
  /** The storehouse of the sale, if it differs from the order's. */
  storehouse?: Pick<WholesaleSaleOrder, 'storehouseNum' | 'storehouseName'>;
  userName: string;
  /** Whether the goods are scanned, so that their lines start at 0. */
  scans: boolean;
}

/** Returns a sale of the rest of a wholesale order. A delivered order is shown unchanged. */
export function saleOfBooking(booking: WholesaleOrder, { goods, storehouse, userName, scans }: Making): SaleState {
  const isOver = isDelivered(booking);
  const { storehouseNum, storehouseName } = (!isOver && storehouse) || booking;
  // Only the first sale includes lines with nothing but gifts, as the order doesn't tell whether gifts were delivered.
  const isFirst = !booking.details.some(({ itemSaleQty }) => itemSaleQty);
  const lines = isOver
    ? booking.details.map((line) => identified(line, goods))
    : booking.details
        .filter(({ itemSaleQty = 0, itemQty }) => itemQty > itemSaleQty || (!itemQty && isFirst))
        .map((line) => {
          const rest = remaining(line);
          const left = { ...identified(rest, goods), orderedQty: rest.itemQty };
          return keepsPrices(booking) ? atAgreedPrice(left) : atPriceOfToday(left, goods);
        });
  const order: WholesaleSaleOrder = {
    ...wholesaleOutSlice.initialState.order,
    wholesaleBookFid: booking.orderFid,
    branchNum: booking.branchNum,
    clientFid: booking.clientFid,
    clientName: booking.clientName,
    storehouseNum,
    storehouseName,
    orderCreator: userName,
    orderAuditor: userName,
    orderSeller: booking.orderSeller || userName,
    orderMemo: booking.orderMemo || '',
    bookedPayMoney: isOver ? booking.wholesaleBookPayMoney || undefined : leftOfPayment(booking),
    state: isOver ? { stateCode: 3, stateName: '制单|审核' } : { stateCode: 1, stateName: '制单' },
    details: scans && !isOver ? lines.map((line) => (isOnlyFree(line) ? line : unscanned(line))) : lines,
  };
  return { order, wholesaleQty: quantityByGoods(lines), scanedItem: undefined, made: markOf(order) };
}

/** Returns the unfinished sale with the quantities and goods that were added to its order since. */
export function withOrderedSince(begun: SaleState, { order, wholesaleQty }: SaleState): SaleState {
  const { details } = begun.order;
  const raised = details.map((line) => {
    const now = storedLine(order.details, line);
    const [ordered = 0, before = 0] = [now?.orderedQty, line.orderedQty];
    // The quantity of scanned goods isn't raised, as they are counted by scanning.
    if (!now || ordered <= before || now.isUnscanned) return line;
    // Somebody may have typed more than was ordered.
    const more = Math.max(difference(ordered, Math.max(before, line.itemQty)), 0);
    // Goods that are counted by the piece get more pieces, not heavier ones.
    const pieces = quotient(more, rateOf(now.itemUseUnit === line.itemUseUnit ? now : line));
    const change = { more: round(pieces, 3), qty: sum([line.itemQty, more]) };
    return changeSold({ ...line, orderedQty: ordered }, change).line;
  });
  const isMore = ({ itemNum }: WholesaleLine) => wholesaleQty[itemNum]! > (begun.wholesaleQty[itemNum] ?? 0);
  const added = order.details.filter((line) => isMore(line) && !matchingLine(details, line));
  return { ...begun, wholesaleQty, order: { ...begun.order, details: [...raised, ...added] } };
}
