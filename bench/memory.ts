import type { Browser } from 'playwright-core';
import { drawnAt, openPage } from './pages';
import { signedIn } from './start';

/** Lists, editors and searches, each with a tile of its own. */
const TILES = [
  '要货单',
  '调拨出库',
  '采购收货',
  '供应商直送单',
  '库存盘点',
  '批发销售',
  '商品调价',
  '价签申请',
  '商品查询',
  '商城订单',
];
const OPENINGS = 100;

/** Opens the same screens repeatedly, and compares the memory of the page with that at the beginning. */
export async function measureMemory(browser: Browser, url: string): Promise<void> {
  const page = await openPage(browser, await signedIn(browser, url), 1);
  await page.goto(url);
  await drawnAt(page, 'home');
  const devtools = await page.context().newCDPSession(page);
  const held = async () => {
    await devtools.send('HeapProfiler.collectGarbage');
    return (await devtools.send('Runtime.getHeapUsage')).usedSize;
  };
  await page.getByRole('tab', { name: '应用' }).click();
  const home = page.url();
  let first = 0;
  for (let opened = 0; opened < OPENINGS; opened++) {
    if (opened === TILES.length) first = await held();
    await page
      .getByText(TILES[opened % TILES.length]!, { exact: true })
      .last()
      .click();
    await page.waitForURL((now) => now.href !== home);
    await page.waitForLoadState('networkidle');
    await page.goBack();
    await page.waitForURL(home);
  }
  const last = await held();
  await page.context().close();
  const both = [last, first].map((bytes) => `${(bytes / 1e6).toFixed(1)} MB`).join(' / ');
  console.log(
    `memory after ${OPENINGS} screens opened and closed / ${TILES.length}: ${(last / first).toFixed(2)} (at most 1.2; ${both})`,
  );
}
