import type { Page } from 'playwright-core';
import type { BackOffice } from '#backoffice/backOffice';
import { letTimePass, openTile, press, read } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** Questions, with their text and the steps that lead to them. */
const questions: [string, RegExp, (page: Page) => Promise<void>][] = [
  [
    'an audit',
    /请确认是否审核调出单/,
    async (page) => {
      await openTile(page, '调出单');
      await page.getByText(/^MO/).first().click();
      await press(page, '审核');
    },
  ],
  [
    'a deletion',
    /请确认是否删除/,
    async (page) => {
      await openTile(page, '供应商管理');
      const remove = page.getByRole('button', { name: '删除' }).first();
      await remove.focus();
      await letTimePass(page);
      await remove.press('Enter');
    },
  ],
  [
    'a sign-out',
    /登出将会清空所有数据/,
    async (page) => {
      await page.getByRole('tab', { name: '设置' }).click();
      await press(page, '退出登录');
    },
  ],
];

test.each(questions)('a scan does not answer the question of %s', (_, question, ask) =>
  withApp(async ({ page, backOffice }) => {
    await signIn(page, '13800000006');
    await ask(page);
    const dialog = page.getByRole('alertdialog').filter({ hasText: question });
    await dialog.waitFor();
    const sent = backOffice.requests.length;
    for (const code of ['6901234567892', 'A 12 B']) {
      await read(page, code);
      await page.getByText(/扫码$/).last().waitFor();
    }
    expect(await dialog.isVisible()).toBe(true);
    expect(backOffice.requests.slice(sent).filter(({ method }) => method === 'POST')).toEqual([]);
  }),
);

/** Begins a transfer, and returns barcodes of packed goods. */
async function begin(page: Page, route: string, { world }: BackOffice): Promise<string[]> {
  await page.getByRole('tab', { name: '首页' }).click();
  await page.getByText('调拨出库').first().click();
  await press(page, /调入门店/);
  await press(page, /人民路店/);
  await press(page, '确定');
  await page.waitForURL(`**/vio/transfer-out/${route}`);
  return world.goods.flatMap(({ itemBarcode, itemCostMode }) =>
    itemBarcode?.length === 13 && itemCostMode !== '手工指定' ? itemBarcode : [],
  );
}

test('twenty codes in five seconds are twenty lines, however slow the network', () =>
  withApp(async ({ page, backOffice }) => {
    await signIn(page);
    await page.getByRole('tab', { name: '设置' }).click();
    await page.getByRole('switch', { name: '扫码录入单据' }).click();
    const codes = await begin(page, 'scan-result', backOffice);
    backOffice.faults.push({ path: 'item/', delay: 400 });
    for (const code of codes.slice(0, 20)) {
      const pause = page.waitForTimeout(250);
      await read(page, code);
      await pause;
    }
    await page.getByText(codes[19]!).waitFor();
    await press(page, '清单');
    await page.getByText('品项：20').last().waitFor();
  }));

test('codes that come while a line is edited open the next one, and leave the quantity alone', () =>
  withApp(async ({ page, backOffice }) => {
    await signIn(page);
    const codes = await begin(page, 'goods', backOffice);
    const quantities = page.getByLabel('调出数量');
    for (const [at, code] of codes.slice(0, 10).entries()) {
      await read(page, code);
      await quantities.nth(at).fill('7');
    }
    const typed = await quantities.evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value));
    expect(typed).toEqual(Array(10).fill('7'));
  }));
