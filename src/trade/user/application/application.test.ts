import {
  mayDecide,
  newApplication,
  userApplicationForm,
  userApplicationProblem,
} from '#/trade/user/application/application';
import { randomPassword } from '#/trade/user/application/randomPassword';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);

const whole = {
  ...newApplication(),
  name: '刘一',
  phone: '13911112222',
  branch_id: 911,
  roles: [1],
  app_types: ['VIO'],
};

test.each([
  [{ phone: '12345678901' }, '手机号输入不规范'],
  [{ exists_flag: false }, '请输入密码'],
  [{ exists_flag: false, password: 'x' }, undefined],
  [{ branch_id: undefined }, '请选择门店'],
  [{ roles: [], app_types: [] }, '请选择角色'],
  [{ app_types: [] }, '请选择允许登录系统'],
])('%j: %s', (changes, problem) => {
  expect(userApplicationProblem({ ...whole, ...changes })).toBe(problem);
});

test('a known person gets no password, and wishes for other systems stay as they were read', () => {
  const settings = { TRELIX: { out_sub_ids: ['1'] }, VIO: { system_role_nums: [3] } };
  const form = userApplicationForm({ ...whole, password: 'typed', settings });
  expect(form).not.toHaveProperty('password');
  expect(form.settings).toEqual([
    { app_type: 'TRELIX', settings: { out_sub_ids: ['1'] } },
    { app_type: 'VIO', settings: { system_role_nums: [3], item_departments: [] } },
  ]);
});

test.each([
  ['ADMIN', [], ['VIO'], true],
  ['EMPLOYEE', [], ['VIO'], false],
  ['EMPLOYEE', ['用户申请单审核'], ['VIO'], true],
  ['OWNER', [], ['VIO', 'CRM2'], false],
])('%s with %j decides about a user of %j: %s', (type, privileges, app_types, expected) => {
  const signed = { user: { privileges }, unionUser: { type, app_types: ['VIO', 'FUND'] } };
  expect(mayDecide({ ...whole, app_types }, signed as never)).toBe(expected);
});

test('passwords that nobody types are long, mixed and never the same', () => {
  const made = Array.from({ length: 200 }, randomPassword);
  expect(new Set(made).size).toBe(200);
  for (const password of made) {
    expect(password).toMatch(/^[A-Za-z0-9~!@#$%^&*]{20}$/);
    expect([/[A-Za-z]/, /\d/, /[^A-Za-z\d]/].filter((signs) => signs.test(password)).length).toBeGreaterThan(1);
  }
});
