import { screen } from '@testing-library/react';
import { appSettings, newCompanyUsers, newVioUsers } from '#backoffice/areas/userApplications';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const choose = async (row: RegExp, option: string) => {
  await press(row);
  await arriveAt('common/multi-select');
  await press(option);
  await press('确定');
  await arriveAt('setting-center/user-apply/detail');
};

test('an applicant becomes one user with one account, although replies were lost and a step has failed', async () => {
  const backOffice = createBackOffice();
  const { world, faults } = backOffice;
  await renderApp('setting-center/user-apply/list', { backOffice });
  // A list that couldn't be read is loaded again when the user opens the choice.
  faults.push({ path: 'role.find', reply: { code: 1, msg: '角色繁忙' }, times: 1 });
  await press('新建用户');
  await answer('角色繁忙');
  await press('提交');
  await answer('请输入用户名');
  await user.type(await screen.findByLabelText('用户名'), '刘一');
  await user.type(await screen.findByLabelText('手机号'), '13911112222');
  await user.type(await screen.findByLabelText('密码'), 'hush-77');
  await choose(/^所属门店/, '人民路店');
  await choose(/^角色/, '店员');
  await choose(/^允许登录系统/, 'Tamblo零售');
  await choose(/^允许登录系统/, 'Tamblo支付');
  await choose(/^所属部门/, '生鲜部');
  await choose(/^所属子商户/, '人民路店');

  const submit = async () => {
    await press('提交');
    await answer('请确认是否提交申请单?');
  };
  faults.push({ path: 'user.apply.create', drop: 'reply', times: 1 });
  await submit();
  await answer(/可能已提交/);
  faults.push({ path: 'user.apply.handle', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  await submit();
  await answer('系统繁忙');
  await submit();
  await press('继续操作');
  expect(world.applications.filter(({ name }) => name === '刘一')).toMatchObject([
    { state: 'APPLIED', exists_flag: false, settings: { TRELIX: { out_sub_ids: ['100010011'] } } },
  ]);

  // The list shows waiting applications, which now include this one.
  await press(/刘一/);
  await screen.findByText('撤回');
  // The company user was made, but not the account in the shops' back office.
  await press('同意');
  faults.push({ path: 'vio.user.save', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  await answer('请确认是否同意申请单?');
  await answer('系统繁忙');
  await press('继续开通');
  await answer(/零售后台用户、支付设置/);
  await screen.findByText('开通成功');
  expect(newCompanyUsers(world)).toHaveLength(1);
  expect(world.accounts.at(-1)).toMatchObject({ userCode: '13911112222', password: 'hush-77', branchNums: [11] });
  expect(newVioUsers(world)).toMatchObject([{ app_user_name: '刘一', app_user_department: '生鲜部' }]);
  expect(appSettings(world)).toMatchObject([{ app_type: 'TRELIX', settings: { out_sub_ids: ['100010011'] } }]);
  expect(backOffice.requests.some(({ query }) => JSON.stringify(query).includes('13911112222'))).toBe(false);
});

test('groups whose list can not be read stay chosen', async () => {
  const backOffice = createBackOffice();
  const { world, faults, requests } = backOffice;
  const applicant = { id: 5, name: '刘一', phone: '13911112222', state: 'APPLIED', roles: [1], app_types: ['VIO'] };
  world.applications.push({
    ...applicant,
    simple_branch_groups: [{ id: 1, name: '市区门店' }],
  } as (typeof applicant)[][0]);
  faults.push({ path: 'branch.group.find', reply: { code: 1, msg: '分组繁忙' } });
  await renderApp('setting-center/user-apply/detail', { backOffice, params: { id: 5 } });
  await answer('分组繁忙');
  await press(/^门店分组/);
  await arriveAt('common/multi-select');
  await answer('分组繁忙');
  await press('确定');
  await press('同意');
  await answer('请确认是否同意申请单?');
  await arriveAt('setting-center/user-apply/result');
  const decision = requests.find(({ path }) => path.endsWith('apply.handle'))!.body;
  expect(decision).toMatchObject({ branch_group_ids: [1] });
});

test('an application that was stored without roles and systems opens all the same', async () => {
  const backOffice = createBackOffice();
  const unfinished = { id: 5, name: '刘一', phone: '13911112222', state: 'APPLIED', roles: null, app_types: null };
  backOffice.world.applications.push(unfinished);
  await renderApp('setting-center/user-apply/detail', { backOffice, params: { id: 5 } });
  await screen.findByText('驳回');
});
