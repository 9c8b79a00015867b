import { tillAccounts } from '#backoffice/areas/tillAccounts';
import { answer, loseReply, openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('a new cashier gets a role and a code, and the password is kept nowhere', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '前台用户管理');
    await page.getByText('赵燕').waitFor();
    await press(page, '新增');
    await press(page, /^所属门店/);
    await page.getByText('011|人民路店').click();
    await press(page, '确定');
    const code = page.getByRole('textbox', { name: '用户名' });
    await page.waitForFunction((field) => (field as HTMLInputElement).value !== '', await code.elementHandle());
    const userCode = await code.inputValue();
    await page.getByRole('textbox', { name: '显示名称' }).fill('刘一');
    await page.getByLabel('前台密码').fill('hush-77');
    await press(page, /^前台角色/);
    await page.getByText('收银组长').click();
    await press(page, '确定');
    await loseReply(page, '*appuser.save');
    await press(page, '保存');
    await answer(page, '请确认是否保存前台用户?');
    await answer(page, '网络连接异常，请检查网络');
    await press(page, '保存');
    await page.getByText('刘一').waitFor();
    expect(tillAccounts(backOffice.world).filter(({ appUserName }) => appUserName === '刘一')).toHaveLength(1);
    await press(page, '返回');

    await openTile(page, '授权码');
    await page.getByRole('textbox', { name: '前台用户' }).fill(userCode);
    await page.getByLabel('前台密码').last().fill('hush-77');
    await press(page, '生成授权码');
    await press(page, /^刘一/);
    await page.getByRole('img', { name: '授权码二维码' }).waitFor();
    await press(page, /^权限控制/);
    await press(page, '收银');
    await press(page, '开钱箱');
    await page.getByRole('checkbox', { name: '查询' }).click();
    await press(page, '确定');
    await page.getByText('权限已更改，请刷新授权码').waitFor();
    await press(page, '刷新');
    await page.getByRole('img', { name: '授权码条形码' }).waitFor();

    const kept = await page.evaluate(() => JSON.stringify([location.href, { ...localStorage }, { ...sessionStorage }]));
    expect(kept).not.toContain('hush');
    // The first reply was lost on purpose.
    expect(complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'))).toEqual([]);
  }));
