import { addPicture, answer, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const BUSY = '图片服务繁忙';

test('baskets go back with a driver, who shows a code; their pictures follow', () =>
  withApp(async ({ page, backOffice }) => {
    backOffice.world.kept.set('driversTakeBaskets', true);
    await signIn(page);
    await openTile(page, '还筐申请');
    await press(page, '新增');
    await press(page, /^申请门店/);
    await page.getByText('011|人民路店').click();
    await press(page, '确定');
    await press(page, /^鸡蛋托/);
    await page.getByRole('textbox', { name: '还筐数量' }).fill('2');
    await press(page, '确定');
    await press(page, /^附件/);
    await addPicture(page);
    await press(page, '提交');
    await page.getByText('还筐交接').waitFor();

    backOffice.faults.push({ path: 'basketReturnOrder/image', reply: { code: 1, msg: BUSY }, times: 1 });
    await scan(page, '301,driver');
    await answer(page, BUSY);
    // The centre has stored the application, so only its pictures are left to send.
    await press(page, '返回');
    await page.getByText(/已保存，图片尚未上传/).waitFor();
    await press(page, '上传图片');
    await page.getByText('操作成功').waitFor();
    await press(page, '继续操作');
    await page.getByRole('button', { name: '筛选' }).click();
    await page.getByRole('group', { name: '申请门店' }).getByRole('button', { name: '选择' }).click();
    await page.getByText('011|人民路店').click();
    await press(page, '确定');
    await press(page, '确定');
    await press(page, /待批复.*赵师傅/);
    await page.getByText('还筐申请明细').waitFor();
    await press(page, '附件');
    await page.getByRole('button', { name: '查看第1张' }).waitFor();

    const saves = backOffice.requests.filter(({ path }) => path.endsWith('basketReturnOrder/saveAndAudit'));
    expect(saves.map(({ body }) => body)).toMatchObject([
      { driverNum: '301', basketReturnOrderDetails: [{ returnQty: 2, money: 5.2 }] },
    ]);
  }));

test('the dock finds a delivery by its code and takes it in', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '直配收货');
    await page.getByText('[1002]').waitFor();
    await scan(page, backOffice.world.goods[0]!.itemBarcode!);
    await page.getByText('[1002]').waitFor({ state: 'detached' });
    await press(page, /\[1001\]/);
    // The weight follows the quantity.
    await page.getByRole('textbox', { name: '实收量' }).fill('8');
    const { itemPurchaseRate = 1 } = backOffice.world.goods[0]!;
    expect(await page.getByRole('textbox', { name: '实收重量' }).inputValue()).toBe(String(8 * itemPurchaseRate));
    await press(page, '保存');
    await press(page, /\[1001\].*部分收货.*收货量：8/);
    await press(page, '功能');
    await page.getByRole('menuitem', { name: '查看收货明细' }).click();
    await page.getByText(`实收重量：${8 * itemPurchaseRate}`).waitFor();
    expect(complaints).toEqual([]);
  }));

test('a truck is booked for two orders, which then wait no longer', () =>
  withApp(async ({ page, complaints }) => {
    await signIn(page);
    await openTile(page, '送货预约');
    await page.getByRole('checkbox', { name: /0001/ }).click();
    await page.getByRole('checkbox', { name: /0002/ }).click();
    await press(page, '预约');
    await press(page, /^预约波次/);
    await page.getByText('早班 06:00-08:00').click();
    await press(page, '确定');
    await press(page, /^货运公司/);
    await page.getByText('老周车队').click();
    await press(page, '确定');
    await press(page, '保存');
    await page.getByText('操作成功').waitFor();
    await press(page, '继续操作');
    await page.getByRole('checkbox', { name: /0001/ }).waitFor({ state: 'detached' });
    await page.getByRole('checkbox', { name: /0003/ }).waitFor();
    await page.getByRole('tab', { name: '已预约' }).click();
    await page.getByText(/货运公司:老周车队/).waitFor();
    expect(complaints).toEqual([]);
  }));
