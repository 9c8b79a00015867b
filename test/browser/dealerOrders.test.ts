import type { Page } from 'playwright-core';
import { answer, loseReply, press } from '#test/browser/hands';
import { signInAsClient, withApp } from '#test/browser/openApp';

const LOST = '网络连接异常，请检查网络';
const SERVICE = 'quorix.whs.app.';
const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click();

/** Saves changes twice, as the first reply is lost. The second press finds them stored and asks nothing. */
async function twice(page: Page, path: string, question: string, act: () => Promise<void>): Promise<void> {
  await loseReply(page, SERVICE + path);
  await act();
  await answer(page, question);
  await answer(page, LOST);
  await act();
}

test('a client saves, audits, voids and deletes its orders once, whatever happens to the answers', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const orders = backOffice.world.documents('wholesale');
    const [changed, dropped] = orders.find({ clientFid: 'C001,C002', orderState: 1 }).map(({ orderFid }) => orderFid);
    const count = orders.count;
    await signInAsClient(page);
    await openTab(page, '订单');
    const open = async (number: string) => {
      await press(page, new RegExp(number));
      await page.waitForURL('**/dealer/order');
    };
    const choose = (name: string) => async () => {
      await press(page, '功能');
      await page.getByRole('menu').getByText(name).click();
    };

    await open(changed);
    await page.getByPlaceholder('输入单据备注').fill('早点送');
    await twice(page, 'wholesalebook.saveoraudit', '请确认是否保存?', () => press(page, '保存'));
    await press(page, '返回首页');
    expect(orders.read(changed)).toMatchObject({ orderMemo: '早点送', state: { stateCode: 1 } });

    await open(changed);
    await twice(page, 'wholesalebook.saveoraudit', '请确认是否审核?', () => press(page, '审核'));
    await press(page, '返回首页');
    expect(orders.read(changed).state.stateCode).toBe(3);

    await open(changed);
    await loseReply(page, `${SERVICE}wholesalebook.void`);
    await choose('作废')();
    await answer(page, '请确认是否作废当前订单?');
    await page.waitForURL('**/dealer/home');
    await page.getByRole('button', { name: new RegExp(`${changed}.*已作废`) }).waitFor();

    // The lock was taken, but its reply is lost, so the app releases it.
    await loseReply(page, `${SERVICE}order.lock`);
    await press(page, new RegExp(dropped));
    await answer(page, LOST);
    expect(backOffice.requests.at(-1)?.path).toContain('order.releaselock');
    await open(dropped);
    await loseReply(page, `${SERVICE}wholesalebook.delete`);
    await choose('删除')();
    await answer(page, '请确认是否删除当前订单?');
    await page.waitForURL('**/dealer/home');
    await page.getByRole('button', { name: new RegExp(dropped) }).waitFor({ state: 'detached' });
    expect(orders.count).toBe(count - 1);
    expect(complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'))).toEqual([]);
  }));

test('an outlet’s application keeps its client, its gifts and its bounds when it is opened again, and can be deleted', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const claims = backOffice.world.documents('afterSales');
    const [changed, dropped] = claims.find({ orderState: 1 }).map(({ orderFid }) => orderFid);
    const outlet = { clientFid: 'C002', clientName: '李记餐饮湖滨分店' };
    for (const number of [changed, dropped]) {
      claims.note(number, outlet);
      backOffice.world.documents('sale').note(claims.read(number).wholesaleOrderFid, outlet);
    }
    const [line] = claims.read(changed).details;
    const gift = { itemPresentQty: line.itemUseRate, itemPresentUseQty: 1, itemPresentUnit: line.itemUseUnit };
    claims.move(changed, 'making', 'making', { details: [{ ...line, ...gift }] });
    const sold = line.wholesaleOrderQty / line.itemUseRate;
    await signInAsClient(page);
    await openTab(page, '订单');
    await openTab(page, '售后');

    await press(page, new RegExp(changed));
    await page.waitForURL('**/wholesale-inner/create');
    await press(page, line.itemName);
    await page.getByLabel('申请数量').fill(String(sold + 1));
    await press(page, '确定');
    await answer(page, '申请数量不能大于销售数量');
    await page.getByLabel('申请数量').fill(String(sold));
    await press(page, '确定');
    await page.waitForURL('**/wholesale-inner/create');
    await twice(page, 'whsinnerorder.saveorupdate', '请确认是否保存售后申请单?', () => press(page, '保存'));
    await press(page, '返回首页');
    expect(claims.read(changed)).toMatchObject({
      clientFid: 'C002',
      details: [{ itemUseQty: sold, itemPresentUseQty: 1 }],
    });

    await press(page, new RegExp(dropped));
    await page.waitForURL('**/wholesale-inner/create');
    // Each line also has such a button, hidden beyond its edge.
    const remove = page.getByRole('button', { name: '删除' }).first();
    await loseReply(page, `${SERVICE}whsinnerorder.delete`);
    await remove.click();
    await answer(page, '请确认是否删除该售后申请单?');
    await page.waitForURL('**/dealer/home');
    expect(() => claims.read(dropped)).toThrow('不存在');
    expect(complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'))).toEqual([]);
  }));
