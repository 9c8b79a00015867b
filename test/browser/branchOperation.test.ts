import { sum } from '#/services/numbers/round';
import { press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const amounts = (text: string | null): string[] => text!.match(/-?[\d,]+\.\d\d/g)!;
const numberOf = (amount: string): number => Number(amount.replaceAll(',', ''));

test('receipts lead to a way to pay, a branch, what its cashiers did and what the camera saw, and back', () =>
  withApp(async ({ page, complaints }) => {
    const title = (text: string) => page.getByRole('heading', { name: text }).last().waitFor();
    /** The rows of a figure on the visible screen. */
    const rows = (name: string) => page.getByText(name, { exact: true }).locator('../..').filter({ visible: true });
    /** Their amounts in the period and in the previous one. */
    const figures = async (name: string) => {
      await rows(name).first().waitFor();
      return (await rows(name).allTextContents()).map((text) => amounts(text).slice(0, 2));
    };
    await signIn(page);
    await page.getByRole('tab', { name: '数据' }).click();
    await page.getByText('门店经营分析', { exact: true }).last().click();
    await title('门店经营分析');
    await press(page, '筛选');
    await page.getByRole('radio', { name: '上周' }).click();
    await press(page, '确定');
    await page.getByText('上周', { exact: true }).last().waitFor();
    const [received] = await figures('营业收款');
    await rows('营业收款').click();
    await title('营业收款');
    expect(await figures('营业收款总额')).toEqual([received]);

    const [paid] = await figures('微信');
    await rows('微信').click();
    await title('门店经营分析');
    await page.getByText(/^No\.1 /).waitFor();
    const branches = await figures('微信');
    expect([0, 1].map((period) => sum(branches.map((branch) => numberOf(branch[period]!))))).toEqual(
      paid!.map(numberOf),
    );
    await rows('微信').first().click();
    await title('人民路店');
    await page.getByText('异动数据分析').waitFor();
    // The total also includes deposits of members that were paid in this way.
    expect((await figures('微信'))[0]).toEqual(branches[0]);

    const kind = page.getByRole('button', { name: /数量：\d+ 金额：/ }).first();
    const [, count, money] = /数量：(\d+) 金额：([\d,.]+)/.exec((await kind.textContent())!)!;
    const answered = page.waitForResponse(/findRetailDetail/);
    await kind.click();
    await title('异常收银明细');
    const operations: { money: number }[] = (await (await answered).json()).content;
    expect([operations.length, sum(operations.map((each) => each.money))]).toEqual([Number(count), numberOf(money!)]);

    await page.getByText('视频回放').first().click();
    await title('视频回放');
    await press(page, '视频回放');
    await title('视频详情');
    await page
      .frameLocator('iframe')
      .getByText(/^ezopen:/)
      .waitFor();
    // The token gives access to the recording, so it must not be stored or stand in the address.
    expect(page.url()).not.toContain('token');
    expect(
      await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, history.state])),
    ).not.toContain('at.replay');
    for (const below of ['视频回放', '异常收银明细', '人民路店']) {
      await press(page, '返回');
      await title(below);
    }
    expect((await figures('微信'))[0]).toEqual(branches[0]);
    expect(complaints).toEqual([]);
  }));
