import type { Page } from 'playwright-core';
import { answer, loseReply, openTile, press } from '#test/browser/hands';
import { otherDevice, signIn, withApp } from '#test/browser/openApp';

const CREATE = 'quorix.base.business.item.apply.create.new';

async function apply(page: Page, name: string): Promise<void> {
  await press(page, '新品申请');
  await page.getByPlaceholder('输入商品名称').fill(name);
  await press(page, '编辑申请新品档案');
  await page.getByRole('textbox', { name: '速记码' }).waitFor();
}

async function save(page: Page): Promise<void> {
  await press(page, '保存');
  await answer(page, '请确认是否保存商品?');
}

/** Opens an application that the list shows. */
const open = (page: Page, name: string) => press(page, new RegExp(`^${name}`));

test('a shop applies for goods, and head office makes them or says why not', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page, '13800000005');
    await openTile(page, '新品申请单');

    // The reply to the save is lost. The list has the application only once.
    await apply(page, '黄心猕猴桃');
    await page.getByRole('textbox', { name: '产地' }).fill('四川');
    await press(page, '保存模板');
    await answer(page, '保存模板?');
    await page.getByText('模板保存成功').waitFor();
    await page.getByRole('textbox', { name: '商品代码' }).fill('8801');
    await loseReply(page, CREATE);
    await save(page);
    await answer(page, '网络连接异常，请检查网络');
    await save(page);
    await page.getByPlaceholder('输入商品名称').waitFor();
    await press(page, '返回');
    await page.getByText('商品代码：8801').waitFor();

    // The next application begins with the template.
    await apply(page, '绿心猕猴桃');
    expect(await page.getByRole('textbox', { name: '产地' }).inputValue()).toBe('四川');
    await save(page);
    await page.getByPlaceholder('输入商品名称').waitFor();
    await press(page, '返回');
    await page.getByText('绿心猕猴桃').waitFor();

    const office = await otherDevice(page);
    await signIn(office);
    await openTile(office, '新品申请单');
    await open(office, '黄心猕猴桃');
    await office.getByRole('textbox', { name: '商品代码' }).waitFor();
    await open(page, '黄心猕猴桃');
    await answer(page, '操作冲突：用户陈晨正在编辑该新品');
    await press(office, '审核');
    await answer(office, '请确认是否审核商品?');
    await press(office, '继续操作');
    expect(backOffice.world.goods.at(-1)).toMatchObject({ itemName: '黄心猕猴桃', itemCode: '8801' });

    await open(office, '绿心猕猴桃');
    await press(office, '驳回');
    await answer(office, '请确认是否驳回商品?');
    await office.getByPlaceholder('请输入原因').fill('已有同类商品');
    await press(office, '确定');
    await press(office, '继续操作');

    await page.getByRole('tab', { name: '审核未通过' }).click();
    await open(page, '绿心猕猴桃');
    await press(page, '审核详情');
    await page.getByText('已有同类商品').last().waitFor();
    await page.getByRole('heading', { name: '新品申请' }).last().waitFor();
    expect(complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'))).toEqual([]);
  }));
