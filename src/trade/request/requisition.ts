import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { useDocument } from '#/documents/openDocument';
import { NO_PRICE_AUTH } from '#/services/constants/appConstants';
import { getSession } from '#/services/session/session';
import { type Cart, cartSlice } from '#/trade/request/cart';
import type { RequestOrderLine } from '#/trade/request/requestLine';
import { getTransferPolicy } from '#/trade/request/requestOrderService';
import { DIRECT_SALE } from '#/trade/request/requestQuantity';

const { setGoods, setPolicy } = cartSlice.actions;

/** A requisition that is being worked on: the one in the cart, or a saved one. */
export type Requisition = DocumentStore<Cart>;

export const useRequisition = (): Requisition => useDocument(cartSlice);
export const useCart = (requisition: Requisition): Cart => useDocumentState(requisition, (cart) => cart);

export const linesOf = ({ details }: Pick<Cart, 'details'>): RequestOrderLine[] => [...details.values()];

/** Puts lines into the requisition at the price that belongs to their quantity. One without a quantity goes. */
export const putLines = (requisition: Requisition, items: RequestOrderLine | RequestOrderLine[]): void =>
  requisition.dispatch(setGoods({ items, setting: getSession().setting }));

/** Who may see what the goods cost. */
export const requestPrice = ({ requestOrderType }: Pick<Cart, 'requestOrderType'>): string =>
  requestOrderType === DIRECT_SALE ? NO_PRICE_AUTH : '配送价查看';

/** Policies change while a cart lies on the device, so they are read again when it is opened. */
export async function readPolicies(requisition: Requisition): Promise<void> {
  const { policy, branchNum, outBranchNum } = requisition.get();
  if (policy || !branchNum) return;
  requisition.dispatch(setPolicy(await getTransferPolicy({ branchNum, outBranchNum })));
}
