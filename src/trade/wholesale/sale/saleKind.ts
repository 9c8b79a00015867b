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
import {
  leftOfPayment,
  leftToSell,
  otherPrices,
  readBookedPay,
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

const PICTURES = 'wholesale_order_image';

/** What the sold lines cost together. */
export const saleMoney = (lines: readonly WholesaleLine[]): number => orderStatistic(soldLines(lines)).money;

/** Why the lines can't be sold like this. Goods may stand there several times, in other lots, grades or units. */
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

/** What the client gets, and where that is more than it still waits for, or costs another price than it has ordered at. */
async function goodsOfSale({ order }: SaleState, booking: WholesaleOrder | undefined): Promise<Booked> {
  const lines = soldLines(order.details);
  const seesMoney = may(SALE_PRICE);
  const sold = await goodsForClient(order, lines, { seesMoney });
  const ordered = booking?.details ?? [];
  const more = unusualIn(lines, { expected: leftToSell(order, ordered) });
  const isVoid = !!booking && isBookingVoid(booking) && $t({ defaultMessage: '批发订单已作废' });
  return { ...sold, warnings: [isVoid, ...(sold.warnings ?? []), ...more, seesMoney && otherPrices(lines, ordered)] };
}

/** Other sales may have used up what the client has paid with the order. A try without a reply may itself have done so. */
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
    const agrees = isOverpaid(saleMoney(details), paid, press.audit)
      ? await askOverpaid(await goods(), paid)
      : await asksFirst(noun, goods)(now, press);
    // Who doesn't agree finds the payment as it is now.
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

/** How a new sale is saved, and how one that was saved before. */
export const saleKind = kindCalled(() => $t({ defaultMessage: '销售单' }));
export const savedSaleKind = kindCalled(() => $t({ defaultMessage: '批发销售单' }));

type Asker = Pick<WholesaleSaleOrder, 'branchNum' | 'clientFid' | 'storehouseNum' | 'details'>;

/** The goods that are sold, also those that have left the range since they were ordered. */
export const goodsToSell = ({ branchNum, clientFid, storehouseNum, details }: Asker, asked: GoodsQuery) =>
  goodsOfLines(details, { ...asked, queryAll: true, queryInventory: true, branchNum, clientFid, storehouseNum });

const ANY_GOODS: GoodsQuery = {
  filterType: undefined,
  orderType: undefined,
  taskType: undefined,
  queryCenterInventory: undefined,
};

/** A saved sale with all by which its lines are found. */
export async function readFindableSale(orderFid: string): Promise<WholesaleSaleOrder> {
  const order = await getSaleOrder(orderFid);
  const goods = await goodsToSell(order, ANY_GOODS);
  return { ...order, details: order.details.map((line) => identified(line, goods)) };
}

async function readSale(orderFid: string): Promise<SaleState> {
  const [order, images] = await Promise.all([readFindableSale(orderFid), getImages(PICTURES, orderFid)]);
  const details = order.details.map((line) => ({
    ...line,
    orderedQty: line.itemQty,
    // What was saved keeps its price, whatever is promoted now.
    itemWholesaleSpecialPrice: undefined,
  }));
  const bookedPayMoney = await readBookedPay(order);
  return {
    ...wholesaleOutSlice.initialState,
    order: { ...order, bookedPayMoney, images, details },
  };
}

type Listed = Pick<WholesaleSaleOrder, 'orderFid'> & Partial<Pick<WholesaleSaleOrder, 'state'>>;

/** How a saved sale is opened. A list knows whether it waits, so that it is locked before it is read. */
export const saleOpening = ({ orderFid, state }: Listed): Opening<SaleState> => ({
  slice: wholesaleOutSlice,
  key: orderFid,
  read: () => readSale(orderFid),
  lock: centerLock('批发销售', orderFid),
  isEditable: ({ order }) => isSalePending(order),
  wasEditable: state && isSalePending({ state }),
});
