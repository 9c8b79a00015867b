import { companyBranches } from '#backoffice/areas/companyBranches';
import { newCompanyUsers, newVioUsers } from '#backoffice/areas/userApplications';
import { answer, openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('a branch is moved on the map', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '门店管理');
    await press(page, /^人民路店/);
    await press(page, /^详细地址/);
    const map = page.frameLocator('iframe[title="门店地图"]');
    await map.getByText('人民路18号').waitFor();
    // A press on the map finds the address there, and lists its places.
    await page.getByTitle('门店地图').click({ position: { x: 40, y: 60 } });
    await press(page, /^湖滨公园/);
    await press(page, /^详细地址.*湖滨公园/);
    // Names are shown as text, even if they contain markup.
    await page.getByPlaceholder('输入门店地址').fill('小学');
    await map.getByText('人民路<b>小学</b>').waitFor();
    await press(page, '返回');
    await press(page, '保存');
    await page.getByText('保存成功').waitFor();
    const saved = companyBranches(backOffice.world).find(({ id }) => id === 911);
    expect(saved).toMatchObject({ address: '湖滨公园', longitude: '120.160000', latitude: '30.255000' });
    expect(complaints).toEqual([]);
  }));

test('an approval whose second step fails once is completed later', () =>
  withApp(async ({ page, backOffice }) => {
    const { world, faults } = backOffice;
    await signIn(page);
    await openTile(page, '用户申请单');
    await press(page, '新建用户');
    const choose = async (row: RegExp, option: string) => {
      await press(page, row);
      await page.getByText(option, { exact: true }).last().click();
      await press(page, '确定');
    };
    await page.getByRole('textbox', { name: '用户名' }).fill('刘一');
    await page.getByRole('textbox', { name: '手机号' }).fill('13911112222');
    await page.getByLabel('密码').fill('hush-77');
    await choose(/^所属门店/, '人民路店');
    await choose(/^角色/, '店员');
    await choose(/^允许登录系统/, 'Tamblo零售');
    await press(page, '提交');
    await answer(page, '请确认是否提交申请单?');
    await press(page, '继续操作');
    await page.getByRole('tab', { name: '待审核' }).click();
    await press(page, /刘一/);
    faults.push({ path: 'vio.user.save', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
    await press(page, '同意');
    await answer(page, '请确认是否同意申请单?');
    await answer(page, '系统繁忙');
    await press(page, '返回');
    await page.getByRole('tab', { name: '已通过' }).click();
    await press(page, /刘一/);
    await press(page, '继续开通');
    await answer(page, '该用户尚未开通：零售后台用户');
    await page.getByText('开通成功').waitFor();
    expect([newCompanyUsers(world).length, newVioUsers(world).length]).toEqual([1, 1]);
  }));
