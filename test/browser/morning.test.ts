import type { Page } from 'playwright-core';
import { answer, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();

/** Returns the number under a heading of the home page, once it has loaded. */
const numberUnder = async (page: Page, title: string): Promise<number> => {
  const text = await page.getByRole('button', { name: title }).filter({ hasText: /\d/ }).innerText();
  return Number(/[\d,.]+/.exec(text.replace(title, ''))![0].replaceAll(',', ''));
};

/** Switches to another branch. */
async function workFor(page: Page, branch: string): Promise<void> {
  await openTab(page, '设置');
  await press(page, '切换门店');
  await answer(page, '切换门店会清除所有未保存单据，是否继续');
  await page.getByRole('radio', { name: branch }).click();
  await press(page, '确定');
  await page.getByRole('button', { name: branch }).waitFor();
}

async function chooseToDo(page: Page, name: string): Promise<void> {
  await press(page, '编辑待办事项');
  await page.getByRole('checkbox', { name }).click();
  await press(page, '确定');
}

async function answerMessage(page: Page, subject: string, text: string): Promise<void> {
  await press(page, /^留言箱/);
  await press(page, subject);
  await page.getByPlaceholder('写回复').fill(text);
  await press(page, '确定');
  await page.frameLocator('iframe').getByText(text).waitFor();
  await press(page, '返回');
  await press(page, '返回');
}

async function choosePrinter(page: Page, name: string): Promise<void> {
  await openTab(page, '设置');
  await press(page, '单据打印机');
  await page.getByRole('switch', { name: '启用单据打印机' }).click();
  await press(page, '打印机连接');
  await press(page, '搜索');
  await page.getByText(name).click();
  await page.getByRole('radio', { name, checked: true }).waitFor();
  await press(page, '返回');
  await page.getByRole('button', { name: `打印机连接 ${name}` }).waitFor();
  await press(page, '返回');
}

test('a manager’s morning: figures, to-dos, a message, a tile, a printer, and out', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    expect(await numberUnder(page, '营业额')).toBeGreaterThan(0);
    await workFor(page, '城南配送中心');
    // The centre only delivers, so it has no sales.
    expect(await numberUnder(page, '营业额')).toBe(0);

    // The list of a to-do has as many documents as it says.
    await page.getByText('月', { exact: true }).click();
    await chooseToDo(page, '未审核调出单');
    const waiting = await numberUnder(page, '未审核调出单');
    expect(waiting).toBeGreaterThan(0);
    await press(page, '未审核调出单');
    await page.getByText('已显示全部').waitFor();
    expect(await page.getByText('待审核', { exact: true }).count()).toBe(waiting);
    await press(page, '返回');

    await answerMessage(page, '明天的带鱼少到两箱', '收到 <3');
    expect(backOffice.world.messages[0]).toMatchObject({
      messageBoardSubject: 'RE:明天的带鱼少到两箱',
      messageBoardContent: '收到 &#60;3',
    });

    const frequent = page.getByRole('button', { name: '调出单', exact: true });
    await press(page, '编辑常用应用');
    await page.getByRole('button', { name: '添加调出单', exact: true }).click();
    await press(page, '返回');
    await frequent.waitFor();

    await choosePrinter(page, '小票打印机');

    await press(page, '退出登录');
    await answer(page, '登出将会清空所有数据');
    await page.getByPlaceholder('密码').waitFor();
    await page.reload();
    await page.getByPlaceholder('密码').waitFor();
    expect(complaints).toEqual([]);
  }));

test('who may write messages can do so, however late the message box arrives', () =>
  withApp(async ({ page }) => {
    let arrive = () => {};
    const arrival = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    await page.route(/\/web\/list-\w+\.js/, async (route) => {
      await arrival;
      await route.continue();
    });
    await signIn(page);
    await press(page, /^留言箱/);
    arrive();
    await press(page, '新增');
    await page.waitForURL('**/message/edit');
  }));
