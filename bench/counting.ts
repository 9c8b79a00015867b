import type { Browser, Page } from 'playwright-core';
import type { Served } from '../backoffice/server';
import { reach } from './documents';
import { drawnAt, median, openPage } from './pages';
import { signedIn } from './start';

const GOODS = 100_000;
const LINES = 1000;
const ROUNDS = 11;
const SLOWED = 4;

const barcode = (i: number) => String(6_900_000_000_000 + i * 7919);

/** Returns a product in the form of the catalogue's download. */
const goods = (i: number) => ({
  itemNum: i + 1,
  itemCode: String(100_000 + i),
  itemName: `福满红富士苹果${i}号精选礼盒装`,
  itemPinyin: `FMHFSPG${i}`,
  itemUnit: '个',
  itemSpec: '500g',
  itemType: 1,
  itemCategoryCode: '0101',
  itemCostMode: '先进先出法',
  itemBars: [{ itemBarCode: barcode(i) }],
  count: GOODS,
});

/** Fills the device's catalogue with generated goods, as the stand-in only has a few hundred. */
async function download(page: Page): Promise<void> {
  await page.route('**/item/findShort/itemCategoryCode/**', (route) => {
    const { offset = 0, limit = 200 } = route.request().postDataJSON();
    const length = Math.max(0, Math.min(limit, GOODS - offset));
    return route.fulfill({ json: { code: 0, content: Array.from({ length }, (_, i) => goods(offset + i)) } });
  });
  await page.evaluate("appNavigation().navigate('vio/stock-taking/list')");
  const isDone = '(({ loading, count }) => !loading && count === 1)(appStore().getState().stockTaking)';
  while (!(await page.evaluate(isDone))) await page.waitForTimeout(1000);
}

/** Opens an order with this number of lines, without the scanned goods. */
const countWith = (page: Page, lines: number) =>
  page.evaluate(`{
    const { order } = appStore().getState().stockTaking;
    const details = Array.from({ length: ${lines} }, (_, i) => ({
      itemNum: i + 1, itemCode: String(100000 + i), itemName: '商品' + i, itemUnit: '个', itemUseUnit: '个',
      itemUseRate: 1, itemUseQty: 1, itemQty: 1, itemBarcodes: '', itemLotNumber: '', itemMemo: '',
    }));
    const places = { branchNum: 11, storehouseNum: 111, checkOrderScope: '单品盘点', checkOrderUnit: '库存单位' };
    appStore().dispatch({ type: 'stockTaking/setState', payload: { drafts: [], order: { ...order, ...places, details: [] } } });
    appStore().dispatch({ type: 'stockTaking/setOrder', payload: { details } });
  }`);

/** Returns the milliseconds from the reader's last key to the frame with the counted line. */
const timeScan = (page: Page, code: string): Promise<number> =>
  page.evaluate(`new Promise((resolve, reject) => {
    const lines = () => appStore().getState().stockTaking.order.details;
    const before = lines();
    const started = performance.now();
    setTimeout(() => reject(new Error('Nothing was counted.')), 20_000);
    const look = () => {
      if (lines() === before) return requestAnimationFrame(look);
      requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - started)));
    };
    for (const key of [...'${code}', 'Enter']) window.dispatchEvent(new KeyboardEvent('keydown', { key }));
    requestAnimationFrame(look);
  })`);

/** Compares a scan into a long count with one into an empty count. The catalogue is large in both. */
export async function measureCounting(browser: Browser, { url }: Served): Promise<void> {
  const page = await openPage(browser, await signedIn(browser, url), 1);
  await page.goto(url);
  await drawnAt(page, 'home');
  await page.evaluate(reach);
  await download(page);
  const preferences = { enableScanMode: true, enableScanAddMode: true };
  await page.evaluate(`appStore().dispatch(${JSON.stringify({ type: 'preferences/setItem', payload: preferences })})`);
  await page.evaluate("appNavigation().navigate('vio/stock-taking/scan-result')");
  await page.waitForURL('**/vio/stock-taking/scan-result');
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWED });
  await page.waitForTimeout(4000);

  const times = { long: [] as number[], empty: [] as number[] };
  for (let round = 0; round < ROUNDS; round++)
    for (const key of ['long', 'empty'] as const) {
      await countWith(page, key === 'long' ? LINES : 0);
      // Waits as long as a user between two codes. The device stores the order meanwhile.
      await page.waitForTimeout(1500);
      times[key].push(await timeScan(page, barcode(50_000 + round)));
    }
  const [long, empty] = [median(times.long), median(times.empty)];
  const both = `${long.toFixed(0)} / ${empty.toFixed(0)} ms`;
  console.log(
    `a scan into a count of ${LINES} lines / an empty one: ${(long / empty).toFixed(2)} (${both}, at most 1.5)`,
  );
  await page.context().close();
}
