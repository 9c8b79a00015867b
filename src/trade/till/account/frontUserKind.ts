import { formFacts } from '#/components/form/formFacts';
import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { idInRecord } from '#/documents/attempt';
import { readAgain } from '#/documents/readAgain';
import type { SavedKind } from '#/documents/savedKind';
import { layOver, type Moments } from '#/services/documents/changes';
import { $t } from '#/services/text/intl';
import { hasIllegalChars } from '#/trade/goods/illegalChars';
import { cashierLimitRows, personRows } from '#/trade/till/account/frontUserRows';
import {
  appUserPage,
  appUserRead,
  appUserSave,
  type FrontUser,
  type FrontUserForm,
} from '#/trade/till/account/frontUserService';

/** The form of a manager's largest discount: an amount (1) or a rate (2). */
type DiscountMode = 1 | 2;

export interface FrontUserDraft extends FrontUser {
  mode: DiscountMode;
  /** A new password. Empty keeps the current one. */
  typed: string;
}

export interface EditedFrontUser {
  record: FrontUserDraft;
  opened: FrontUserDraft;
}

const newFrontUser: FrontUser = {
  app_user_code: '',
  app_user_name: '',
  branch: { branch_num: 0, branch_name: '', branch_code: '' },
  branch_groups: [],
  app_user_enable: true,
  app_user_authorize_card: '',
  user_max_discount: 0,
  user_max_discount_rate: 0,
  app_user_max_hand_discount: 0,
  user_max_order_number: 0,
  touch_posuser: true,
};

export const discountModeOf = ({ user_max_discount }: FrontUser): DiscountMode => (user_max_discount ? 1 : 2);

export const draftFrontUser = (user: FrontUser = newFrontUser): FrontUserDraft => ({
  ...user,
  // An account may have no branch or role yet.
  branch: user.branch ?? newFrontUser.branch,
  system_role: user.system_role?.system_role_num ? user.system_role : undefined,
  mode: discountModeOf(user),
  typed: '',
});

export const isFrontUserComplete = (draft: FrontUserDraft): boolean =>
  !!draft.app_user_code.trim() &&
  !!draft.app_user_name.trim() &&
  (!!draft.typed || draft.app_user_num !== undefined) &&
  !!draft.system_role &&
  !!draft.branch.branch_num;

const CHINESE = /[\u4e00-\u9fa5]/;
/** Returns whether the rate is valid. An account without a limit has none. */
const isRate = (rate = 0): boolean => rate >= 0 && rate <= 1;

/** Returns why the account can't be saved. */
export function frontUserProblem(user: FrontUser): string | undefined {
  if (hasIllegalChars(user.app_user_code) || CHINESE.test(user.app_user_code))
    return $t({ defaultMessage: '用户名包含非法字符或中文' });
  if (!isRate(user.user_max_discount_rate)) return $t({ defaultMessage: '最大经理折扣率为0-1' });
  if (!isRate(user.app_user_max_hand_discount)) return $t({ defaultMessage: '最大手改折扣率为0-1' });
  return (user.user_max_order_number ?? 0) < 0 ? $t({ defaultMessage: '挂单数不能为负数' }) : undefined;
}

/** Returns whether the back office has hidden the password. Asterisks must not be saved as the new one. */
export const isHidden = (password = ''): boolean => /^[*•●]*$/.test(password);

export function frontUserForm({ mode, typed, app_user_password, ...user }: FrontUserDraft): FrontUserForm {
  const password = typed || (isHidden(app_user_password) ? undefined : app_user_password);
  return {
    ...user,
    ...(password !== undefined && { app_user_password: password }),
    branch_num: user.branch.branch_num,
    branch_group_nums: (user.branch_groups ?? []).map(({ branch_group_num }) => branch_group_num),
    system_role_num: user.system_role?.system_role_num,
  };
}

/** Merges the changes of two users. Roles depend on the branch, and only one of the two discount limits is set. */
function joined(moments: Moments<FrontUserDraft>): FrontUserDraft {
  const user = layOver(moments, {}, [
    ['branch', 'system_role'],
    ['user_max_discount', 'user_max_discount_rate'],
  ]);
  return { ...user, mode: discountModeOf(user) };
}

/** How an account is saved. It has no request id: after a lost reply it is found by its code. */
export const frontUserKind: SavedKind<EditedFrontUser, void> = {
  number: idInRecord('app_user_num'),
  checks: [
    ({ record }) => frontUserProblem(record),
    () => confirm($t({ defaultMessage: '请确认是否保存前台用户?' }), { title: $t({ defaultMessage: '保存' }) }),
    readAgain(
      async ({ opened: { app_user_num } }) =>
        app_user_num === undefined ? undefined : draftFrontUser(await appUserRead({ app_user_num })),
      {
        lay: joined,
        facts: (user) => formFacts(user, [...personRows(user, () => {}).rows, ...cashierLimitRows(user).rows]),
      },
    ),
  ],
  withoutSecrets: (edited) => ({ ...edited, record: { ...edited.record, typed: '' } }),
  send: ({ record }) => appUserSave(frontUserForm(record)),
  async find({ record: { app_user_code, app_user_name, branch, system_role } }) {
    const found = await appUserPage({
      keywords: app_user_code.trim(),
      branch_nums: [branch.branch_num],
      page_number: 1,
      page_size: 200,
    });
    const role = { system_role_num: system_role?.system_role_num };
    return alike(found, 'app_user_num', { app_user_code, app_user_name, system_role: role });
  },
};
