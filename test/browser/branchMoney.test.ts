import type { Page } from 'playwright-core';
import { press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const title = (page: Page, text: string) => page.getByRole('heading', { name: text }).last().waitFor();

/** Opens a report by its tile, and one of its cards, for the whole month. */
async function openMonth(page: Page, tile: string, heading: string, card: RegExp): Promise<void> {
  await page.getByRole('tab', { name: '数据' }).click();
  await page.getByText(tile, { exact: true }).last().click();
  await title(page, heading);
  await press(page, card);
  const month = page.waitForResponse(/tovrang\.receive$/);
  await page.getByRole('radio', { name: '月' }).last().click();
  await month;
}

/** The amount that a row shows after its name. */
async function amountIn(page: Page, name: RegExp): Promise<string> {
  const text = await page.getByRole('button', { name }).last().textContent();
  return text!.match(/-?[\d,]+\.\d\d/)![0];
}

test('the takings of a branch lead to how they were cleared, and its account to its days', () =>
  withApp(async ({ page, complaints }) => {
    await signIn(page);
    await openMonth(page, '资金回款明细', '资金回款明细报表', /人民路店/);
    // The card stays open when the period changes.
    const due = await amountIn(page, /^应收金额/);
    await press(page, /^应收金额/);
    await title(page, '应收-扣款明细');
    const total = page.getByRole('row').filter({ hasText: '合计' });
    expect(await total.textContent()).toContain(due);
    await press(page, '返回');
    await title(page, '资金回款明细报表');
    expect(await amountIn(page, /^应收金额/)).toBe(due);
    await press(page, '返回');

    await openMonth(page, '资金收支汇总', '资金收支汇总报表', /城西资金组/);
    await press(page, /湖滨店/);
    const paid = await amountIn(page, /^支出金额/);
    await press(page, /^支出金额/);
    await title(page, '湖滨店');
    const sums = page.getByText('支出金额(合计)').locator('..');
    expect(await sums.first().textContent()).toBe(`支出金额(合计)${paid}`);
    expect(await sums.count()).toBeGreaterThan(2);
    expect(complaints).toEqual([]);
  }));
