import type { Page } from 'playwright-core';
import { press } from '#test/browser/hands';
import { otherDevice, signIn, withApp } from '#test/browser/openApp';

/** Opens the dashboards from the home page's tab of reports. */
async function openDashboards(page: Page): Promise<void> {
  await page.getByRole('tab', { name: '数据' }).click();
  await page.getByText('仪表盘', { exact: true }).last().click();
}

test('a manager builds a dashboard, moves a card, and a colleague takes it up', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openDashboards(page);
    await press(page, '新建仪表盘');
    await page.getByPlaceholder('输入仪表盘名称').fill('早会');
    await press(page, /^数据卡片/);
    await press(page, '点击搜索数据卡片并添加');
    for (const name of ['营业额', '毛利', '客单量']) await page.getByRole('checkbox', { name }).first().click();
    await press(page, '保存');
    await press(page, '保存');

    // "客单量" is dragged beside "营业额", after a long press.
    await press(page, '调整样式');
    const card = (name: string) => page.getByText(name, { exact: true }).last();
    await page.getByTestId('cover').waitFor({ state: 'detached' });
    // Waits until the screen has slid in.
    await card('客单量').click({ trial: true });
    const [from, to] = [await card('客单量').boundingBox(), await card('营业额').boundingBox()];
    await page.mouse.move(from!.x + 20, from!.y + 10);
    await page.mouse.down();
    // The time of a long press.
    await page.waitForTimeout(500);
    await page.mouse.move(to!.x + 20, to!.y + 20, { steps: 8 });
    await page.mouse.up();
    await press(page, '完成');
    await press(page, '保存');
    await page.getByRole('tab', { name: '早会' }).click();
    await page.getByText('实收金额').waitFor({ state: 'detached' });
    const made = backOffice.world.dashboards.find(({ dashboardName }) => dashboardName === '早会')!;
    expect(made.details.map(({ dataBlockKey, rowNum }) => [dataBlockKey, rowNum])).toEqual([
      [3, 0],
      [5, 0],
      [2, 1],
    ]);

    const colleague = await otherDevice(page);
    await signIn(colleague, '13800000001');
    await openDashboards(colleague);
    await press(colleague, '热门仪表盘');
    await colleague.getByPlaceholder('输入仪表盘名称搜索').fill('早会');
    await press(colleague, /^早会/);
    await colleague.getByText('客单量').last().waitFor();
    expect(complaints).toEqual([]);
  }));
