import type { Page } from 'playwright-core';
import { answer, loseReply, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** Opens a client's catalogue from the tile. */
async function begin(page: Page): Promise<void> {
  await openTile(page, '批发订货');
  await press(page, /^客户/);
  await press(page, /^李记餐饮 /);
  await press(page, '确定');
  await page.waitForURL('**/whs/wholesale/goods');
}

test('goods are booked for a client, saved through a broken connection, and audited from the list', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const orders = backOffice.world.documents('wholesale');
    const numbers = () => orders.find({ limit: 1000 }).map(({ orderFid }) => orderFid as string);
    const known = new Set(numbers());
    await signIn(page);
    await begin(page);
    await page.getByRole('button', { name: '添加' }).first().click();
    await page.getByRole('button', { name: '增加' }).first().click();

    const gala = backOffice.world.goods.find(({ itemName }) => itemName === '嘎啦苹果70#')!;
    await scan(page, gala.itemBarcode!);
    await page.waitForURL('**/whs/wholesale/detail');
    await page.getByLabel('订货数量').fill('3');
    await page.getByLabel('赠品数量').fill('1');
    await press(page, '确定');

    await press(page, '清单');
    await page.getByPlaceholder('输入单据备注').fill('放后门');
    await loseReply(page, 'quorix.whs.app.wholesalebook.saveoraudit');
    await press(page, '保存');
    await answer(page, '请确认是否保存?');
    await answer(page, '网络连接异常，请检查网络');
    await press(page, '保存');
    await answer(page, '请确认是否保存?');
    await page.getByText('提交成功').waitFor();
    const made = numbers().filter((orderFid) => !known.has(orderFid));
    expect(made.map((orderFid) => orders.read(orderFid))).toMatchObject([
      { clientFid: 'C001', orderMemo: '放后门', details: [{ itemUseQty: 2 }, { itemUseQty: 3, itemPresentUseQty: 1 }] },
    ]);

    await press(page, '返回首页');
    await openTile(page, '批发订单');
    await press(page, new RegExp(made[0]!));
    await press(page, '审核');
    await answer(page, '请确认是否审核批发订单?');
    await press(page, '继续操作');
    await page.getByRole('button', { name: new RegExp(`${made[0]}.*已审核`) }).waitFor();
    expect(complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'))).toEqual([]);
  }));
