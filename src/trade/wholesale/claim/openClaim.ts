import { draftOf } from '#/documents/documentStore';
import { askAboutDraft, askToStartAnew } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { isWholesaleClient } from '#/services/http/byUser';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { changeClaim, isMaking } from '#/trade/wholesale/claim/claim';
import { claimScope, searchClaimGoods } from '#/trade/wholesale/claim/claimGoods';
import { claimOpening } from '#/trade/wholesale/claim/claimKind';
import { claimOfOrder, newClaim, withArrived } from '#/trade/wholesale/claim/newClaim';
import { claimSlice, type WhsInnerOrder } from '#/trade/wholesale/claim/whsInnerOrder';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';

type Listed = Pick<WhsInnerOrder, 'innerOrderFid' | 'state'>;

/** Shows an application that was handed in: to its client, or to those who answer it. */
const showHandedIn = (id: string): void => {
  if (isWholesaleClient()) navigate('dealer/inner-order-detail', { id });
  else navigate('whs/wholesale-inner/order', { id });
};

/** Shows an application that was saved or handed in just now. */
export const showClaim = (id: string, isHandedIn: boolean): void =>
  isHandedIn ? showHandedIn(id) : navigate('whs/wholesale-inner/create', { id });

/** For lists: opens an application. One that is still being made can be changed, whoever makes it. */
export function useOpenClaim(): (row: Listed) => void {
  const edit = useOpenDocument({
    opening: claimOpening,
    show: ({ key }) => navigate('whs/wholesale-inner/create', { id: key! }),
  });
  return (row) => (isMaking(row) ? edit(row) : showHandedIn(row.innerOrderFid));
}

/** The lines of an order that have arrived, at least in part, and whose goods may go back. */
async function returnable(order: WholesaleOrder): Promise<WholesaleLine[]> {
  const arrived = order.details.filter(({ itemSaleQty }) => !!itemSaleQty);
  if (!arrived.length) return [];
  const itemNumString = arrived.map(({ itemNum }) => itemNum).join(',');
  const goods = await searchClaimGoods(' ', 1, arrived.length, { ...claimScope(order), itemNumString });
  return arrived.filter((line) => goods.some(({ itemNum }) => itemNum === line.itemNum));
}

/** A client complains of an order: the application begins with what has arrived of it. */
export async function beginClaimOfOrder(order: WholesaleOrder): Promise<void> {
  const lines = await returnable(order);
  if (!lines.length) throw new Error($t({ defaultMessage: '该订单没有可申请售后的商品' }));
  const goOn = () => navigate('whs/wholesale-inner/create');
  const draft = draftOf(claimSlice);
  const claim = claimOfOrder(order, lines);
  const { about, order: begun } = draft.get();
  if (about === order.orderFid) {
    changeClaim(draft, {
      whsInnerOrderDetails: withArrived(begun.whsInnerOrderDetails, claim.order.whsInnerOrderDetails),
    });
  } else if (await askToStartAnew({ slice: claimSlice, goOn })) draft.set(claim);
  else return;
  goOn();
}

/** A client begins an application of its own, with the goods that it may send back, or goes on with the unfinished one. */
export async function beginOwnClaim(): Promise<void> {
  const answer = await askAboutDraft(claimSlice);
  if (!answer) return;
  if (answer === 'anew') draftOf(claimSlice).set(newClaim(getSession().user));
  navigate('whs/wholesale-inner/goods');
}
