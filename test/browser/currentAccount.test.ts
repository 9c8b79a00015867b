import type { Page } from 'playwright-core';
import { answer, letTimePass, loseReply, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';
import { openRoute } from '#test/browser/openRoute';

const title = (page: Page, text: string) => page.getByRole('heading', { name: text }).last().waitFor();

async function openAccount(page: Page): Promise<void> {
  await page.getByText('调拨出库').first().waitFor();
  await openRoute(page, 'fund/contact/list', '');
  await title(page, '往来对账(记账户流水)');
}

/** Reads an amount, whose thousands are separated by a comma. */
const moneyIn = (text: string | null): number => Number(text!.match(/-?[\d,]+\.\d\d/)![0].replaceAll(',', ''));

/** Returns the amount beside its name. */
const figure = async (page: Page, name: string): Promise<number> =>
  moneyIn(await page.getByText(name).last().locator('..').textContent());

test('a month of the current account leads from its total to one transfer', () =>
  withApp(async ({ page, complaints }) => {
    await signIn(page);
    await openAccount(page);
    await page.getByRole('radio', { name: '月' }).last().click();
    const due = page.getByRole('button', { name: /^商品应付单-调出单/ });
    await due.last().waitFor();
    const balance = await figure(page, '余额明细');
    await press(page, /余额明细/);
    await title(page, '记账户余额明细');
    await due.last().waitFor();

    const closing = balance.toLocaleString('en', { minimumFractionDigits: 2 });
    await page.getByText(`期末记账户余额 ${closing}`).last().waitFor();
    const opening = moneyIn(await page.getByText('期初记账户余额 ').last().textContent());
    const [payable, paid, receivable, received] = [
      await figure(page, '应付总额'),
      await figure(page, '付款总额'),
      await figure(page, '应收总额'),
      await figure(page, '收款总额'),
    ];
    expect(payable).toBeGreaterThan(0);
    expect(opening - payable + paid + receivable - received).toBeCloseTo(balance, 2);

    await press(page, /^商品应付单-调出单/);
    await title(page, '单据详情');
    await press(page, /^调出单\s*MO/);
    await title(page, '调出明细');
    expect(complaints).toEqual([]);
  }));

test('a recharge and a refund whose replies are lost are made once', () =>
  withApp(async ({ page, backOffice: { world } }) => {
    await signIn(page);
    await openAccount(page);
    const known = world.payments.orders.length;
    await press(page, '充值');
    await title(page, '余额充值');
    await page.getByLabel('充值金额').fill('200');
    await loseReply(page, 'quorix.fund.receiptorder.recharge');
    await press(page, '生成付款码');
    await answer(page, '网络连接异常，请检查网络');
    await letTimePass(page);
    await press(page, '生成付款码');
    await title(page, '充值转账');
    expect(world.payments.orders.length).toBe(known + 1);
    await press(page, '返回');
    await press(page, '返回');

    await press(page, /申请退款/);
    await loseReply(page, 'quorix.fund.other.savepaymentordermarkfund');
    await press(page, '确定');
    await answer(page, '网络连接异常，请检查网络');
    // The app ends before the outcome is known.
    await page.reload();
    await openAccount(page);
    await press(page, /申请退款/);
    await press(page, '确定');
    await page.getByText('操作成功').last().waitFor();
    expect(world.kept.get('fundRefunds')).toHaveLength(1);
  }));
