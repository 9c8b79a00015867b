import { screen, waitFor } from '@testing-library/react';
import { tillAccounts } from '#backoffice/areas/tillAccounts';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const rights = ['前台用户编辑', '前台用户删除', '授权码编辑'];
const field = (name: string | RegExp) => screen.findByLabelText(name);

test('a new cashier whose save got no reply is there once, and nothing keeps the password', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('retail/pos-front-user/orders', {
    below: ['homepage'],
    user: { privileges: rights },
    backOffice,
  });
  await screen.findByText('赵燕');
  await press('新增');
  await arriveAt('retail/pos-front-user/edit');
  await press(/^所属门店/);
  await arriveAt('common/retail/select-branches');
  await press(/人民路/);
  await press('确定');
  await waitFor(async () => expect(await field('用户名')).toHaveProperty('value', 'S11-9'));
  await user.type(await field('显示名称'), '刘一');
  await user.type(await field('前台密码'), 'hush-77');
  await press(/^前台角色/);
  await press('收银组长');
  await press('确定');
  await arriveAt('retail/pos-front-user/edit');

  backOffice.faults.push({ path: 'appuser.save', drop: 'reply', times: 1 });
  await press('保存');
  await answer('请确认是否保存前台用户?');
  await answer(/可能已提交/);
  await press('保存');
  await arriveAt('retail/pos-front-user/orders');
  await screen.findByText('刘一');
  const made = tillAccounts(backOffice.world).filter(({ appUserName }) => appUserName === '刘一');
  expect(made).toMatchObject([{ appUserPassword: 'hush-77', branchNum: 11, systemRoleNum: 2, appUserCode: 'S11-9' }]);

  // Other changes keep the password.
  await press('刘一');
  await screen.findByText('*******');
  await press('编辑');
  const name = await field('显示名称');
  await user.clear(name);
  await user.type(name, '刘二');
  await press('保存');
  await answer('请确认是否保存前台用户?');
  await screen.findByText('刘二');
  expect(made[0]).toMatchObject({ appUserPassword: 'hush-77', appUserName: '刘二' });
  expect(JSON.stringify(store.getState())).not.toContain('hush-77');
  expect(backOffice.requests.filter((sent) => JSON.stringify([sent.path, sent.query]).includes('hush'))).toEqual([]);
});

test('where two people limit the discounts of a cashier, the limit of one counts', async () => {
  const backOffice = createBackOffice();
  const params = { id: 1 };
  await renderApp('retail/pos-front-user/edit', { params, user: { privileges: rights }, backOffice });
  const rate = await field(/^最大经理折扣率/);
  const [account] = tillAccounts(backOffice.world);
  Object.assign(account!, { userMaxDiscount: 50, userMaxDiscountRate: 0 });
  await user.clear(rate);
  await user.type(rate, '0.7');
  await press('保存');
  await answer('请确认是否保存前台用户?');
  await answer(/是否以您填写的为准/);
  await arriveAt('retail/pos-front-user/orders');
  expect(account).toMatchObject({ userMaxDiscount: 0, userMaxDiscountRate: 0.7 });
});

test('a code allows everything until something is chosen, and is covered once its rights have changed', async () => {
  const { requests } = await renderApp('retail/pos-grant-code/detail', { user: { privileges: rights } });
  await arriveAt('retail/pos-grant-code/bind');
  await press('生成授权码');
  await answer('请输入前台用户');
  await user.type(await field('前台用户'), 'S11-1');
  await user.type(await field('前台密码'), 'demo1234');
  await press('生成授权码');
  await press('赵燕');
  await screen.findByLabelText('授权码条形码');
  const grants = () =>
    requests
      .filter(({ path }) => path.endsWith('.generate'))
      .map(({ body }) => (body as { rolePrivileges: unknown }).rolePrivileges);
  expect(grants()).toEqual([[]]);

  await press(/^权限控制/);
  await press('收银');
  await press('退货');
  await press('审核');
  await press('确定');
  await screen.findByText('已选择权限1个');
  expect(screen.queryByLabelText('授权码条形码')).toBeNull();
  await press('刷新');
  await screen.findByLabelText('授权码条形码');
  expect(grants()[1]).toEqual([
    expect.objectContaining({ privilegeResourceKey: 'REFUND', roleAudit: true, roleEdit: false }),
  ]);
});

test('rights that can not be read can not be confirmed, and ticks that have gone allow nothing more', async () => {
  const backOffice = createBackOffice();
  const given = jest.fn();
  backOffice.faults.push({ path: 'privilege.find', status: 500, times: 1 });
  await renderApp('common/retail/select-pos-auth', {
    backOffice,
    params: { appUserNum: 1, value: [{ resource: 'GONE', operation: 'edit' }], onChange: given },
  });
  await screen.findByText('重试');
  expect(screen.queryByText('确定')).toBeNull();
  await press('重试');
  await press('确定');
  await answer('之前选择的权限已不可用，请重新选择');
  expect(given).not.toHaveBeenCalled();
  await press('全选');
  await press('全选');
  await press('确定');
  await waitFor(() => expect(given).toHaveBeenCalledWith('all'));
});

test('without the rights nobody is made, deleted or bound', async () => {
  await renderApp('retail/pos-front-user/orders', { user: { privileges: [] } });
  await screen.findByText('赵燕');
  expect([screen.queryByText('新增'), screen.queryByText('删除')]).toEqual([null, null]);
  await pressButton(/赵燕/);
  await screen.findByText('*******');
  expect(screen.queryByText('编辑')).toBeNull();
});
