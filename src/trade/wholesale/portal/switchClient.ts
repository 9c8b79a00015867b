import { draftOf } from '#/documents/documentStore';
import { setPreferences } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { setUnionUser } from '#/services/session/unionUser';
import { type ClientRecord, updateUser } from '#/services/session/user';
import { claimSlice } from '#/trade/wholesale/claim/claimDraft';
import { beginClientOrder } from '#/trade/wholesale/portal/dealerCart';

/**
 * Switches the user to another client. Unfinished documents belong to the last client and are dropped. The next sign-in
 * starts with the new client.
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
