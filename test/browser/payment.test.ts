import type { Page, Route } from 'playwright-core';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { answer, press } from '#test/browser/hands';
import { type OpenedApp, signIn, withApp } from '#test/browser/openApp';
import { openRoute } from '#test/browser/openRoute';

/** Makes an unpaid order for each way of paying, and opens it from the list. */
async function begin({ page, backOffice }: OpenedApp) {
  await signIn(page);
  await page.getByText('调拨出库').first().waitFor();
  await openRoute(page, 'fund/receipts/orders', '');
  return async (way?: string | RegExp, fields: Partial<FundReceiptOrder> = {}): Promise<FundReceiptOrder> => {
    const order = backOffice.world.payments.raise({ total_amount: 1000, ...fields });
    await page.getByRole('tab', { name: '待付款' }).click();
    await page.getByRole('tab', { name: '全部' }).click();
    await page.getByText(order.id).click();
    await press(page, /^付款$/);
    if (way) await press(page, way);
    return order;
  };
}

/** Checks the result, and returns to the list. */
async function finish(page: Page, order: FundReceiptOrder): Promise<void> {
  await page.getByText('操作成功').last().waitFor();
  expect(order.pay_type).toBe('ALL_PAY');
  await press(page, '继续操作');
}

/** Waits for the external page with this order, and closes it. */
async function leave(outside: Page, { id }: FundReceiptOrder): Promise<void> {
  await outside.getByText(id).waitFor();
  await outside.close();
}

test('an order is paid from the balance, by a code for another phone, by SMS and on the pages of others', () =>
  withApp(async (app) => {
    const { page, complaints } = app;
    const { payments } = app.backOffice.world;
    const pay = await begin(app);

    await finish(page, await pay(undefined, { total_amount: 100 }));

    const byCode = await pay('微信');
    await page.getByRole('img', { name: '付款码' }).waitFor();
    payments.arrive(byCode.id);
    await finish(page, byCode);

    const bySms = await pay(/^资金账户余额支付/);
    await page.getByPlaceholder('输入短信验证码').fill('123456');
    await press(page, '确定');
    await finish(page, bySms);

    const byLink = await pay('支付宝');
    const cashier = page.waitForEvent('popup');
    await press(page, /^打开付款页面$/);
    await leave(await cashier, byLink);
    payments.arrive(byLink.id);
    await press(page, '查询结果');
    await finish(page, byLink);

    const atBank = await pay(/^余额$/);
    const bank = page.waitForEvent('popup');
    await press(page, '打开银行付款页面');
    await leave(await bank, atBank);
    payments.arrive(atBank.id);
    await press(page, '已完成付款');
    await answer(page, '请确认是否支付完成?');
    await finish(page, atBank);
    expect(complaints).toEqual([]);
  }));

test('a recharge with its fee is paid by a code, and a transfer that quotes a recharge code', () =>
  withApp(async (app) => {
    const { page } = app;
    const { payments } = app.backOffice.world;
    const pay = await begin(app);
    const online = { is_recharge: true, recharge_pay_type: 'ONLINE_PAY', recharge_fee: 6 };
    const recharge = await pay(undefined, { ...online, business_type: '储值卡' });
    await page.getByRole('img', { name: '付款码' }).waitFor();
    await page.getByText('¥1,006.00').last().waitFor();
    payments.arrive(recharge.id);
    await finish(page, recharge);

    const transfer = await pay('充值转账');
    await page.getByText(transfer.id.slice(-6), { exact: true }).waitFor();
    payments.arrive(transfer.id);
    await press(page, '关闭');
    await finish(page, transfer);
  }));

test('a transfer from a bank card whose reply is lost is paid once, and appealed until the money is there', () =>
  withApp(async (app) => {
    const { page, backOffice } = app;
    const { payments } = backOffice.world;
    const pay = await begin(app);
    const order = await pay('银行卡转账支付');
    await press(page, /^银行名称/);
    await press(page, '确定');
    await page.getByPlaceholder('填写付款方名称').fill('周敏');
    await page.getByPlaceholder('填写付款方银行卡号').fill('6222 0202 0001 1112 222');

    // The payment arrives, but its reply is lost.
    const breaks = async (route: Route) => {
      await route.fetch();
      await route.abort('connectionreset');
    };
    await page.route('**/quorix.fund.receiptorder.payorappeal', breaks, { times: 1 });
    await press(page, '确定');
    await answer(page, '网络连接异常，请检查网络');
    expect(order.pay_extra).toEqual({
      bank_name: '工商银行',
      certificate_name: '周敏',
      bank_card_no: '6222020200011112222',
    });

    // After a restart the app offers no second payment, as the server has the first.
    await page.reload();
    await page.getByText('调拨出库').first().waitFor();
    await openRoute(page, 'fund/receipts/orders', '');
    await page.getByText(order.id).click();
    await page.getByText('入账标识').waitFor();
    expect(await page.getByRole('button', { name: '付款', exact: true }).count()).toBe(0);
    await press(page, '申诉');
    // Money that arrives before the user asks about it is shown without a question.
    await page.getByRole('button', { name: '查询结果' }).last().waitFor();
    payments.arrive(order.id);
    await press(page, '查询结果');
    await finish(page, order);

    const paid = backOffice.requests.filter(
      ({ path, body }) => path.includes('payorappeal') && (body as { transfer: boolean }).transfer,
    );
    expect(paid).toHaveLength(1);
    // The card's number is in no address and not in the browser's storage.
    const kept = await page.evaluate(() => JSON.stringify(localStorage));
    expect(`${kept}${backOffice.requests.map(({ query }) => JSON.stringify(query))}`).not.toContain('62220202');
  }));
