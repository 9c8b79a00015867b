import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import { getSession } from '#/services/session/session';
import { BIND_ACCOUNTS } from '#/trade/till/account/accountRights';
import { type Grant, grantOnWire, type PrivilegeCategory, type RolePrivilege } from '#/trade/till/account/privileges';

const accounts = backOffice('/vireon-retail/quorix.retail.business.appuser.', 'result');

/** What a till account may do, and a code for it may therefore allow. */
export const appUserPrivilegeFind = accounts.getList<PrivilegeCategory, { app_user_num: number }>('privilege.find', {
  defaults: { privilege_resources: [] },
});

/** A till account that the signed-in user has proved to know the password of. */
export interface BoundFrontUser {
  app_user_num: number;
  app_user_name: string;
  branch?: { branch_num: number; branch_name: string };
}

/** The signed-in user, by the number that till accounts are bound to. */
interface Binder {
  web_app_user_num: number;
}
const withBinder = <Sent extends object>(sent: Sent): Sent & Binder => ({
  ...sent,
  web_app_user_num: Number(getSession().user.userId),
});

/** The rest of an account, its password among it, stays behind: screens hand this on to each other. */
const boundUser = ({ app_user_num, app_user_name, branch }: BoundFrontUser): BoundFrontUser => ({
  app_user_num,
  app_user_name,
  branch: branch && { branch_num: branch.branch_num, branch_name: branch.branch_name },
});

const findBound = accounts.postList<BoundFrontUser, Binder>('authorizecode.findauthorizeappuser', {
  read: (found) => found.map(boundUser),
});
export const authorizeAppUserList = () => findBound(withBinder({}));

/** The bound account to use at a branch, if there is one. */
export const authorizeCodeReadPriority = accounts.post<BoundFrontUser | undefined, { branch_num: number }>(
  'authorizecode.findauthorizeappuserpriority',
  { write: withBinder, read: (found?: BoundFrontUser) => (found?.app_user_num ? boundUser(found) : undefined) },
);

interface CodeQuery {
  app_user_num: number;
  /** Seconds. */
  valid_time: number;
  grant: Grant;
}

/** A code that lets a till do for a while what the account may do. */
export const authorizeCodeGenerate = accounts.post<string, CodeQuery>('authorizecode.generate', {
  write: ({ grant, ...query }): Omit<CodeQuery, 'grant'> & { role_privileges: RolePrivilege[] } => ({
    ...query,
    role_privileges: grantOnWire(grant),
  }),
});

/** Binds the account whose code and password these are. A second time changes nothing. */
export const authorizeCodeLoginNew = accounts.post<void, { user_code: string; password: string }>(
  'authorizecode.loginnew',
  { write: withBinder, right: BIND_ACCOUNTS },
);

export const authorizeCodeUnbindNew = once(
  accounts.post<void, { app_user_num: number }>('authorizecode.unbindnew', { write: withBinder, right: BIND_ACCOUNTS }),
  async ({ app_user_num }) => !(await authorizeAppUserList()).some((bound) => bound.app_user_num === app_user_num),
);

interface PasswordChange {
  app_user_num: number;
  old_password: string;
  new_password: string;
}
export const authorizeCodeUpdatePasswordNew = accounts.post<void, PasswordChange>('authorizecode.updatepasswordnew', {
  right: BIND_ACCOUNTS,
});

// Tills of the first version have a service of their own, which says itself what it takes.
type Given = Record<string, unknown>;
/** Signs in with an authorization code. @public */
export const authorizeCodeLogin = accounts.post<Given | undefined, Given>('authorizecode.login');
/** Reads one authorization code. @public */
export const authorizeCodeRead = accounts.post<Given | undefined, Given>('authorizecode.read');
/** Takes an authorization code from its holder. @public */
export const authorizeCodeUnbind = accounts.post<Given | undefined, Given>('authorizecode.unbind');
/** Changes the password of an authorization code. @public */
export const authorizeCodeUpdatePassword = accounts.post<Given | undefined, Given>('authorizecode.updatepassword');
