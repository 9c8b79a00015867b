import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import { requestOrderAuto } from '#/trade/requisition/guide';
import { findRecentRequisitions } from '#/trade/requisition/requestOrderService';

/** A requisition that the back office creates by itself. */
export interface AutomaticRequisition {
  branchNum: number;
  outBranchNum: number;
  /** Set when the order of a save without a reply was found. */
  orderFid?: string;
}

/**
 * How an automatic requisition is created. It has no request id: after a lost reply it is found among the user's latest
 * orders.
 */
export const automaticRequisitionKind: SavedKind<AutomaticRequisition, unknown> = {
  number: member('orderFid'),
  checks: [],
  send: requestOrderAuto,
  find: async (order, at) => alike(await findRecentRequisitions(order, at), 'orderFid', {}, 'orderCreator'),
  savesOnce: true,
};
