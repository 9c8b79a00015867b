import { useEffect, useState } from 'react';
import { Modal } from '#/components/overlay/Modal';
import { createDocument } from '#/documents/documentStore';
import { noteTry, openTry } from '#/documents/lostReply';
import { matchingLine } from '#/documents/matchingLine';
import { changeLine } from '#/services/documents/changeLine';
import { quantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import type { OpenTry } from '#/services/session/openTries';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { purchaseBackSlice, type ReturnOrder, type ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { type PurchaseReturn, savePurchaseReturnLine } from '#/trade/purchase/return/returnDocument';

/** One of the returns that are made from an application. */
export interface AppliedReturn {
  document: PurchaseReturn;
  /** The return with the quantities of the application, which are the largest ones allowed. */
  applied: ReturnOrder;
  /** The return with the user's changes. */
  order: ReturnOrder;
}

export const isStored = ({ attempt }: ReturnOrder): boolean => attempt?.state === 'saved';

const hasLines = ({ order }: AppliedReturn): boolean => order.details.length > 0;

const asTheyAre = (returns: readonly Omit<AppliedReturn, 'order'>[]): AppliedReturn[] =>
  returns.map((each) => ({ ...each, order: each.document.get().order }));

/** Begins the returns, or continues with the missing ones if the user or the app has stopped halfway. */
function beginReturns(orderFid: string, orders: readonly ReturnOrder[]): Omit<AppliedReturn, 'order'>[] {
  const name = `appliedReturns/${orderFid}`;
  const begun = openTry<OpenTry & { orders: ReturnOrder[] }>(name)?.orders;
  const returns = orders.map((applied) => {
    const order = begun?.find(({ supplierNum }) => supplierNum === applied.supplierNum) ?? applied;
    return { document: createDocument(purchaseBackSlice, String(applied.supplierNum), { order }), applied };
  });
  const keep = () => {
    const now = returns.map(({ document }) => document.get().order);
    const isOpen = now.some(({ attempt }) => attempt) && !now.every(isStored);
    noteTry(name, isOpen ? { at: Date.now(), ...{ orders: now } } : undefined);
  };
  for (const { document } of returns) document.subscribe(keep);
  return returns;
}

/**
 * Returns the returns that are made from an application. Each has a store of its own, in which its save notes its
 * progress. Returns without lines are left out.
 */
export function useAppliedReturns(orderFid: string, orders: readonly ReturnOrder[]): AppliedReturn[] {
  const [documents] = useState(() => beginReturns(orderFid, orders));
  const [returns, setReturns] = useState(() => asTheyAre(documents));
  useEffect(() => {
    const stops = documents.map(({ document }) => document.subscribe(() => setReturns(asTheyAre(documents))));
    return () => {
      for (const stop of stops) stop();
    };
  }, [documents]);
  return returns.filter(hasLines);
}

/** Whether the quantity is allowed. Shows the reason if it isn't. */
export function isWithin({ itemName, itemUseQty, itemUseUnit }: ReturnOrderLine, quantity: number): boolean {
  const problem =
    quantity > itemUseQty
      ? $t(
          { defaultMessage: '商品{itemName}退货数量不可以超过{itemUseQty}{itemUseUnit}' },
          { itemName, itemUseQty, itemUseUnit },
        )
      : quantityProblem(quantity, quantityBounds('purchaseReturn', getSession().setting));
  if (problem) Modal.error(problem);
  return !problem;
}

export function changeQuantity({ document, applied }: AppliedReturn, line: ReturnOrderLine, quantity: number): void {
  const most = matchingLine(applied.details, line);
  if (most && isWithin(most, quantity))
    savePurchaseReturnLine(document, changeLine(line, { useQty: quantity }, { kind: 'purchaseReturn' }).line);
}
