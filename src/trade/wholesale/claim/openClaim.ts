import { draftOf } from '#/documents/documentStore';
import { mayReplace } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { isWholesaleClient } from '#/services/http/byUser';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { changeClaim, isMaking } from '#/trade/wholesale/claim/claim';
import { claimSlice, type WhsInnerOrder } from '#/trade/wholesale/claim/claimDraft';
import { claimScope, searchClaimGoods } from '#/trade/wholesale/claim/claimGoods';
import { claimOpening } from '#/trade/wholesale/claim/claimKind';
import { claimOfOrder, newClaim, withArrived } from '#/trade/wholesale/claim/newClaim';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

type Listed = Pick<WhsInnerOrder, 'innerOrderFid' | 'state'>;

/** Opens a submitted application: the client's view, or the one for staff who answer it. */
const showHandedIn = (id: string): void => {
  if (isWholesaleClient()) navigate('dealer/inner-order-detail', { id });
  else navigate('whs/wholesale-inner/order', { id });
};

/** Opens an application that was just saved or submitted. */
export const showClaim = (id: string, isHandedIn: boolean): void =>
  isHandedIn ? showHandedIn(id) : navigate('whs/wholesale-inner/create', { id });

/** Returns a function that opens an application from a list. Unsubmitted ones open in the editor. */
export function useOpenClaim(): (row: Listed) => void {
  const edit = useOpenDocument({
    opening: claimOpening,
    show: ({ key }) => navigate('whs/wholesale-inner/create', { id: key! }),
  });
  return (row) => (isMaking(row) ? edit(row) : showHandedIn(row.innerOrderFid));
}

/** Returns the lines of an order that were at least partly delivered and whose goods can be returned. */
async function returnable(order: WholesaleOrder): Promise<WholesaleLine[]> {
  const arrived = order.details.filter(({ itemSaleQty }) => !!itemSaleQty);
  if (!arrived.length) return [];
  const itemNumString = arrived.map(({ itemNum }) => itemNum).join(',');
  const goods = await searchClaimGoods(' ', 1, arrived.length, { ...claimScope(order), itemNumString });
  return arrived.filter((line) => goods.some(({ itemNum }) => itemNum === line.itemNum));
}

/** Starts an application of a client with the delivered goods of an order. */
export async function beginClaimOfOrder(order: WholesaleOrder): Promise<void> {
  const lines = await returnable(order);
  if (!lines.length) throw new Error($t({ defaultMessage: '该订单没有可申请售后的商品' }));
  const draft = draftOf(claimSlice);
  const claim = claimOfOrder(order, lines);
  const { about, order: begun } = draft.get();
  if (about === order.orderFid) {
    changeClaim(draft, {
      whsInnerOrderDetails: withArrived(begun.whsInnerOrderDetails, claim.order.whsInnerOrderDetails),
    });
  } else if (await mayReplace({ slice: claimSlice })) draft.set(claim);
  else return;
  navigate('whs/wholesale-inner/create');
}

/** Starts an application of a client with any goods that can be returned. */
export async function beginOwnClaim(): Promise<void> {
  if (!(await mayReplace({ slice: claimSlice }))) return;
  draftOf(claimSlice).set(newClaim(getSession().user));
  navigate('whs/wholesale-inner/goods');
}
