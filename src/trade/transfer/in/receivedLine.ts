import type { Countable } from '#/documents/takenUpAgain';
import type { TransferInOrder, TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';

/** A line that is received or reviewed. It may merge lines of several orders. */
export interface ReceivedLine extends TransferReceiveLine, Countable {
  /** The sent quantity, in the use unit. */
  sentUseQty?: number;
  /** The rate of the sent line. Weighed goods that were received in part have a rate of their own. */
  sentRate?: number;
  /** What the sent goods cost, as long as all of them are still to come. */
  sentMoney?: number;
  /** The largest quantity that can still be received, in base and in use units. */
  maxItemQty?: number;
  maxItemUseQty?: number;
  /** The largest quantity of presents that can still be received, in base units. */
  maxPresentQty?: number;
  /** The user has ticked the line as received. */
  confirmed?: boolean;
}

/** Returns whether the line is ticked and holds goods or presents. */
export const isReceived = ({ confirmed, itemQty, itemPresentQty }: ReceivedLine): boolean =>
  !!confirmed && !!(itemQty || itemPresentQty);

/** The receipt state of a document: 1 not received, 2 partly received, 3 fully received. */
export type ReceivedState = 1 | 2 | 3;

/** A transfer-out or a transfer-in order that is received or reviewed. */
export interface ReceivedOrder extends Omit<TransferInOrder, 'details'> {
  details: ReceivedLine[];
  orderStateType?: ReceivedState;
  /** The lines begin without quantities, which come by scan or scale. */
  beginsEmpty?: boolean;
}
