import { draftOf } from '#/documents/documentStore';
import { askAboutDraft } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { isWholesaleClient } from '#/services/http/byUser';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { isMaking } from '#/trade/wholesale/claim/claim';
import { claimOpening } from '#/trade/wholesale/claim/claimKind';
import { newClaim } from '#/trade/wholesale/claim/newClaim';
import { type WhsInnerOrder, wholesaleInnerSlice } from '#/trade/wholesale/claim/whsInnerOrder';

type Listed = Pick<WhsInnerOrder, 'innerOrderFid' | 'state'>;

/** For lists: opens an application. One that is still being made can be changed, whoever makes it. */
export function useOpenClaim(): (row: Listed) => void {
  const edit = useOpenDocument({
    opening: claimOpening,
    show: ({ key }) => navigate('whs/wholesale-inner/create', { id: key! }),
  });
  return (row) => {
    if (isMaking(row)) return edit(row);
    const id = row.innerOrderFid;
    if (isWholesaleClient()) navigate('dealer/inner-order-detail', { id });
    else navigate('whs/wholesale-inner/order', { id });
  };
}

/** A client begins an application of its own, with the goods that it may send back, or goes on with the unfinished one. */
export async function beginOwnClaim(): Promise<void> {
  const answer = await askAboutDraft(wholesaleInnerSlice);
  if (!answer) return;
  if (answer === 'anew') draftOf(wholesaleInnerSlice).set(newClaim(getSession().user));
  navigate('whs/wholesale-inner/goods');
}
