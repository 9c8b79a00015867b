import { draftFrontUser, frontUserForm, frontUserProblem } from '#/trade/till/account/frontUserKind';
import { isRoleFor } from '#/trade/till/account/systemRoleService';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);

const known = { ...draftFrontUser(), app_user_num: 7 };

test.each([
  ['a typed password replaces the old one', { typed: 'new1', app_user_password: 'old1' }, 'new1'],
  ['the password in use goes back as it was read', { app_user_password: 'old1' }, 'old1'],
  ['a hidden one is not sent, as it would become the new one', { app_user_password: '******' }, undefined],
  ['nor is one that was not read', {}, undefined],
])('%s', (_, changes, sent) => {
  expect(frontUserForm({ ...known, ...changes }).app_user_password).toBe(sent);
});

test.each([
  [{ app_user_code: 'liu1' }, undefined],
  [{ app_user_code: 'liu刘' }, '用户名包含非法字符或中文'],
  [{ app_user_code: "l'iu" }, '用户名包含非法字符或中文'],
  [{ user_max_discount_rate: 1 }, undefined],
  [{ user_max_discount_rate: 1.01 }, '最大经理折扣率为0-1'],
  [{ app_user_max_hand_discount: -0.1 }, '最大手改折扣率为0-1'],
  [{ user_max_discount_rate: undefined, app_user_max_hand_discount: undefined }, undefined],
  [{ user_max_order_number: -1 }, '挂单数不能为负数'],
])('%j: %s', (changes, problem) => {
  expect(frontUserProblem({ ...known, ...changes })).toBe(problem);
});

test.each([
  [{}, 0, true],
  [{ system_role_applied_branch_num: [], system_role_branch_region_branch_nums: null }, 0, true],
  [{ system_role_applied_branch_num: [11], include_all_region: true }, 0, true],
  [{ system_role_applied_branch_num: [11] }, 0, false],
  [{ system_role_applied_branch_num: [11], system_role_branch_region_branch_nums: [12] }, 12, true],
  [{ system_role_applied_branch_num: [11], system_role_branch_region_branch_nums: [12] }, 21, false],
])('a role for %j at branch %d: %s', (limits, branchNum, isOffered) => {
  expect(isRoleFor(branchNum, { system_role_num: 1, system_role_name: '收银员', ...limits })).toBe(isOffered);
});
