import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { NO_PRICE_AUTH } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { type Cart, cartSlice, isLine } from '#/trade/requisition/cart';
import { atRequestPolicyPrice, withoutPolicy } from '#/trade/requisition/policyPrices';
import { getTransferPolicy } from '#/trade/requisition/requestGoodsService';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';
import { DIRECT_SALE, type QuantityRules } from '#/trade/requisition/requestQuantity';

const { removeItem, setGoods, setState } = cartSlice.actions;

/** A requisition that the user works on: the one in the cart, or a saved one. */
export type Requisition = DocumentStore<Cart>;

export const useRequisition = (): Requisition => useDocument(cartSlice);
export const useCart = (requisition: Requisition): Cart => useDocumentState(requisition, (cart) => cart);

/** Returns the key of a line in lists. Lines that two users have added to an order may have the same number. */
export const requestLineKey = ({ itemNum, orderDetailNum }: RequestOrderLine): string => `${itemNum}/${orderDetailNum}`;

/** Returns the rules for the quantity of a line in the current order. */
export const quantityRules = ({ details, requestOrderType }: Cart, line: RequestOrderLine): QuantityRules => ({
  setting: getSession().setting,
  orderType: requestOrderType,
  others: details.filter((each) => each.itemNum === line.itemNum && !isLine(line)(each)),
});

/** Stores lines in the requisition with the price for their quantity. Lines without a quantity are removed. */
export const putLines = (requisition: Requisition, items: RequestOrderLine | RequestOrderLine[]): void =>
  requisition.dispatch(setGoods({ items, setting: getSession().setting }));

/** Removes a line, even if it has a quantity. */
export const removeRequestLine = (requisition: Requisition, line: RequestOrderLine): void =>
  requisition.dispatch(removeItem(line));

/**
 * Saves the state and the place of a line, or its absence. The returned function restores them. It doesn't restore a
 * line that was removed meanwhile, unless `isRemoved` says that the caller has removed it.
 */
export function keepPlace(requisition: Requisition, line: RequestOrderLine): (isRemoved: boolean) => void {
  const { details } = requisition.get();
  const at = details.findIndex(isLine(line));
  return (isRemoved) => {
    const cart = requisition.get();
    const isChanged = isLine(details[at] ?? line);
    if (!isRemoved && !cart.details.some(isChanged)) return;
    const lines = cart.details.filter((each) => !isChanged(each));
    if (at >= 0) lines.splice(at, 0, details[at]!);
    requisition.dispatch(setState({ ...cart, details: lines }));
  };
}

/** The right to see the prices of the goods. */
export const requestPrice = ({ requestOrderType }: Pick<Cart, 'requestOrderType'>): string =>
  requestOrderType === DIRECT_SALE ? NO_PRICE_AUTH : '配送价查看';

/** Returns the branch that supplies the order. */
export const centreOf = ({ outBranchNum }: Pick<Cart, 'outBranchNum'>) =>
  getSession().basicData.allActiveBranchs.find(({ branchNum }) => branchNum === outBranchNum);

/** Reads the policies again when a cart is opened, as they may have changed, and updates the prices of its lines. */
export async function readPolicies(requisition: Requisition): Promise<void> {
  const before = requisition.get();
  if (before.policy || !before.branchNum) return;
  const policy = await getTransferPolicy(before);
  const cart = requisition.get();
  if (cart.policy || cart.branchNum !== before.branchNum || cart.outBranchNum !== before.outBranchNum) return;
  const { setting } = getSession();
  const details = cart.details.map((line) => atRequestPolicyPrice(withoutPolicy(line), policy, setting));
  requisition.dispatch(setState({ ...cart, policy, details }));
}

/** Reads the policies for a screen. Until that succeeds, the lines keep their prices. */
export const useRequestPolicies = (requisition: Requisition) =>
  useLoad(() => readPolicies(requisition), [requisition], { onError: tellFailure });
