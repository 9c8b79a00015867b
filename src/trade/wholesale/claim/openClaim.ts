import { choose } from '#/components/overlay/ask';
import { draftOf } from '#/documents/documentStore';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { isWholesaleClient } from '#/services/http/byUser';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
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
  const draft = draftOf(wholesaleInnerSlice);
  const isUnfinished = draft.get().order.whsInnerOrderDetails.length > 0;
  const begins = isUnfinished
    ? await choose($t({ defaultMessage: '有未提交的售后申请' }), [
        { label: $t({ defaultMessage: '继续填写' }), value: false },
        { label: $t({ defaultMessage: '清除后重新申请' }), value: true },
      ])
    : true;
  if (begins === undefined) return;
  if (begins) draft.set(newClaim(getSession().user));
  navigate('whs/wholesale-inner/goods');
}
