import type { Page } from 'playwright-core';
import { fetchesAhead, signIn, withApp } from '#test/browser/openApp';
import { openRoute } from '#test/browser/openRoute';

async function openOrders(page: Page) {
  await page.getByRole('tab', { name: '应用' }).click();
  await page.getByRole('button', { name: '调出单', exact: true }).click();
  await page.waitForURL('**/vio/transfer-out-orders/orders');
}

test('the first screen does not wait for what only later ones share', () =>
  withApp(async ({ page }) => {
    const firstScreen = page.getByPlaceholder('输入账套号');
    await page.route('**/__common-*.js', async (route) => {
      await firstScreen.waitFor();
      await route.continue();
    });
    await page.reload();
    await signIn(page);
    await openOrders(page);
  }));

test('the browser’s own back button leads back a screen, and a reload to the start', () =>
  withApp(async ({ page }) => {
    await signIn(page);
    await openOrders(page);
    await page.goBack();
    await page.waitForURL('**/homepage/index');
    await page.goForward();
    await page.waitForURL('**/vio/transfer-out-orders/orders');
    await page.reload();
    await page.waitForURL('**/homepage/index');
  }));

test('the back button takes the way out that a result offers, and not one step more', () =>
  withApp(async ({ page }) => {
    await signIn(page);
    await openOrders(page);
    await openRoute(page, 'common/order-pdf', 'onChange', { url: 'https://files.example/1.pdf' });
    await page.getByText('单据表格下载成功').waitFor();
    await page.goBack();
    await page.waitForURL('**/vio/transfer-out-orders/orders');

    await openRoute(page, 'common/result', 'didFocus', { type: 'success', title: '提交成功' });
    await page.getByText('提交成功').waitFor();
    // The browser's back button is blocked here, and the app opens the home page.
    page.goBack().catch(() => {});
    await page.waitForURL('**/homepage/index');
    await page.getByRole('tab', { name: '应用' }).click();
  }));

test('where a newer version has taken the place of this one, a second try brings it', () =>
  withApp(async ({ page }) => {
    await page.route(/\/web\/vio-transfer-out-orders-\w+\.js/, (route) => route.fulfill({ status: 404 }));
    await signIn(page);
    await openOrders(page);
    const again = page.getByRole('button', { name: '加载失败，点击重试' });
    await again.waitFor();
    await Promise.all([page.waitForEvent('load'), again.click()]);
    await page.waitForURL('**/homepage/index');
  }));

test('the screens that are fetched ahead wait while there is no network', () =>
  withApp(async ({ page }) => {
    await page.evaluate(fetchesAhead, true);
    await signIn(page);
    await page.waitForURL('**/homepage/index');
    const failed: string[] = [];
    page.on('requestfailed', (request) => request.url().endsWith('.js') && failed.push(request.url()));
    await page.context().setOffline(true);
    await page.evaluate(async () => {
      for (let turn = 0; turn < 20; turn += 1) await new Promise((resolve) => requestIdleCallback(resolve));
    });
    // Only requests that were already running have failed.
    expect(failed.length).toBeLessThan(10);
    const next = page.waitForResponse((response) => response.url().endsWith('.js'));
    await page.context().setOffline(false);
    await next;
  }));

test('after a sign-out and after a change of branch the browser’s buttons lead to no screen of before', () =>
  withApp(async ({ page }) => {
    const home = page.getByRole('tab', { name: '首页' });
    const leaveMessagesBehind = async () => {
      await openRoute(page, 'message/list', 'onChange');
      await page.waitForURL('**/message/list');
      await page.goBack();
      await page.waitForURL('**/homepage/index');
      await page.getByRole('tab', { name: '设置' }).click();
    };
    const goForward = async () => {
      await page.goForward();
      await page.waitForFunction(() => !window.location.pathname.startsWith('/message'));
    };

    await signIn(page);
    await home.waitFor();
    await leaveMessagesBehind();
    await page.getByText('切换门店').click();
    await page.getByRole('button', { name: '确定' }).click();
    await page.getByText('012|湖滨店').click();
    await page.getByRole('button', { name: '确定' }).click();
    await page.waitForURL('**/launch');
    await page.waitForURL('**/homepage/index');
    await goForward();
    expect(await home.isVisible()).toBe(true);

    await leaveMessagesBehind();
    await page.getByText('退出登录').click();
    await page.getByRole('button', { name: '确定' }).click();
    const password = page.getByPlaceholder('密码');
    await password.waitFor();
    await goForward();
    await page.goBack();
    expect(await password.isVisible()).toBe(true);
  }));

test('keys lead the focus to the title of an opened screen, and back to the button that opened it', () =>
  withApp(async ({ page }) => {
    await signIn(page);
    await page.getByRole('tab', { name: '应用' }).waitFor();
    await openRoute(page, 'whs/wholesale-out/preselect', 'onChange');
    await page.getByRole('button', { name: /^客户/ }).press('Enter');
    await page.locator('[role=heading]:focus', { hasText: '选择客户' }).waitFor();
    await page.getByRole('button', { name: /^李记餐饮 / }).press('Enter');
    await page.locator('button:focus', { hasText: /客户\s*李记餐饮/ }).waitFor();
  }));
