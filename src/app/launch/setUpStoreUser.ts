import { readCounts, removeCounts } from '#/app/countKeeper';
import { startPush } from '#/app/push';
import { processError } from '#/services/diagnostics/crashReport';
import { messageOf } from '#/services/http/reply';
import { APP_TYPE_FUND, STORE_USERINFO } from '#/services/platform/appConstants';
import { readStored } from '#/services/platform/readStored';
import { setBasicData } from '#/services/session/basicData';
import { initPreferences, noStorehouses } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { setSettings } from '#/services/session/setting';
import { setUnionUser, type UnionUser } from '#/services/session/unionUser';
import { type BranchFields, setUser, type User } from '#/services/session/user';
import { getBarCodeParam, getSettins } from '#/services/user/settings';
import { createPrivileges } from '#/services/user/signIn';
import { compatibleWithFUND } from '#/services/user/userCenterService';
import { getFundNotificationState, RECEIPT_ORDER_TO_AUDIT } from '#/trade/message/fundReminder';
import { getNotificationState } from '#/trade/message/notifications';
import { getDashboards } from '#/trade/report/dashboard/dashboardService';
import { getDataBlocks, initDataBlocks } from '#/trade/report/dashboard/grantedBlocks';
import { clearGoods } from '#/trade/stock/count/database';
import { stockTakingSlice } from '#/trade/stock/count/stockTaking';

export async function setUpStoreUser(vio: User, union: UnionUser | undefined): Promise<void> {
  const { branch } = getSession().preferences;
  const atChosen = branch && userAtBranch(vio, branch);
  const branchGone = Boolean(branch && !atChosen);
  if (branchGone) forgetBranch();

  const seat = atChosen ?? vio;
  const user = {
    ...seat,
    privileges: createPrivileges(seat.oriPrivileges, seat.branchModule),
    // What is limited to roles names those of the user centre, which the back office may leave out.
    roleIds: vio.roleIds ?? union?.simple_roles.map(({ id }) => id),
  };

  // The requests below carry the branch of the stored user.
  dispatch(setUser(user));
  const { bookCode, branchNum, branchUserCenterId } = user;
  const identity = union && compatibleWithFUND({ user: union, bookCode, branchNum, branch_id: branchUserCenterId });
  await Promise.all([
    branchGone ? dropCatalogue() : restoreStockCounts(atChosen ? undefined : vio.branchNum),
    identity?.then((complete) => dispatch(setUnionUser(complete))),
    loadHome(user, identity),
  ]);
  void startPush();
}

/**
 * Returns the user at the last chosen branch, or undefined if it is no longer open to the user. The branch may have got
 * another name or centre since it was chosen, so what the device remembers only fills gaps.
 */
function userAtBranch(vio: User, chosen: BranchFields): User | undefined {
  const open = vio.branchs?.find(({ branchNum }) => branchNum === chosen.branchNum);
  if (!open) return undefined;
  const branch = { ...chosen, ...open };
  return {
    ...vio,
    branchUserCenterId: open.branchUserCenterId,
    branchModule: branch.branchModule || vio.branchModule,
    branchNum: branch.branchNum,
    branchName: branch.branchName,
    branchType: branch.branchType,
    branchStatus: branch.branchStatus,
    branchRdc: branch.branchRdc,
    branchCode: branch.branchCode,
    centerBranchName: branch.centerBranchName,
    centerBranchNum: branch.centerBranchNum,
    centerOutOrderGenerateBranchInOrder: branch.centerOutOrderGenerateBranchInOrder,
  };
}

function forgetBranch(): void {
  const { branch: _gone, ...others } = getSession().preferences;
  dispatch(initPreferences({ ...others, storehouse: noStorehouses }));
}

/**
 * Restores unfinished stock counts, unless the user belonged to another branch when they were made. At a chosen branch
 * they always fit, as choosing another one removes them.
 */
async function restoreStockCounts(usualBranch: number | undefined): Promise<void> {
  const lastBranch = (await readStored<{ branchNum: number }>(STORE_USERINFO))?.branchNum;
  // A sign-in without the back office has stored 0, which isn't a branch.
  if (lastBranch && usualBranch && lastBranch !== usualBranch) return removeCounts();
  const drafts = await readCounts();
  if (drafts) dispatch(stockTakingSlice.actions.setState({ drafts }));
}

/** Only offline counts need the database, so its failure doesn't stop the sign-in. */
async function dropCatalogue(): Promise<void> {
  const cleared = clearGoods().catch((error) => processError(error, '商品档案清除异常'));
  await Promise.all([cleared, removeCounts()]);
}

async function loadHome(user: User, identity: Promise<UnionUser> | undefined): Promise<void> {
  const [receiptOrderAudited, settings, dataBlocks, dashboards, notification, barcodeParams] = await Promise.all([
    wantsFundReminder(identity),
    getSettins(),
    getDataBlocks().catch((error) => console.warn(messageOf(error))),
    getDashboards(user.userId),
    getNotificationState(user.userId),
    getBarCodeParam(),
  ]);
  initDataBlocks(dataBlocks ?? []);
  dispatch(setSettings({ ...settings, barcodeParams: barcodeParams ?? { preBarcode: '' } }));
  dispatch(setBasicData({ dashboards, notification: { ...notification, receiptOrderAudited } }));
}

/** The fund service answers for the organisation that the user acts for, so the identity is read first. */
async function wantsFundReminder(identity: Promise<UnionUser> | undefined): Promise<boolean> {
  if (!(await identity)?.app_types.includes(APP_TYPE_FUND)) return false;
  try {
    return Boolean(await getFundNotificationState({ notify_type: RECEIPT_ORDER_TO_AUDIT }));
  } catch (error) {
    console.warn(`资金提醒状态查询失败：${messageOf(error)}`);
    return false;
  }
}
