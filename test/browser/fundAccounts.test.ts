import type { Route } from 'playwright-core';
import { accountRecharges } from '#backoffice/areas/funds/accountRecharges';
import { payLogs } from '#backoffice/areas/funds/payLogs';
import { answer, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';
import { openRoute } from '#test/browser/openRoute';

test('a shop recharges its account, and pays on the bank’s page', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page, '13800000005');
    await page.getByRole('tab', { name: '应用' }).waitFor();
    await openRoute(page, 'fund/fund-accounts-recharge/orders', '');
    await press(page, /^充值$/);
    await page.getByRole('textbox', { name: '充值金额' }).fill('800');
    const bank = page.waitForEvent('popup');
    await press(page, '提交');
    const paying = await bank;
    const [order] = accountRecharges(backOffice.world);
    expect(paying.url()).toContain(order!.id);
    await paying.close();
    await page.getByText(order!.id).last().waitFor();
    await press(page, '返回');
    await page.getByRole('button', { name: order!.id }).waitFor();
    expect(order!.total_amount).toBe(800);
    expect(complaints).toEqual([]);
  }));

test('a withdrawal whose reply is lost is made once, also when the app ends', () =>
  withApp(async ({ page, backOffice }) => {
    const { fundAccounts, withdrawals } = backOffice.world;
    const account = fundAccounts.find(({ name }) => name === '总部平安账户')!;
    const held = account.total_amount!;
    const before = withdrawals.length;
    await signIn(page);
    const begin = async () => {
      await page.getByRole('tab', { name: '应用' }).waitFor();
      await openRoute(page, 'fund/accounts/orders', '');
      await page.getByText(account.id).last().click();
      await page.getByText('可用提现余额').waitFor();
      await press(page, /^提现$/);
      await page.getByRole('textbox', { name: '提现金额' }).waitFor();
    };
    await begin();
    await page.getByRole('textbox', { name: '提现金额' }).fill('1000');
    // The withdrawal arrives, but its reply is lost.
    const breaks = async (route: Route) => {
      await route.fetch();
      await route.abort('connectionreset');
    };
    await page.route('**/quorix.fund.app.account.withdraw', breaks, { times: 1 });
    await press(page, '确认提现');
    await answer(page, '请确认是否提现?');
    await answer(page, '网络连接异常，请检查网络');
    await page.reload();
    await begin();
    await answer(page, '上次提现未收到回复');
    await press(page, '查询结果');
    await page.getByText('操作成功').waitFor();
    expect([withdrawals.length, account.total_amount]).toEqual([before + 1, held - 1000]);
  }));

test('a payment is opened by scan, and refunded', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const log = payLogs(backOffice.world)[40]!;
    await signIn(page);
    await openTile(page, '收款流水');
    await page
      .getByText(/^支付时间/)
      .first()
      .waitFor();
    await scan(page, log.pay_id_str);
    await page.getByText('收款详情').waitFor();
    await press(page, '退款');
    await answer(page, '是否确认全额退款?');
    await page.getByText('退款信息1').waitFor();
    expect(log.refunds.map(({ refund_amount }) => refund_amount)).toEqual([log.amount]);
    expect(complaints).toEqual([]);
  }));
