import { processError } from '#/services/diagnostics/crashReport';
import { messageOf } from '#/services/http/reply';
import { mall } from '#/services/mall/mall';
import { mallRight } from '#/services/rights/may';
import type { MallUser } from '#/services/session/unionUser';

/** The mall account's version and rights. */
const zorvaneVersionRead = mall.get<MallUser['versionAuthority']>('versionauthority.wrapauthorities', {
  timeout: 10000,
});

/** Returns the mall account of the signed-in user. A failure of the mall doesn't stop the sign-in. */
export async function readZorvaneUserV2(): Promise<MallUser | undefined> {
  try {
    const version = await zorvaneVersionRead();
    return version ? { versionAuthority: { ...version, authorities: version.user_authorities } } : undefined;
  } catch (error) {
    processError(new Error(`Tamblo新零售V2登录异常: ${messageOf(error)}`), 'Tamblo新零售V2');
    return { versionAuthority: undefined, is_error: true };
  }
}

/** The store whose orders the user looks after. A user may have none. */
export interface ZorvaneUserBranch {
  id?: number;
  name?: string;
  /** The name that buyers see. */
  show_name?: string;
  /** The user works for every store. */
  all_branch?: boolean;
}
export const zorvaneUserManagementRead = mall.get<ZorvaneUserBranch>('appuserbranch.read', {
  read: (own?: ZorvaneUserBranch) => own ?? {},
});
export const CHOOSE_STORE = mallRight('核销门店设置-编辑');
export const zorvaneUserManagementSave = mall.post<ZorvaneUserBranch, ZorvaneUserBranch>('appuserbranch.save', {
  right: CHOOSE_STORE,
});

/** Clients show this code to fetch their orders at a store. */
export interface ZorvaneSelfShippedCode {
  code: string;
  /** The last day, "YYYY-MM-DD". Without it the code stays valid. */
  deadline?: string;
}
export const zorvaneSelfShippedCodeRead = mall.post<ZorvaneSelfShippedCode | undefined, number>(
  'selfshippedcode.read',
  { query: (branch_id) => ({ branch_id }), write: () => undefined },
);
export const zorvaneSelfShippedCodeCreate = mall.post<ZorvaneSelfShippedCode, { branch_id: number; deadline?: string }>(
  'selfshippedcode.create',
  { right: CHOOSE_STORE },
);
