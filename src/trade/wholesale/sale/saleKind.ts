import { inOrder } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { centerLock, type Opening } from '#/documents/openDocument';
import { sendsLines } from '#/documents/passChecks';
import { pricesFit } from '#/documents/pricesFit';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { getImages, updateImages } from '#/services/documents/images';
import { keyWithUnit } from '#/services/documents/lineKey';
import { orderStatistic } from '#/services/documents/statistics';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { isLotItem } from '#/services/goods/isLotItem';
import { moneyText } from '#/services/numbers/moneyText';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { isBookingVoid } from '#/trade/wholesale/booking/booking';
import { goodsForClient } from '#/trade/wholesale/goodsForClient';
import { askOverpaid, goodsDiscountProblem, isOverpaid } from '#/trade/wholesale/overpaid';
import { freightIn } from '#/trade/wholesale/portal/cartMoney';
import {
  isAgreed,
  leftOfPayment,
  leftToSell,
  otherPrices,
  paidWith,
  readBookingOf,
} from '#/trade/wholesale/sale/bookingOfSale';
import { isSalePending, SALE_PRICE } from '#/trade/wholesale/sale/sale';
import { type SaleState, wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { isSold, soldLines } from '#/trade/wholesale/sale/saleLines';
import { identified } from '#/trade/wholesale/sale/saleOfBooking';
import { getSaleOrder, saveSaleOrder } from '#/trade/wholesale/sale/saleService';
import { goodsOfLines } from '#/trade/wholesale/wholesaleGoodsService';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder, WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { withOwnPrice } from '#/trade/wholesale/wholesalePrices';

const PICTURES = 'wholesale_order_image';

/** Returns the money of the sold lines. */
export const saleMoney = (lines: readonly WholesaleLine[]): number => orderStatistic(soldLines(lines)).money;

/** Returns why the lines can't be sold. The same goods may have several lines with different lots, grades or units. */
export function linesProblem({ details, branchNum }: Pick<WholesaleSaleOrder, 'details' | 'branchNum'>) {
  const seen = new Set<string>();
  for (const line of soldLines(details)) {
    const { itemName: name, itemCostMode, itemLotNumber } = line;
    if (!itemLotNumber && isLotItem({ itemCostMode, branchNum })) {
      return $t({ defaultMessage: '商品{name}批次号为空' }, { name });
    }
    if (seen.has(keyWithUnit(line))) return $t({ defaultMessage: '{name}商品重复，不允许提交' }, { name });
    seen.add(keyWithUnit(line));
  }
  return undefined;
}

/** Returns the lines to confirm, with warnings about quantities and prices that differ from the order. */
async function goodsOfSale({ order }: SaleState, booking: WholesaleOrder | undefined): Promise<Booked> {
  const lines = soldLines(order.details);
  const seesMoney = may(SALE_PRICE);
  const sold = await goodsForClient(order, lines, { seesMoney });
  const ordered = booking?.details ?? [];
  const more = unusualIn(lines, { expected: leftToSell(order, ordered) });
  const isVoid = !!booking && isBookingVoid(booking) && $t({ defaultMessage: '批发订单已作废' });
  return { ...sold, warnings: [isVoid, ...(sold.warnings ?? []), ...more, seesMoney && otherPrices(lines, ordered)] };
}

/**
 * Updates the payment left from the order, as other sales may have used it. After a try without a reply it stays, as
 * this sale may have used it.
 */
function withPaidNow(state: SaleState, booking: WholesaleOrder): SaleState {
  const { order } = state;
  const bookedPayMoney = leftOfPayment(booking);
  return order.attempt?.state === 'sent' || bookedPayMoney === order.bookedPayMoney
    ? state
    : { ...state, order: { ...order, bookedPayMoney } };
}

const asks =
  (noun: () => string): DocumentCheck<SaleState> =>
  async (held, press) => {
    const booking = press.audit ? await readBookingOf(held.order) : undefined;
    const now = booking ? withPaidNow(held, booking) : held;
    const { details, payMoney, bookedPayMoney = 0 } = now.order;
    const paid = { now: payMoney, before: bookedPayMoney };
    const goods = async (): Promise<Booked> => {
      const booked = await goodsOfSale(now, booking);
      const isPaidElse =
        now !== held &&
        $t({ defaultMessage: '订单已付金额已改变，现为¥{money}' }, { money: moneyText(bookedPayMoney) });
      return { ...booked, warnings: [...(booked.warnings ?? []), booked.seesMoney && isPaidElse] };
    };
    const agrees = isOverpaid({ money: saleMoney(details), freight: booking && freightIn(booking) }, paid, press.audit)
      ? await askOverpaid(await goods(), paid)
      : await asksFirst(noun, goods)(now, press);
    // If the user declines, the sale shows the current payment.
    return agrees || now === held ? agrees : { doc: now, next: 'stop' };
  };

const kindCalled = (noun: () => string): SavedKind<SaleState, { orderFid: string }> => ({
  number: inOrder('orderFid'),
  requestId: inOrder('uuid'),
  apart: inOrder('images'),
  checks: [
    ({ order }) => linesProblem(order) ?? goodsDiscountProblem(saleMoney(order.details), order.payDiscount),
    pricesFit(SALE_PRICE, ({ order }) => soldLines(order.details)),
    asks(noun),
    sendsLines(isSold),
  ],
  send: ({ order }, { audit }) => saveSaleOrder({ ...order, innerNo: order.innerNo ?? '' }, audit),
  numberIn: ({ orderFid }) => orderFid,
  read: ({ order }) => readSale(order.orderFid),
  isAudited: async ({ order }) => !isSalePending(await getSaleOrder(order.orderFid)),
  follow: (orderFid, { order: { images = [], branchNum } }) => updateImages(PICTURES, orderFid, images, { branchNum }),
});

/** How a new sale is saved, and how a saved one is saved again. */
export const saleKind = kindCalled(() => $t({ defaultMessage: '销售单' }));
export const savedSaleKind = kindCalled(() => $t({ defaultMessage: '批发销售单' }));

type Asker = Pick<WholesaleSaleOrder, 'branchNum' | 'clientFid' | 'storehouseNum' | 'details'>;

/** Returns the goods of the lines, including those that have left the range since they were ordered. */
export const goodsToSell = ({ branchNum, clientFid, storehouseNum, details }: Asker, asked: GoodsQuery) =>
  goodsOfLines(details, {
    ...asked,
    queryAll: true,
    queryInventory: true,
    findItemGrade: true,
    branchNum,
    clientFid,
    storehouseNum,
  });

const ANY_GOODS: GoodsQuery = {
  filterType: undefined,
  orderType: undefined,
  taskType: undefined,
  queryCenterInventory: undefined,
};

/** Returns a saved sale whose lines can be found by all barcodes. */
export async function readFindableSale(orderFid: string): Promise<WholesaleSaleOrder> {
  const order = await getSaleOrder(orderFid);
  const goods = await goodsToSell(order, ANY_GOODS);
  return { ...order, details: order.details.map((line) => identified(line, goods)) };
}

async function readSale(orderFid: string): Promise<SaleState> {
  const [order, images] = await Promise.all([readFindableSale(orderFid), getImages(PICTURES, orderFid)]);
  const booking = await readBookingOf(order);
  const details = order.details.map((line) => ({
    ...(booking && isAgreed(line, booking) ? { ...line, hasOwnPrice: true } : withOwnPrice(line)),
    orderedQty: line.itemQty,
    // A saved line keeps its price, whatever the current promotion is.
    itemWholesaleSpecialPrice: undefined,
  }));
  const bookedPayMoney = booking && paidWith(booking, order);
  return { ...wholesaleOutSlice.initialState, order: { ...order, bookedPayMoney, images, details } };
}

type Listed = Pick<WholesaleSaleOrder, 'orderFid'> & Partial<Pick<WholesaleSaleOrder, 'state'>>;

/** How a saved sale is opened. The list has its state, so a pending sale is locked before it is read. */
export const saleOpening = ({ orderFid, state }: Listed): Opening<SaleState> => ({
  slice: wholesaleOutSlice,
  key: orderFid,
  read: () => readSale(orderFid),
  lock: centerLock('批发销售', orderFid),
  isEditable: ({ order }) => isSalePending(order),
  wasEditable: state && isSalePending({ state }),
});
