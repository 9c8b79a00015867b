import { markOf } from '#/documents/attempt';
import { matchingLine, storedLine } from '#/documents/matchingLine';
import { changeLine } from '#/services/documents/changeLine';
import { difference, sum } from '#/services/numbers/round';
import { quantityByGoods } from '#/trade/wholesale/quantityByGoods';
import { leftOfPayment } from '#/trade/wholesale/sale/bookingOfSale';
import { type SaleState, wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { changeSold, unscanned } from '#/trade/wholesale/sale/saleLines';
import { inGrade, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

const DELIVERED = '发货完成';
export const isDelivered = ({ orderSaleState }: Pick<WholesaleOrder, 'orderSaleState'>): boolean =>
  orderSaleState === DELIVERED;

/** The order has settled in what unit a line is counted, and at which rate. */
const ordered = { kind: 'wholesale', hasOwnRate: false } as const;

/** What is still to be sold of a line. Its gift goes with the first sale. */
function remaining(line: WholesaleLine): WholesaleLine {
  if (!line.itemSaleQty) return { ...line, itemSaleQty: 0, itemMemo: '' };
  const { line: left } = changeLine(line, { qty: difference(line.itemQty, line.itemSaleQty) }, ordered);
  return { ...left, itemMemo: '', itemPresentUseQty: 0, itemPresentQty: 0 };
}

/** The goods of a line; a graded line has its own barcode and price. Nothing where they aren't sold any more. */
function goodsOf(line: WholesaleLine, goods: readonly WholesaleGoods[]): WholesaleGoods | undefined {
  const found = goods.find(({ itemNum }) => itemNum === line.itemNum);
  if (!found || !line.itemGradeNum) return found;
  const grade = found.posItemGrades?.find(({ itemGradeNum }) => itemGradeNum === line.itemGradeNum);
  return grade && inGrade(found, grade);
}

/** What a line doesn't keep itself: how it is found, and how much of it a promotion covers. */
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

/** A line at what its client pays today. */
function atPriceOfToday(line: WholesaleLine, goods: readonly WholesaleGoods[]): WholesaleLine {
  const price = goodsOf(line, goods)?.itemWholesalePrice ?? undefined;
  if (price === undefined) return line;
  const { line: priced } = changeLine(line, { price }, ordered);
  return { ...priced, orderDetailPolicyPrice: undefined, wholesaleBookDiscountAmount: undefined };
}

/** The price of the order stays, whatever lot is sold. */
const atAgreedPrice = (line: WholesaleLine): WholesaleLine => ({
  ...line,
  orderDetailPolicyPrice: line.bookDetailPolicyPrice,
  hasOwnPrice: true,
});

interface Making {
  /** Those of the order's lines as they are sold today. */
  goods: readonly WholesaleGoods[];
  /** Where the goods leave from, unless it is the order's own. */
  storehouse?: Pick<WholesaleSaleOrder, 'storehouseNum' | 'storehouseName'>;
  userName: string;
  /** The goods are scanned one after the other: every line begins at 0. */
  scans: boolean;
}

/** A sale of what a wholesale order still leaves. One that is delivered is shown as it was. */
export function saleOfBooking(booking: WholesaleOrder, { goods, storehouse, userName, scans }: Making): SaleState {
  const isOver = isDelivered(booking);
  const { storehouseNum, storehouseName } = (!isOver && storehouse) || booking;
  const keepsPrices = booking.clientGradePriceType === 1;
  // Nothing tells whether a line without a quantity has left: its gift goes with the first sale of the order.
  const isFirst = !booking.details.some(({ itemSaleQty }) => itemSaleQty);
  const lines = isOver
    ? booking.details.map((line) => identified(line, goods))
    : booking.details
        .filter(({ itemSaleQty = 0, itemQty }) => itemQty > itemSaleQty || (!itemQty && isFirst))
        .map((line) => {
          const rest = remaining(line);
          const left = { ...identified(rest, goods), orderedQty: rest.itemQty };
          return keepsPrices ? atAgreedPrice(left) : atPriceOfToday(left, goods);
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
    details: scans && !isOver ? lines.map(unscanned) : lines,
  };
  return { order, wholesaleQty: quantityByGoods(lines), scanedItem: undefined, made: markOf(order) };
}

/** The sale that was begun, with what its order has been given since: more of a line, and other goods. */
export function withOrderedSince(begun: SaleState, { order, wholesaleQty }: SaleState): SaleState {
  const { details } = begun.order;
  const raised = details.map((line) => {
    const now = storedLine(order.details, line);
    const [ordered = 0, before = 0] = [now?.orderedQty, line.orderedQty];
    // Goods that are scanned are counted by hand.
    if (ordered <= before || now?.isUnscanned) return line;
    const qty = Math.min(sum([line.itemQty, difference(ordered, before)]), ordered);
    return { ...changeSold(line, { qty }).line, orderedQty: ordered };
  });
  const isMore = ({ itemNum }: WholesaleLine) => wholesaleQty[itemNum]! > (begun.wholesaleQty[itemNum] ?? 0);
  const added = order.details.filter((line) => isMore(line) && !matchingLine(details, line));
  return { ...begun, wholesaleQty, order: { ...begun.order, details: [...raised, ...added] } };
}
