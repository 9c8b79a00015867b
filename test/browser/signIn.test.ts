import { signIn, signInAsClient, withApp } from '#test/browser/openApp';

test('a cold start leads to the home page, and a reload finds the user signed in', () =>
  withApp(async ({ page, complaints }) => {
    await signIn(page);
    await page.getByRole('tab', { name: '首页' }).waitFor();
    expect(new URL(page.url()).pathname).toBe('/homepage/index');

    await page.reload();
    await page.getByRole('tab', { name: '首页' }).waitFor();
    expect(complaints).toEqual([]);
  }));

test('without a network the app still starts, and says what is wrong', () =>
  withApp(async ({ page, backOffice }) => {
    await signIn(page);
    await page.getByRole('tab', { name: '首页' }).waitFor();
    backOffice.faults.push({ drop: 'request' });
    await page.reload();
    await page.getByText('网络连接异常，请检查网络').waitFor();
    backOffice.faults.length = 0;
    await page.reload();
    await page.getByRole('tab', { name: '首页' }).waitFor();
  }));

test.each([
  ['its files are of an older version', /setUpWholesaleClient/, 2],
  ['what they share has not come', /__common/, 1],
])('a client gets into a page although %s', (_, file, times) =>
  withApp(async ({ page }) => {
    await page.route(file, (route) => route.fulfill({ status: 404 }), { times });
    await page.reload();
    const inside = signInAsClient(page);
    await page.getByText('网络连接异常，请检查网络').waitFor();
    await page.getByRole('button', { name: '确定' }).click();
    await page.getByRole('button', { name: '登录' }).click();
    await inside;
  }),
);
