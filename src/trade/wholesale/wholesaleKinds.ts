import { inOrder } from '#/documents/attempt';
import type { SavedKind } from '#/documents/saveDocument';
import type { BookingState, ComplaintState, SaleState } from '#/trade/wholesale/wholesaleDrafts';
import {
  createInnerOrder,
  getWholesaleOrder,
  type SavedWholesaleOrder,
  saveOrder,
  saveSaleOrder,
} from '#/trade/wholesale/wholesaleService';

/** How an order is saved that staff book for a client, or that a client places. */
export const bookingKind: SavedKind<BookingState, SavedWholesaleOrder> = {
  number: inOrder('orderFid'),
  requestId: inOrder('uuid'),
  attempt: inOrder('attempt'),
  checks: [],
  send: ({ order }, { audit }) => saveOrder(order, audit),
  numberIn: ({ wholesaleBookFid }) => wholesaleBookFid,
  isAudited: async ({ order }) => (await getWholesaleOrder(order.orderFid)).state.stateCode !== 1,
};

/** How a sale to a client is saved. */
export const saleKind: SavedKind<SaleState, { orderFid: string }> = {
  number: inOrder('orderFid'),
  requestId: inOrder('uuid'),
  attempt: inOrder('attempt'),
  checks: [],
  send: ({ order }, { audit }) => saveSaleOrder(order, audit),
  numberIn: ({ orderFid }) => orderFid,
};

/** How an after-sales application is saved. */
export const complaintKind: SavedKind<ComplaintState, { innerOrderFid: string }> = {
  number: inOrder('innerOrderFid'),
  requestId: inOrder('uuid'),
  attempt: inOrder('attempt'),
  apart: inOrder('images'),
  checks: [],
  send: ({ order }, { audit }) => createInnerOrder({ ...order, auditFlag: audit }),
  numberIn: ({ innerOrderFid }) => innerOrderFid,
};
