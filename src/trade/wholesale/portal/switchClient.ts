import { draftOf } from '#/documents/documentStore';
import { setPreferences } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { setUnionUser } from '#/services/session/unionUser';
import { type ClientRecord, updateUser } from '#/services/session/user';
import { claimSlice } from '#/trade/wholesale/claim/whsInnerOrder';
import { beginClientOrder } from '#/trade/wholesale/portal/dealerCart';

/**
 * From here on the user works for another client. What was unfinished belongs to the last one and goes; the next sign-in
 * begins with the new one.
 */
export async function switchClient(client: ClientRecord): Promise<void> {
  const { unionUser } = getSession();
  const { clientFid, clientName, clientType, clientPhone, clientShipAddr, branchNum, clientParentFid } = client;
  dispatch(
    updateUser({
      clientFid,
      clientName,
      clientType,
      clientPhone,
      clientShipAddr,
      branchNum,
      mainClientFid: clientParentFid ? undefined : clientFid,
      clientParentFid: clientParentFid || undefined,
    }),
  );
  dispatch(setUnionUser({ ...unionUser, partner_id: client.userCenterPartnerId }));
  dispatch(setPreferences({ client }));
  draftOf(claimSlice).set(claimSlice.initialState);
  await beginClientOrder();
}
