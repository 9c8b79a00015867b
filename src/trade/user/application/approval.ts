import { once } from '#/documents/takeOnce';
import { getUsers } from '#/services/partners/partners';
import { APP_TYPE_FUND, APP_TYPE_TRELIX, APP_TYPE_VIO } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  getCompanyUsers,
  getUserAppSettings,
  handleUserCenterApplyService,
  type NewCompanyUser,
  readUserCenterApplyService,
  saveUserAppSettings,
  saveVioUserService,
  type UserApplication,
  type UserApplicationState,
} from '#/services/user/userCenterService';
import { settingsFor } from '#/trade/user/application/application';
import { randomPassword } from '#/trade/user/application/randomPassword';

type Decided = Pick<UserApplication, 'id' | 'simple_branch_groups' | 'reject_reason'>;

/** Declares a decision. Each one sends the chosen branch groups. */
const decide = (action: Parameters<typeof handleUserCenterApplyService>[1], to: UserApplicationState) =>
  once(
    ({ id, simple_branch_groups, reject_reason }: Decided) => {
      const branch_group_ids = (simple_branch_groups ?? []).map((group) => group.id);
      return handleUserCenterApplyService({ id, reject_reason, branch_group_ids }, action);
    },
    async ({ id }) => (await readUserCenterApplyService({ id })).state === to,
  );

export const withdrawApplication = decide('reverse', 'CREATED');
export const rejectApplication = decide('reject', 'REJECTED');
const admit = decide('audit', 'AUDITED');

/** The wholesale system. Its users also need an account in the back office of the shops. */
const APP_TYPE_WHS = 'WHS';

/** A company user. Only the reply to the approval has `user_id`, the number of the person. */
type CompanyUser = Omit<NewCompanyUser, 'user_id'> & Partial<Pick<NewCompanyUser, 'user_id'>>;

/** An account or setting that an approved user needs besides the company account. */
interface Access {
  name: () => string;
  isWanted: (application: UserApplication) => boolean;
  isOpen: (application: UserApplication, user: CompanyUser) => Promise<boolean>;
  open: (application: UserApplication, user: CompanyUser) => Promise<unknown>;
}

const digits = (id: number | string): string => String(id).replace(/\D/g, '');
const codeOf = ({ id }: CompanyUser): string => digits(getSession().unionUser.company.id) + digits(id);

const vioAccount: Access = {
  name: () => $t({ defaultMessage: '零售后台用户' }),
  isWanted: ({ app_types }) => app_types.includes(APP_TYPE_VIO) || app_types.includes(APP_TYPE_WHS),
  async isOpen(_, user) {
    const { branchs } = getSession().user;
    const branch = branchs.find(({ branchUserCenterId }) => branchUserCenterId === user.branch_id);
    const users = await getUsers(branch && { branchNums: String(branch.branchNum) });
    return users.some(({ appUserCode }) => appUserCode === codeOf(user));
  },
  open: (application, user) =>
    saveVioUserService({
      app_user_name: user.name,
      app_user_center_id: user.user_id!,
      company_user_id: user.id,
      app_user_department: (settingsFor(application, APP_TYPE_VIO).item_departments ?? []).join(),
      app_user_code: codeOf(user),
      // The user signs in through the user centre, so this password is never used.
      app_user_password: randomPassword(),
      user_center_branch_id: user.branch_id,
    }),
};

const settingsIn = (app_type: string, key: 'out_sub_ids' | 'group_ids', name: Access['name']): Access => ({
  name,
  isWanted: ({ app_types }) => app_types.includes(app_type),
  // A new user may have an entry without settings, which is only complete if the application has none either.
  isOpen: async (application, { id }) => {
    const said = (await getUserAppSettings({ company_user_id: id })).find((each) => each.app_type === app_type);
    const isEmpty = (values: unknown) => !Array.isArray(values) || values.length === 0;
    return !!said && (isEmpty(settingsFor(application, app_type)[key]) || !isEmpty(said.settings?.[key]));
  },
  open: (application, { id }) =>
    saveUserAppSettings({
      company_user_id: id,
      app_type,
      settings: { [key]: settingsFor(application, app_type)[key] },
    }),
});

const accesses: readonly Access[] = [
  vioAccount,
  settingsIn(APP_TYPE_TRELIX, 'out_sub_ids', () => $t({ defaultMessage: '支付设置' })),
  settingsIn(APP_TYPE_FUND, 'group_ids', () => $t({ defaultMessage: '资金设置' })),
];

/** New users that still lack something, by their application. */
const admitted = new Map<number, CompanyUser>();

/** Returns the company user that an approved application has created. */
async function companyUserOf({ id, phone, branch_id }: UserApplication): Promise<CompanyUser | undefined> {
  const known = admitted.get(id);
  if (known) return known;
  const page = await getCompanyUsers({ keywords: phone, page: 1, size: 20 });
  const found = page?.content?.find((user) => user.phone === phone);
  return found && branch_id ? { ...found, branch_id } : undefined;
}

async function missingOf(application: UserApplication, user: CompanyUser): Promise<Access[]> {
  const missing: Access[] = [];
  for (const access of accesses)
    if (access.isWanted(application) && !(await access.isOpen(application, user))) missing.push(access);
  return missing;
}

/** Whether the app can open an access. An account in the shops' back office needs the number of the person. */
const canOpen =
  ({ user_id }: CompanyUser) =>
  (access: Access): boolean =>
    access !== vioAccount || user_id !== undefined;

/** Returns the names of what can still be opened for an approved user after a step has failed. */
export async function missingAccess(application: UserApplication): Promise<string[]> {
  const user = await companyUserOf(application);
  return user ? (await missingOf(application, user)).filter(canOpen(user)).map(({ name }) => name()) : [];
}

/** Creates everything that an approved user still lacks. Throws when an account has to be made by hand. */
export async function completeAccess(application: UserApplication): Promise<void> {
  const user = await companyUserOf(application);
  if (!user) throw new Error($t({ defaultMessage: '未查询到新建的用户，请稍后重试' }));
  const missing = await missingOf(application, user);
  for (const access of missing.filter(canOpen(user))) await access.open(application, user);
  if (!missing.every(canOpen(user))) throw new Error($t({ defaultMessage: '申请单已通过，请在零售后台新建该用户' }));
  admitted.delete(application.id);
}

/**
 * Creates the company user and everything that belongs to it. If a step fails, `completeAccess` can finish it later.
 */
export async function approveApplication(application: UserApplication): Promise<void> {
  const { id, simple_branch_groups } = application;
  const user = await admit({ id, simple_branch_groups });
  // The reply with the new user was lost.
  if (!user) return completeAccess(application);
  admitted.set(id, user);
  for (const access of accesses) if (access.isWanted(application)) await access.open(application, user);
  admitted.delete(id);
}
