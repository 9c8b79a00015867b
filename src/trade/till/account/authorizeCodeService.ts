import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import { getSession } from '#/services/session/session';
import { BIND_ACCOUNTS } from '#/trade/till/account/accountRights';
import { type Grant, grantOnWire, type PrivilegeCategory, type RolePrivilege } from '#/trade/till/account/privileges';

const accounts = backOffice('/vireon-retail/quorix.retail.business.appuser.', 'result');

/** Reads the rights of a till account, from which the rights of a code are chosen. */
export const appUserPrivilegeFind = accounts.getList<PrivilegeCategory, { app_user_num: number }>('privilege.find', {
  defaults: { privilege_resources: [] },
});

/** A till account bound to the signed-in user by its password. */
export interface BoundFrontUser {
  app_user_num: number;
  app_user_name: string;
  branch?: { branch_num: number; branch_name: string };
}

/** The number of the signed-in user, to which till accounts are bound. */
interface Binder {
  web_app_user_num: number;
}
const withBinder = <Sent extends object>(sent: Sent): Sent & Binder => ({
  ...sent,
  web_app_user_num: Number(getSession().user.userId),
});

/** Leaves out the other fields, such as the password, as screens pass this record on. */
const boundUser = ({ app_user_num, app_user_name, branch }: BoundFrontUser): BoundFrontUser => ({
  app_user_num,
  app_user_name,
  branch: branch && { branch_num: branch.branch_num, branch_name: branch.branch_name },
});

const findBound = accounts.postList<BoundFrontUser, Binder>('authorizecode.findauthorizeappuser', {
  read: (found) => found.map(boundUser),
});
export const authorizeAppUserList = () => findBound(withBinder({}));

/** Returns the preferred bound account for a branch, if there is one. */
export const authorizeCodeReadPriority = accounts.post<BoundFrontUser | undefined, { branch_num: number }>(
  'authorizecode.findauthorizeappuserpriority',
  { write: withBinder, read: (found?: BoundFrontUser) => (found?.app_user_num ? boundUser(found) : undefined) },
);

interface CodeQuery {
  app_user_num: number;
  /** In seconds. */
  valid_time: number;
  grant: Grant;
}

/** Creates a temporary code that lets a till use rights of the account. */
export const authorizeCodeGenerate = accounts.post<string, CodeQuery>('authorizecode.generate', {
  write: ({ grant, ...query }): Omit<CodeQuery, 'grant'> & { role_privileges: RolePrivilege[] } => ({
    ...query,
    role_privileges: grantOnWire(grant),
  }),
});

/** Binds an account by its code and password. Binding it again changes nothing. */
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

// The service for the first version of tills defines its own fields.
type Given = Record<string, unknown>;
/** Signs in with an authorization code. @public */
export const authorizeCodeLogin = accounts.post<Given | undefined, Given>('authorizecode.login');
/** Reads one authorization code. @public */
export const authorizeCodeRead = accounts.post<Given | undefined, Given>('authorizecode.read');
/** Removes the binding of an authorization code. @public */
export const authorizeCodeUnbind = accounts.post<Given | undefined, Given>('authorizecode.unbind');
/** Changes the password of an authorization code. @public */
export const authorizeCodeUpdatePassword = accounts.post<Given | undefined, Given>('authorizecode.updatepassword');
