import type { Page, Response } from 'playwright-core';
import { sum } from '#/services/numbers/round';
import { press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** The row with this name and all its figures. */
const row = (page: Page, name: string) =>
  page.getByText(name, { exact: true }).locator('../../..').filter({ hasText: '销售额', visible: true });

/** Returns the sales in a row, which may follow the share. */
async function salesOf(page: Page, name: string): Promise<number> {
  const text = await row(page, name).textContent();
  return Number(/销售额(?:[\d.]+%)?([\d,]+\.\d\d)/.exec(text!)![1]!.replaceAll(',', ''));
}

/** Waits for the reply to the next query of this report's list. */
const listed = (page: Page, report: RegExp): Promise<Response> =>
  page.waitForResponse((response) => report.test(response.url()) && !!response.request().postData()?.includes('LIMIT'));

/** Adds up the sales in all rows of a reply. */
async function total(answer: Promise<Response>): Promise<number> {
  const { header, rows } = (await (await answer).json()).content as { header: string[]; rows: number[][] };
  return sum(rows.map((cells) => cells[header.indexOf('totalMoney')]));
}

test('what was sold of a category leads to its goods, their branches and the single sales', () =>
  withApp(async ({ page, complaints }) => {
    const title = (text: string) => page.getByRole('heading', { name: text }).last().waitFor();
    await signIn(page);
    await page.getByRole('tab', { name: '数据' }).click();
    await page.getByText('商品分析', { exact: true }).last().click();
    await title('商品分析');
    await page.getByText('类别排行', { exact: true }).click();
    await page.getByText('销售额类别排行(TOP10)').waitFor();
    await row(page, '水果').waitFor();
    const fruits = await salesOf(page, '水果');
    await page.getByText('查看明细', { exact: true }).click();
    await page.getByPlaceholder('输入类别名称搜索').waitFor();
    await press(page, '筛选');
    await page.getByRole('radio', { name: '商品', exact: true }).last().click();
    await press(page, '确定');
    await row(page, '水果').waitFor();
    expect(await salesOf(page, '水果')).toBe(fruits);

    const goods = listed(page, /itemReport$/);
    await row(page, '水果').click();
    await title('水果');
    expect(await total(goods)).toBe(fruits);
    const name = '红富士苹果70#';
    await row(page, name).waitFor();
    const apples = await salesOf(page, name);

    const branches = listed(page, /itemReport$/);
    await row(page, name).click();
    await title(name);
    expect(await total(branches)).toBe(apples);
    const own = await salesOf(page, '人民路店');

    const sales = listed(page, /itemReportInfo$/);
    await row(page, '人民路店').click();
    await title('人民路店');
    expect(await total(sales)).toBe(own);
    await press(page, /^销售额\(元\)/);
    await page.locator('li').filter({ visible: true }).first().click();
    await title('账单详情');
    expect(complaints).toEqual([]);
  }));
