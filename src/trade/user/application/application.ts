import { isOwnBy } from '#/documents/alike';
import { APP_TYPE_TRELIX, APP_TYPE_VIO } from '#/services/platform/appConstants';
import { may } from '#/services/rights/may';
import type { SessionState } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { isMobile } from '#/services/user/phone';
import type { UserApplication, UserApplicationForm, UserApplicationState } from '#/services/user/userCenterService';

/** An application that is being written or was read. */
export type UserApplicationDraft = Omit<UserApplication, 'id'> & { id?: number };

export const newApplication = (): UserApplicationDraft => ({
  state: 'CREATED',
  name: '',
  phone: '',
  // Only complete phone numbers are looked up, so the user counts as known until then.
  exists_flag: true,
  type: 'NORMAL',
  roles: [],
  app_types: [],
  settings: {},
});

type SettingsOf = { item_departments?: string[]; out_sub_ids?: string[]; group_ids?: number[] };

/** Returns the requested settings for one system. */
export const settingsFor = ({ settings }: Pick<UserApplicationDraft, 'settings'>, appType: string): SettingsOf =>
  settings?.[appType] ?? {};

/** Changes the requested settings for one system and keeps those for others. */
export const withSettings = (
  { settings }: UserApplicationDraft,
  appType: string,
  changes: SettingsOf,
): Pick<UserApplicationDraft, 'settings'> => ({
  settings: { ...settings, [appType]: { ...settings?.[appType], ...changes } },
});

/** Returns the first fault of an application, if any. */
export function userApplicationProblem(draft: UserApplicationDraft): string | undefined {
  if (!draft.name) return $t({ defaultMessage: '请输入用户名' });
  if (!draft.phone) return $t({ defaultMessage: '请输入手机号' });
  if (!isMobile(draft.phone)) return $t({ defaultMessage: '手机号输入不规范' });
  if (!draft.exists_flag && !draft.password) return $t({ defaultMessage: '请输入密码' });
  if (!draft.branch_id) return $t({ defaultMessage: '请选择门店' });
  if (!draft.roles?.length) return $t({ defaultMessage: '请选择角色' });
  return draft.app_types?.length ? undefined : $t({ defaultMessage: '请选择允许登录系统' });
}

export function userApplicationForm(draft: UserApplicationDraft): UserApplicationForm {
  const { id, name, phone, password, exists_flag, branch_id, roles, app_types } = draft;
  const hasVio = app_types.includes(APP_TYPE_VIO);
  const { item_departments = [] } = settingsFor(draft, APP_TYPE_VIO);
  const { settings } = hasVio ? withSettings(draft, APP_TYPE_VIO, { item_departments }) : draft;
  return {
    ...(id !== undefined && { id }),
    name,
    phone,
    ...(!exists_flag && { password }),
    exists_flag,
    type: 'NORMAL',
    branch_id,
    roles,
    app_types,
    settings: Object.entries(settings ?? {}).map(([app_type, own]) => ({ app_type, settings: own })),
  };
}

type Signed = Pick<SessionState, 'user' | 'unionUser'>;

export const mayApply = (signed: Signed): boolean => may('用户申请单新增', signed);

/** Whether the user has written the application. The reply only has the creator's name. A new one is always own. */
export const isOwn = ({ creator }: UserApplicationDraft): boolean => isOwnBy(creator?.name);

/** Whether the user may decide on an application. It can't grant access to systems that the company doesn't have. */
export const mayDecide = ({ app_types }: UserApplicationDraft, signed: Signed): boolean =>
  app_types.every((type) => signed.unionUser.app_types.includes(type)) &&
  (['OWNER', 'ADMIN'].includes(signed.unionUser.type ?? '') || may('用户申请单审核', signed));

export const applicationStates = (): { key: UserApplicationState; title: string }[] => [
  { key: 'CREATED', title: $t({ defaultMessage: '未提交' }) },
  { key: 'APPLIED', title: $t({ defaultMessage: '待审核' }) },
  { key: 'AUDITED', title: $t({ defaultMessage: '已通过' }) },
  { key: 'REJECTED', title: $t({ defaultMessage: '已驳回' }) },
];

/** Returns the requested access to the payments of sub-merchants. An empty choice changes nothing. */
export const withSubMerchants = (draft: UserApplicationDraft, out_sub_ids: string[]): Partial<UserApplicationDraft> =>
  out_sub_ids.length ? withSettings(draft, APP_TYPE_TRELIX, { out_sub_ids }) : {};
