import { messageOf } from '#/services/http/reply';
import { setBasicData } from '#/services/session/basicData';
import { initPreferences, type Preferences } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { setSettings } from '#/services/session/setting';
import { setUnionUser, type UnionUser } from '#/services/session/unionUser';
import { type ClientRecord, setUser, type User } from '#/services/session/user';
import { compatibleWithFUND, getSecuritySettings, hasWaterMark } from '#/services/user/userCenterService';
import { initDealer } from '#/trade/wholesale/portal/dealerCart';
import { getChildPOSClient, getDealerSettins } from '#/trade/wholesale/portal/dealerService';

/** The client waits for the goods during each request, so independent ones are sent together. */
export async function setUpWholesaleClient(vio: User, union: UnionUser | undefined): Promise<void> {
  const { preferences } = getSession();
  const [identity, enableWaterMark, outlet] = await Promise.all([
    union && forFund(vio, union),
    wantsWaterMark(union),
    fillCart(vio, preferences),
  ]);
  if (identity) dispatch(setUnionUser(outlet ? { ...identity, partner_id: outlet.userCenterPartnerId } : identity));
  dispatch(setBasicData({ enableWaterMark }));
}

/** Reads the cart of the outlet that the client orders for. It depends on the settings. */
async function fillCart(vio: User, preferences: Preferences): Promise<ClientRecord | undefined> {
  const outlet = preferences.client && (await findOutlet(vio, preferences.client));
  dispatch(setUser(outlet ? atOutlet(vio, outlet) : vio));
  const settings = await getDealerSettins();
  // Stored again, because the last logout may have removed the record.
  dispatch(initPreferences(preferences));
  dispatch(setSettings(settings));
  await initDealer();
  return outlet;
}

function forFund(vio: User, user: UnionUser): Promise<UnionUser> {
  const chosen = getSession().preferences.branch?.branchNum;
  const branch = vio.branchs?.find(({ branchNum }) => branchNum === chosen);
  const { bookCode, branchNum } = vio;
  return compatibleWithFUND({
    user,
    bookCode,
    branchNum,
    branch_id: branch?.branchUserCenterId,
    isWholesaleClient: true,
  });
}

/** Returns the last chosen outlet, if it still exists. */
async function findOutlet(vio: User, chosen: ClientRecord): Promise<ClientRecord | undefined> {
  const { storedClientFid, whsClientList } = vio;
  const family = (whsClientList ?? []).map(({ clientFid }) => clientFid);
  if (storedClientFid) family.push(storedClientFid);
  try {
    const outlets = await getChildPOSClient({ parentClient: storedClientFid, parentClientFids: family });
    return outlets.find(({ clientFid }) => clientFid === chosen.clientFid);
  } catch (error) {
    console.warn(messageOf(error));
    // Otherwise the next order would be for another shop.
    return chosen;
  }
}

const atOutlet = (vio: User, outlet: ClientRecord): User => ({
  ...vio,
  clientFid: outlet.clientFid,
  clientName: outlet.clientName,
  clientType: outlet.clientType,
  clientPhone: outlet.clientPhone,
  clientShipAddr: outlet.clientShipAddr,
  branchNum: outlet.branchNum,
  mainClientFid: outlet.clientParentFid ? '' : outlet.clientFid,
  clientParentFid: outlet.clientParentFid,
});

const wantsWaterMark = (user: UnionUser | undefined): Promise<boolean> =>
  getSecuritySettings().then(
    (settings) => hasWaterMark(settings, user?.company),
    () => false,
  );
