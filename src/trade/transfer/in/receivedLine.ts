import type { Countable } from '#/documents/takenUpAgain';
import { lineOptions } from '#/services/documents/lineOptions';
import { showLotNumber } from '#/services/goods/isLotItem';
import { exactUseQty } from '#/services/goods/units';
import { product, quotient, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { TransferInOrder, TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';

/** A line that is received or reviewed. It may merge lines of several orders. */
export interface ReceivedLine extends TransferReceiveLine, Countable {
  /** The sent quantity, in the use unit. */
  sentUseQty?: number;
  /** The rate of the sent line. Weighed goods that were received in part have a rate of their own. */
  sentRate?: number;
  /** What the sent goods cost, as long as all of them are still to come. */
  sentMoney?: number;
  /** The deposit for the baskets of one use unit. The deposit of the line follows its quantity. */
  packPrice?: number;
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

/**
 * Returns how many pieces are still to come, where each has its own weight. After heavy ones the open weight may be that
 * of 1.6 pieces, which are 2.
 */
export function piecesToCome(line: ReceivedLine): number | undefined {
  const subject = { kind: 'transferReceipt', isLotLine: showLotNumber(line.itemCostMode) } as const;
  if (lineOptions(line, subject, getSession().setting).cascade) return undefined;
  return round(round(line.maxItemUseQty ?? 0, 2), 0, 'up');
}

/** Returns the deposit for the baskets of one use unit, if the line has any. */
export function packPriceOf({ otherFee, ...line }: TransferReceiveLine): number | undefined {
  const packs = exactUseQty(line);
  return otherFee && packs ? quotient(otherFee, packs) : undefined;
}

/** Returns the deposit for baskets, which is part of the sent one where only a part has come. */
export const depositOf = ({ packPrice, otherFee, ...line }: ReceivedLine): number | undefined =>
  packPrice === undefined ? otherFee : round(product(packPrice, exactUseQty(line)), 2);

/** Returns the line with a typed deposit for its baskets. 0 is one, too, and applies to each order of a merged line. */
export const withDeposit = (line: ReceivedLine, otherFee: number): ReceivedLine => ({
  ...line,
  otherFee,
  packPrice: otherFee && packPriceOf({ ...line, otherFee }),
});

/** The receipt state of a document: 1 not received, 2 partly received, 3 fully received. */
export type ReceivedState = 1 | 2 | 3;

/** A transfer-out or a transfer-in order that is received or reviewed. */
export interface ReceivedOrder extends Omit<TransferInOrder, 'details'> {
  details: ReceivedLine[];
  orderStateType?: ReceivedState;
  /** The lines begin without quantities, which come by scan or scale. */
  beginsEmpty?: boolean;
}
