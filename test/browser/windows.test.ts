import { setTimeout as delay } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { openTile, press, waitUntil } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('one window works at a time, and another one can take its place with what was unfinished', () =>
  withApp(async ({ page, url, backOffice }) => {
    const home = (window: Page) => window.getByRole('tab', { name: '首页' });
    const carryOn = (window: Page) => window.getByRole('button', { name: '在此继续' });
    await signIn(page);
    await home(page).waitFor();

    const second = await page.context().newPage();
    // The first window goes on loading.
    const asked = new Set<string>();
    second.on('request', (request) => asked.add(new URL(request.url()).pathname));
    backOffice.requests.length = 0;
    await second.goto(url);
    await carryOn(second).waitFor();
    expect(backOffice.requests.filter(({ path }) => asked.has(path))).toEqual([]);

    // The first window closes slowly, and uses the files of the offline goods until then.
    await page.route(url, async (route) => {
      await delay(2000);
      await route.continue();
    });
    await carryOn(second).click();
    await home(second).waitFor();
    await second.getByRole('button', { name: '库存盘点' }).first().click();
    await second.getByText(/同步商品资料/).waitFor();
    await second.getByText(/同步商品资料/).waitFor({ state: 'detached' });
    expect(await second.getByRole('alertdialog').count()).toBe(0);
    await carryOn(page).waitFor();

    await second.close();
    await home(page).waitFor();
    await page.reload();
    await home(page).waitFor();
  }));

test('a document that was open in a closed window is free for colleagues', () =>
  withApp(async ({ page, backOffice: { world } }) => {
    await signIn(page);
    await openTile(page, '批发销售单');
    await press(page, /待审核/);
    // The page only gives back a lock of which it has heard.
    await page.getByRole('button', { name: '保存' }).waitFor();
    expect(world.locks.size).toBeGreaterThan(0);
    await page.close();
    await waitUntil(() => world.locks.size === 0);
    expect(world.locks.size).toBe(0);
  }));
