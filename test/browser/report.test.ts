import { press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test("yesterday's figure leads to its report, to the branches behind it, and back", () =>
  withApp(async ({ page, complaints }) => {
    const bar = page.getByText(/^\d{4}-\d\d-\d\d至\d{4}-\d\d-\d\d$/).last();
    const title = (text: string) => page.getByRole('heading', { name: text }).last().waitFor();
    const turnover = page.getByRole('button', { name: /^线上营业额\s*[\d,]/ });
    await signIn(page);
    await page.getByText('营业额', { exact: true }).first().waitFor();
    const figures = page.waitForResponse(/datahomepageanalysis/);
    await page.getByRole('radio', { name: '周' }).first().click();
    await figures;
    const asked = page.waitForRequest(/saleMemberReport/);
    await page.getByText('营业额', { exact: true }).first().click();
    await title('经营分析');
    expect((await asked).postData()).toContain('actualMoney=VISIBLE');
    expect(await page.getByRole('radio', { name: '周' }).last().getAttribute('aria-checked')).toBe('true');

    // Shows the previous week, only online sales, and two columns less.
    const thisWeek = await bar.textContent();
    await press(page, '上一期');
    await turnover.waitFor();
    const week = await bar.textContent();
    expect(week).not.toBe(thisWeek);
    const whole = await page.getByRole('button', { name: /^营业额\s*[\d,]/ }).textContent();
    await press(page, '筛选');
    await page.getByRole('radio', { name: '线上' }).click();
    await page.getByRole('checkbox', { name: '其他收支' }).click();
    await page.getByRole('checkbox', { name: '线下营业额' }).click();
    await press(page, '确定');
    await turnover.click();
    const online = await page.getByRole('button', { name: /^营业额\s*[\d,]/ }).textContent();
    expect(online).not.toBe(whole);

    await press(page, '查看明细');
    await title('营业明细');
    const first = page.getByRole('listitem').first();
    await first.getByText('人民路店').waitFor();
    expect(await bar.textContent()).toBe(week);
    expect(await first.getByText('其他收支').count()).toBe(0);
    expect(await page.getByRole('button', { name: '线上营业额 ↓' }).count()).toBe(1);
    await page.getByRole('checkbox', { name: '环比' }).first().click();
    await first.getByText('环比率').first().waitFor();

    await press(page, '返回');
    await title('经营分析');
    expect(await bar.textContent()).toBe(week);
    expect(await page.getByRole('button', { name: /^营业额\s*[\d,]/ }).textContent()).toBe(online);
    expect(await page.getByRole('button', { name: /^线下营业额\s*[\d,]/ }).count()).toBe(0);

    // Loading another list must not move the content around it.
    const tab = page.getByText('日期明细').last();
    const height = async () => (await tab.boundingBox())?.y;
    const isLoaded = () => page.getByLabel('正在努力加载中...').last().waitFor({ state: 'hidden' });
    await page.getByText('人民路店').last().waitFor();
    await isLoaded();
    // Playwright may scroll before its own click, so the mouse is used.
    await tab.click({ trial: true });
    await tab.evaluate((element) => element.scrollIntoView({ block: 'start' }));
    const { x, y, width, height: tall } = (await tab.boundingBox())!;
    const rows = page.waitForResponse(/saleMemberReport/);
    await page.mouse.click(x + width / 2, y + tall / 2);
    await rows;
    await isLoaded();
    // The title of an open tab is a little larger.
    expect(Math.abs((await height())! - y)).toBeLessThan(5);
    expect(complaints).toEqual([]);
  }));
