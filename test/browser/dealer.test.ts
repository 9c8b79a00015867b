import type { Page } from 'playwright-core';
import { yuanText } from '#/services/numbers/moneyText';
import { cents } from '#backoffice/amounts';
import { answer, loseReply, press } from '#test/browser/hands';
import { NARROW, signInAsClient, withApp } from '#test/browser/openApp';

const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click();
const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name }).last();

test('a client orders from the shelf, beyond a promotion, through a broken connection, and pays', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const { payments, documents, goods } = backOffice.world;
    goods.find(({ itemName }) => itemName === '嘎啦苹果90#')!.itemName += '产地直发坏果包赔限量礼盒装';
    const priceOf = (name: string) => goods.find(({ itemName }) => itemName.startsWith(name))!.itemWholesalePrice!;
    // Two of three boxes of pears have the price of the promotion.
    const pearsCost = cents(priceOf('鸭梨大果') * 0.9) * 20 + priceOf('鸭梨大果') * 10;
    const total = `订单金额：${yuanText(pearsCost + priceOf('嘎啦苹果90#') * 80)}`;
    const orders = documents('wholesale');
    const numbers = () => orders.find({ limit: 1000 }).map(({ orderFid }) => orderFid as string);
    const known = new Set(numbers());
    await signInAsClient(page);

    const filter = (await page.getByRole('button', { name: '筛选' }).boundingBox())!;
    expect(filter.x + filter.width).toBeLessThanOrEqual(NARROW.viewport.width);
    await page.getByRole('button', { name: '水果' }).click();
    const pears = row(page, '鸭梨大果');
    await pears.getByRole('button', { name: '添加' }).click();
    await pears.getByRole('button', { name: '增加' }).click();
    await pears.getByRole('button', { name: '增加' }).click();
    await answer(page, '超过促销限购数量，继续添加商品按原价批发');
    await pears.getByText('3', { exact: true }).waitFor();

    await press(page, '搜索商品');
    // The same product is on the shelf below, so this waits for the result of the search.
    const found = page.waitForResponse((response) => !!response.request().postData()?.includes('嘎啦苹果90'));
    await page.getByPlaceholder('搜索').fill('嘎啦苹果90');
    await found;
    await page.getByText('嘎啦苹果90#').last().click();
    await page.getByLabel('订货数量').fill('9999');
    await press(page, '确定');
    await answer(page, '不可以超过库存', '确定');
    await page.getByLabel('订货数量').fill('8');
    await press(page, '确定');
    await page.waitForURL('**/dealer/search');
    await press(page, '返回');

    await openTab(page, '购物车');
    // The price stays on one line beside a long name.
    const prices = page.getByText(/^¥[\d.]+\/箱$/).filter({ visible: true });
    expect((await prices.last().boundingBox())!.height).toBeLessThan(30);
    await press(page, '确认');
    await page.getByPlaceholder('输入单据备注').fill('放后门');
    await loseReply(page, 'quorix.whs.app.wholesalebook.saveoraudit');
    await press(page, '提交订单');
    await answer(page, total);
    await answer(page, '网络连接异常，请检查网络');
    await press(page, '提交订单');
    await answer(page, total);
    await page.getByText('余额不足').waitFor();
    const made = numbers().filter((orderFid) => !known.has(orderFid));
    expect(made.map((orderFid) => orders.read(orderFid))).toMatchObject([
      { clientFid: 'C001', orderMemo: '放后门', details: [{ itemUseQty: 3 }, { itemUseQty: 8 }] },
    ]);

    await press(page, '前往付款');
    await press(page, /^付款$/);
    await press(page, '微信');
    await page.getByRole('img', { name: '付款码' }).waitFor();
    payments.arrive(payments.orders.find(({ ref_bill_no }) => ref_bill_no === made[0])!.id);
    await page.getByText('操作成功').last().waitFor();
    expect(complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'))).toEqual([]);
  }, NARROW));

test('a client that is changed halfway begins with an empty cart, and an order that is continued outlives a restart', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const orders = backOffice.world.documents('wholesale');
    const saved = () => orders.find({ limit: 1000 }).length;
    await signInAsClient(page);

    await openTab(page, '订单');
    await page
      .getByRole('button', { name: /李记餐饮 .*|WB.*待审核/ })
      .first()
      .click();
    await page.waitForURL('**/dealer/order');
    await press(page, '功能');
    await page.getByText('继续添加').click();
    await page.getByRole('button', { name: '添加' }).first().click();
    await openTab(page, '购物车');
    const banner = page.getByText(/正在修改订单 WB\d+/);
    const [number] = /WB\d+/.exec(await banner.innerText())!;
    const before = orders.read(number).details.length;
    const count = saved();
    // The device is written to a moment later.
    await page.waitForFunction((kept) => localStorage.getItem('persist:wholesale')?.includes(kept), number);

    await page.reload();
    await openTab(page, '购物车');
    await banner.waitFor();
    await press(page, '确认');
    await loseReply(page, 'quorix.whs.app.wholesalebook.saveoraudit');
    await press(page, '提交订单');
    await answer(page, '订单金额');
    await answer(page, '网络连接异常，请检查网络');
    await press(page, '提交订单');
    await answer(page, '订单金额');
    await page.waitForURL('**/dealer/result');
    expect([saved(), orders.read(number).details.length]).toEqual([count, before + 1]);
    await press(page, '返回首页');

    await page.getByRole('button', { name: '添加' }).first().click();
    await openTab(page, '我的');
    await press(page, '切换客户');
    await answer(page, '切换客户会清除所有未保存单据，是否继续');
    await page.getByText('李记餐饮湖滨分店').last().click();
    await press(page, '确定');
    await page.getByText('李记餐饮湖滨分店').last().waitFor();
    await openTab(page, '购物车');
    await page.getByText('购物车还是空的').waitFor();

    await press(page, '去选购');
    await page.getByRole('button', { name: '添加' }).first().click();
    await openTab(page, '购物车');
    await press(page, '确认');
    await press(page, '提交订单');
    await answer(page, '订单金额');
    await page.getByText('提交成功').waitFor();
    const [newest] = orders.find({ clientFid: 'C002', limit: 1 });
    expect([saved(), newest!.clientFid]).toEqual([count + 1, 'C002']);
    expect(complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'))).toEqual([]);
  }));
