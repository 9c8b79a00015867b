import type { Page, Route } from 'playwright-core';
import { answer, choosePrinter, press, scan, waitUntil } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const pressTwice = (page: Page, name: string) => page.getByRole('button', { name }).last().dblclick();

/** From the tile on the home page to the goods. */
async function begin(page: Page): Promise<void> {
  await page.getByText('调拨出库').first().click();
  await press(page, /调入门店/);
  await press(page, /人民路店/);
  await press(page, '确定');
  await page.waitForURL('**/vio/transfer-out/goods');
}

test('a shop sends goods: by category, by search and by scan, saved, audited and printed', () =>
  withApp(async ({ page, backOffice, jobs, complaints }) => {
    await signIn(page);
    await choosePrinter(page);
    await begin(page);
    await page.getByRole('button', { name: '添加' }).first().click();
    await page.getByRole('button', { name: '增加' }).first().click();

    await press(page, '搜索');
    await page
      .getByPlaceholder(/输入商品名称/)
      .last()
      .fill('鸡精');
    await page.getByRole('button', { name: '添加' }).last().click();
    await press(page, '返回');

    const byLot = backOffice.world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
    await scan(page, byLot.itemBarcode!);
    await page.waitForURL('**/vio/transfer-out/detail');
    await press(page, /^批次/);
    await page.getByRole('dialog', { name: '选择批次' }).getByRole('button', { name: /\d/ }).first().click();
    await page.getByLabel('调出数量').fill('3');
    await page.getByLabel('调出数量').press('Enter');
    await press(page, '确定');

    // The second tap of a double tap must not press anything on the screen or dialog that the first has opened.
    await pressTwice(page, '清单');
    await pressTwice(page, '保存');
    await answer(page, '请确认是否保存调出单?');
    await press(page, '返回首页');

    await page.getByRole('tab', { name: '应用' }).click();
    await page.getByText('调出单', { exact: true }).click();
    await page.getByText(/^MO/).first().click();
    await press(page, '审核');
    await answer(page, '请确认是否审核调出单?');
    await press(page, '继续操作');
    await page.getByText(/^MO/).first().click();
    await press(page, /功能/);
    await page.getByText('打印', { exact: true }).click();
    await answer(page, '请确认是否打印？');
    await waitUntil(() => jobs.length > 0);
    const receipt = new TextDecoder('gbk').decode(jobs[0]!.bytes);
    for (const text of ['调出单', '人民路店', byLot.itemName, '鸡精']) expect(receipt).toContain(text);
    expect(complaints).toEqual([]);
  }));

test('a save through a broken connection ends with one document, and nothing is lost', () =>
  withApp(async ({ page, backOffice }) => {
    await signIn(page);
    await begin(page);
    await page.getByRole('button', { name: '添加' }).first().click();
    await press(page, '清单');
    await page.getByPlaceholder('输入单据备注').fill('晚上到');

    const transfers = backOffice.world.documents('transferOut');
    const numbers = () => transfers.find({ limit: 1000 }).map(({ orderFid }) => orderFid as string);
    const known = new Set(numbers());
    // The document arrives, but its reply is lost.
    const breaks = async (route: Route) => {
      await route.fetch();
      await route.abort('connectionreset');
    };
    await page.route('**/transferOutOrder/saveOrUpdate', breaks, { times: 1 });
    await press(page, '保存');
    await answer(page, '请确认是否保存调出单?');
    await answer(page, '网络连接异常，请检查网络');

    // The user closes the page, opens it again, and goes on.
    await page.reload();
    await page.getByText('调拨出库').first().click();
    await page.getByText('未完成单据').click();
    await page.getByRole('button', { name: '增加' }).first().click();
    await press(page, '清单');
    await press(page, '保存');
    await answer(page, '请确认是否保存调出单?');
    await page.getByText('操作成功').waitFor();

    const made = numbers().filter((orderFid) => !known.has(orderFid));
    expect(made.map((orderFid) => transfers.read(orderFid))).toMatchObject([
      { orderMemo: '晚上到', details: [{ itemUseQty: 2 }] },
    ]);
  }));
