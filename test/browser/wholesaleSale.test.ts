import type { Page } from 'playwright-core';
import type { Fields } from '#backoffice/documents';
import { addPicture, answer, choosePrinter, loseReply, openTile, press, scan, waitUntil } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** Saves twice, as the first reply is lost. The second press finds changes of a saved sale without a question. */
async function saveTwice(page: Page, path: string, name: string, question: string, isSaved = false): Promise<void> {
  const button = new RegExp(`^${name}$`);
  await loseReply(page, path);
  await press(page, button);
  await answer(page, question);
  await answer(page, '网络连接异常，请检查网络');
  await press(page, button);
  if (!isSaved) await answer(page, question);
}

const LOST = 'ERR_CONNECTION_RESET';
const BOOK = 'quorix.whs.app.wholesalebook.saveoraudit';
const SALE = 'quorix.whs.app.wholesaleorder.saveoraudit';

test('what a client has ordered is sold in two parts, with its gift in the first, paid, printed and shared', () =>
  withApp(async ({ page, backOffice, jobs, complaints }) => {
    const { world } = backOffice;
    const sales = world.documents('sale');
    const books = world.documents('wholesale');
    const known = new Set(sales.find({ limit: 1000 }).map(({ orderFid }) => orderFid));
    const made = () =>
      sales
        .find({ limit: 1000 })
        .filter(({ orderFid }) => !known.has(orderFid))
        .map(({ orderFid }): Fields => sales.read(orderFid));
    const gala = world.goods.find(({ itemName }) => itemName === '嘎啦苹果70#')!;

    await signIn(page);
    await choosePrinter(page);
    await openTile(page, '批发订货');
    await press(page, /^客户/);
    await press(page, /^李记餐饮 /);
    await press(page, '确定');
    await page.getByText(/^条码/).first().waitFor();
    await scan(page, gala.itemBarcode!);
    await page.waitForURL('**/whs/wholesale/detail');
    await page.getByLabel('订货数量').fill('5');
    await page.getByLabel('赠品数量').fill('1');
    await press(page, '确定');
    await press(page, '清单');
    await saveTwice(page, BOOK, '审核', '请确认是否审核?');
    await page.getByText('提交成功').waitFor();
    const [{ orderFid: book }] = books.find({ limit: 1 }) as [Fields];
    await press(page, '返回首页');

    await openTile(page, '批发销售');
    await press(page, new RegExp(book));
    await press(page, gala.itemName);
    await page.getByLabel('销售数量').fill('2');
    await press(page, '确定');
    await press(page, /^付款信息/);
    await page.getByLabel('付款金额(¥)').fill('50');
    await press(page, '确定');
    await press(page, /^附件/);
    await addPicture(page);
    await saveTwice(page, SALE, '审核', '请确认是否审核销售单?');
    await page.getByText('提交成功').waitFor();
    expect(made()).toMatchObject([
      {
        wholesaleBookFid: book,
        clientFid: 'C001',
        state: { stateCode: 3 },
        payMoney: 50,
        details: [{ itemNum: gala.itemNum, itemUseQty: 2, itemPresentUseQty: 1 }],
      },
    ]);
    const [first] = made() as [Fields];
    expect(world.pictures).toMatchObject([{ kind: 'wholesale_order_image', refBill: first.orderFid }]);
    await press(page, '打印');
    await answer(page, '请确认是否打印？');
    await waitUntil(() => jobs.length > 0);
    const paper = new TextDecoder('gbk').decode(jobs[0]!.bytes);
    for (const text of ['批发销售单', first.orderFid, '李记餐饮', gala.itemName]) expect(paper).toContain(text);

    // Sells the rest, without another gift.
    await press(page, '继续销售');
    await press(page, new RegExp(`${book}.*部分发货`));
    await saveTwice(page, SALE, '保存', '请确认是否保存销售单?');
    await page.getByText('提交成功').waitFor();
    const second = made().find(({ orderFid }) => orderFid !== first.orderFid)!;
    expect(second).toMatchObject({ state: { stateCode: 1 }, details: [{ itemUseQty: 3, itemPresentUseQty: 0 }] });
    await press(page, '返回首页');
    await openTile(page, '批发销售单');
    await press(page, new RegExp(second.orderFid));
    await saveTwice(page, SALE, '审核', '请确认是否审核批发销售单?', true);
    await page.getByText('操作成功').waitFor();
    expect(made()).toHaveLength(2);
    expect(books.read(book)).toMatchObject({ orderSaleState: '发货完成' });
    expect(world.locks.size).toBe(0);

    await press(page, '继续操作');
    await press(page, new RegExp(`${second.orderFid}.*已审核`));
    await press(page, '功能');
    const printed = page.waitForResponse('**/quorix.whs.app.wholesaleorder.print');
    await page.getByRole('menuitem', { name: '下载分享' }).click();
    await page.getByText('下载成功').first().waitFor();
    const pdf = await fetch((await (await printed).json()).result);
    expect(await pdf.text()).toMatch(/^%PDF/);
    expect(complaints.filter((text) => !text.includes(LOST))).toEqual([]);
  }));

test('goods in the list are sold from two lots, and each press counts for the lot beside it', () =>
  withApp(async ({ page, backOffice: { world } }) => {
    const { itemName } = world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
    await signIn(page, '13800000006');
    await openTile(page, '批发销售');
    await press(page, '新增');
    await press(page, /^客户/);
    await press(page, /^李记餐饮 /);
    await press(page, '确定');
    await press(page, '搜索');
    await page.getByPlaceholder('输入商品名称').last().fill(itemName);
    const row = page.getByRole('listitem').filter({ hasText: itemName }).last();
    const lots = page.getByRole('dialog', { name: '选择批次' }).getByRole('button', { name: /\d{8}/ });
    for (const [place, quantity] of [2, 5].entries()) {
      // Just below the words, towards the first lot.
      await row.getByRole('button', { name: '选择批次' }).click({ position: { x: 28, y: 22 } });
      await lots.nth(place).click();
      await page.getByLabel('销售数量').fill(String(quantity));
      await press(page, '确定');
      await row.getByText(String(quantity), { exact: true }).waitFor();
    }
    // At the lower edge, where the next lot begins.
    await row
      .getByRole('button', { name: '增加' })
      .first()
      .click({ position: { x: 20, y: 40 } });
    await row.getByText('3', { exact: true }).waitFor();
    await row.getByText('5', { exact: true }).waitFor();
  }));
