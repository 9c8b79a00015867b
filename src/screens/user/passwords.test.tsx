import { screen, waitFor } from '@testing-library/react';
import { captchaAddress } from '#/screens/user/CaptchaDialog';
import { productionEnv, setEnv } from '#/services/platform/appEnvironment';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const fill = async (fields: Record<string, string>) => {
  for (const [label, text] of Object.entries(fields)) {
    const input = await screen.findByLabelText(label);
    await user.clear(input);
    if (text) await user.type(input, text);
  }
};
const isDisabled = (name: string) => screen.getByRole('button', { name }).getAttribute('aria-disabled') === 'true';
const passwordOf = (backOffice: ReturnType<typeof createBackOffice>) =>
  backOffice.world.accounts.find(({ userCode }) => userCode === '13800000000')?.password;

test('who knows the old password sets a new one and stays signed in', async () => {
  const { backOffice, store } = await renderApp('homepage/update-password', { below: ['dealer/home'] });
  await fill({ 原密码: 'demo', 新密码: 'secret12', 确认密码: 'secret13' });
  await pressButton('确定');
  await answer('两次密码输入不同');
  expect(backOffice.requests).toEqual([]);

  await fill({ 确认密码: 'secret12' });
  await pressButton('确定');
  await answer('原密码错误');
  await fill({ 原密码: 'demo1234', 新密码: 'secret', 确认密码: 'secret' });
  await pressButton('确定');
  await answer(/^密码须为6~20位/);
  await fill({ 新密码: 'secret12', 确认密码: 'secret12' });
  backOffice.faults.push({ path: 'user.password.update', drop: 'reply', times: 1 });
  await pressButton('确定');
  await waitFor(() => expect(screen.queryByLabelText('原密码')).toBeNull());
  expect(passwordOf(backOffice)).toBe('secret12');
  expect(store.getState().login.access_token).toBeTruthy();
});

test('a lost password is set anew with a code that a picture guards', async () => {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('captcha/13800000000', 'AB12');
  await renderApp('user/update-user-center-password', { backOffice });
  await fill({ 手机号: '12800000000' });
  await pressButton('发送验证码');
  await answer('手机号格式不正确');

  await fill({ 手机号: '13800000000', 新密码: 'secret12' });
  await pressButton('发送验证码');
  await fill({ 请输入右侧图片文字: 'wrong' });
  await pressButton('确定');
  await answer('图片验证码错误');
  await pressButton('发送验证码');
  expect((await screen.findByLabelText<HTMLInputElement>('请输入右侧图片文字')).value).toBe('');
  await fill({ 请输入右侧图片文字: 'ab12' });
  await pressButton('确定');
  expect(await screen.findByText('重新发送60s')).toBeTruthy();

  // Without the repeated password nothing is sent.
  await fill({ 验证码: '123456' });
  await pressButton('确定');
  await answer('两次密码输入不同');
  await fill({ 确认密码: 'secret12' });
  await pressButton('确定');
  expect(await screen.findByText('修改成功')).toBeTruthy();
  expect(passwordOf(backOffice)).toBe('secret12');
});

test('a user of the account set is found by name and phone', async () => {
  const { backOffice } = await renderApp('user/update-password', { params: { bookCode: '10001' } });
  await fill({ 用户名: 'A01' });
  expect(screen.queryByLabelText('验证码')).toBeNull();
  await fill({ 手机号: '13800000009' });
  await pressButton('发送验证码');
  await answer('用户名和手机号不匹配');

  await fill({ 手机号: '13800000000' });
  await pressButton('发送验证码');
  expect(await screen.findByText('重新发送180s')).toBeTruthy();
  await fill({ 新密码: 'secret12', 确认密码: 'secret12' });
  expect(isDisabled('确定')).toBe(true);
  await fill({ 验证码: '123456' });
  await pressButton('确定');
  expect(await screen.findByText('修改成功')).toBeTruthy();
  expect(passwordOf(backOffice)).toBe('secret12');
});

test('the phone of the account proves who is signed in, and then the new password is asked for', async () => {
  const { store } = await renderApp('user/update-password-special');
  expect((await screen.findByLabelText<HTMLInputElement>('手机号')).value).toBe('13800000000');
  await fill({ 新密码: 'secret12', 确认密码: 'secret12', 验证码: '123456' });
  await pressButton('确定');
  await waitFor(() => expect(store.getState().login.access_token).toBe(''));
});

test('the picture comes from whoever sends the code, and a phone number can say nothing else to them', () => {
  const env = { ...productionEnv, gateway: 'https://gate', userCenterHost: 'https://users', xEnvironment: 'a b' };
  setEnv(env);
  expect(captchaAddress('1&x=2', 7)).toBe(
    'https://users/quorix.user.captcha.get?timestamp=7&phone=1%26x%3D2&x-environment=a%20b',
  );
  setEnv({ ...env, environment: true });
  expect(captchaAddress('138', 7)).toContain('https://gate/id-server/quorix.idserver.app.captcha.get?');
});
