import { useLoad } from '#/components/hooks/useLoad';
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

/** A requisition that is being worked on: the one in the cart, or a saved one. */
export type Requisition = DocumentStore<Cart>;

export const useRequisition = (): Requisition => useDocument(cartSlice);
export const useCart = (requisition: Requisition): Cart => useDocumentState(requisition, (cart) => cart);

/** Tells the lines of a list apart. Those that two people have added to an order may have the same number. */
export const requestLineKey = ({ itemNum, orderDetailNum }: RequestOrderLine): string => `${itemNum}/${orderDetailNum}`;

/** What holds for the quantity of a line while the order is as it is now. */
export const quantityRules = ({ details, requestOrderType }: Cart, line: RequestOrderLine): QuantityRules => ({
  setting: getSession().setting,
  orderType: requestOrderType,
  others: details.filter((each) => each.itemNum === line.itemNum && !isLine(line)(each)),
});

/** Puts lines into the requisition at the price that belongs to their quantity. One without a quantity goes. */
export const putLines = (requisition: Requisition, items: RequestOrderLine | RequestOrderLine[]): void =>
  requisition.dispatch(setGoods({ items, setting: getSession().setting }));

/** Takes a line out, whatever it orders. */
export const removeRequestLine = (requisition: Requisition, line: RequestOrderLine): void =>
  requisition.dispatch(removeItem(line));

/**
 * Remembers a line with its place, or that it is missing. The returned function restores that. A line that was removed
 * meanwhile stays away, unless `isRemoved` says that the caller has removed it.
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

/** Who may see what the goods cost. */
export const requestPrice = ({ requestOrderType }: Pick<Cart, 'requestOrderType'>): string =>
  requestOrderType === DIRECT_SALE ? NO_PRICE_AUTH : '配送价查看';

/** The branch that supplies the order. */
export const centreOf = ({ outBranchNum }: Pick<Cart, 'outBranchNum'>) =>
  getSession().basicData.allActiveBranchs.find(({ branchNum }) => branchNum === outBranchNum);

/** Policies change while a cart lies on the device. They are read again when it is opened, and price its lines. */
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

/** Reads them for a screen that works on the requisition. Without them it keeps its prices. */
export const useRequestPolicies = (requisition: Requisition) =>
  useLoad(() => readPolicies(requisition), [requisition], { onError: console.warn });
