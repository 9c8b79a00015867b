import { inOrder } from '#/documents/attempt';
import { centerLock, type Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { getImages, updateImages } from '#/services/documents/images';
import { type BookingState, bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { orderTotals } from '#/trade/wholesale/portal/cartMoney';
import { quantityByGoods } from '#/trade/wholesale/quantityByGoods';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { withOwnPrice } from '#/trade/wholesale/wholesalePrices';
import {
  bookingNumberIn,
  getWholesaleOrder,
  type SavedWholesaleOrder,
  saveWholesaleBooking,
} from '#/trade/wholesale/wholesaleService';

const BOOKING_PICTURES = 'wholesale_book_image';

/** How an order is saved, whether staff or the client has entered it. */
export const bookingKind: SavedKind<BookingState, SavedWholesaleOrder> = {
  number: inOrder('orderFid'),
  requestId: inOrder('uuid'),
  apart: inOrder('images'),
  checks: [],
  send: (state, { audit }) =>
    saveWholesaleBooking({ ...state.order, wholesaleBookPostFee: orderTotals(state).freight }, audit),
  numberIn: bookingNumberIn,
  read: ({ order }) => readBooking(order.orderFid),
  isAudited: async ({ order }) => (await getWholesaleOrder(order.orderFid)).state.stateCode !== 1,
  follow: (orderFid, { order: { images, branchNum } }) =>
    updateImages(BOOKING_PICTURES, orderFid, images, { branchNum }),
};

async function readBooking(orderFid: string): Promise<BookingState> {
  const [order, images] = await Promise.all([getWholesaleOrder(orderFid), getImages(BOOKING_PICTURES, orderFid)]);
  const { wholesaleBookPostFee: fixedFreight = 0, wholesaleBookFeeType: feeType = '', orderMemo } = order;
  return {
    ...bookingSlice.initialState,
    wholesaleQty: quantityByGoods(order.details),
    order: {
      ...order,
      orderMemo: orderMemo ?? '',
      images,
      details: order.details.map(withOwnPrice),
    },
    fixedFreight: fixedFreight ?? 0,
    feeType: feeType ?? '',
  };
}

type Listed = Pick<WholesaleOrder, 'orderFid'> & Partial<Pick<WholesaleOrder, 'state'>>;

const isPending = ({ state }: Pick<WholesaleOrder, 'state'>): boolean => state.stateCode === 1;

/** How staff open a saved order. The list has its state, so a pending order is locked before it is read. */
export const bookingOpening = ({ orderFid, state }: Listed): Opening<BookingState> => ({
  slice: bookingSlice,
  key: orderFid,
  read: () => readBooking(orderFid),
  lock: centerLock('批发订单', orderFid),
  isEditable: ({ order }) => isPending(order),
  wasEditable: state && isPending({ state }),
});
