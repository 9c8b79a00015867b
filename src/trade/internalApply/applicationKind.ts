import { inOrder } from '#/documents/attempt';
import type { SavedKind } from '#/documents/saveDocument';
import { getSession } from '#/services/session/session';
import { createOrder, getOrder } from '#/trade/internalApply/innerOrderService';
import type { ApplicationState, InnerOrder } from '#/trade/internalApply/internalApply';

/** The states in which an application waits for its audit. */
const isMaking = ({ innerOrderStateCode }: InnerOrder): boolean => innerOrderStateCode <= 1;

/** How an application of a branch is saved. */
export const applicationKind: SavedKind<ApplicationState, InnerOrder> = {
  number: inOrder('innerOrderFid'),
  requestId: inOrder('orderUuid'),
  attempt: inOrder('attempt'),
  apart: inOrder('images'),
  checks: [],
  send: ({ order }, { audit }) => createOrder(order, audit, getSession().user),
  numberIn: ({ innerOrderFid }) => innerOrderFid,
  isAudited: async ({ order: { innerOrderFid: orderFid } }) => !isMaking(await getOrder({ orderFid })),
};
