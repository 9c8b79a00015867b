import type { Browser, Page } from 'playwright-core';
import type { Served } from '../backoffice/server';
import { drawnAt, median, openPage } from './pages';
import { signedIn } from './start';

const ROUNDS = 11;
const MANY = 1000;

type Kept = Awaited<ReturnType<typeof signedIn>>;

interface State {
  transferOut: { order: { details: object[] } };
  cart: object;
}

interface Fiber {
  memoizedProps?: {
    store?: { dispatch: (action: object) => void; getState: () => State };
    navigation?: { navigate: (route: string) => void };
  };
  child?: Fiber;
  sibling?: Fiber;
}

/** Runs in the page: finds the store and the navigation of the app in React's data. */
export const reach = `{
  const find = (fiber, name) =>
    fiber && (fiber.memoizedProps?.[name] ?? find(fiber.child, name) ?? find(fiber.sibling, name));
  const top = () => {
    const root = document.getElementById('root');
    return root[Object.keys(root).find((key) => key.startsWith('__reactContainer'))];
  };
  globalThis.appStore = () => find(top(), 'store');
  globalThis.appNavigation = () => find(top(), 'navigation');
  globalThis.written = 0;
  const setItem = Storage.prototype.setItem;
  Storage.prototype.setItem = function (key, value) {
    written += String(value).length;
    setItem.call(this, key, value);
  };
}`;

declare global {
  interface Window {
    appStore: () => NonNullable<NonNullable<Fiber['memoizedProps']>['store']>;
    appNavigation: () => NonNullable<NonNullable<Fiber['memoizedProps']>['navigation']>;
    /** The number of characters that were written to the device. */
    written: number;
  }
}

/** Opens a page with an unfinished transfer of this number of lines. The scanned goods are on the last one. */
async function withLines(browser: Browser, url: string, kept: Kept, lines: number, scanned: number) {
  const page = await openPage(browser, kept);
  await page.goto(url);
  await drawnAt(page, 'home');
  await page.evaluate(reach);
  await page.evaluate(
    ({ lines, scanned }) => {
      const details = Array.from({ length: lines }, (_, i) => ({
        orderDetailNum: i + 1,
        itemNum: i === lines - 1 ? scanned : 100_000 + i,
        itemCode: String(i),
        itemName: `商品${i}`,
        itemUnit: '个',
        itemUseUnit: '个',
        itemUseRate: 1,
        itemQty: 1,
        itemUseQty: 1,
        itemPrice: 2,
        itemUsePrice: 2,
      }));
      const store = window.appStore();
      const { transferOut } = store.getState();
      const places = {
        outBranchNum: 2,
        outBranchName: '总部',
        branchNum: 11,
        branchName: '人民路店',
        storehouseNum: 201,
      };
      const order = { ...transferOut.order, ...places, details };
      store.dispatch({ type: 'persist/restore', payload: { transferOut: { ...transferOut, order } } });
      const ordered = details.map((line) => ({ ...line, count: 1, notes: '' }));
      const shop = { branchNum: 11, branchName: '人民路店', outBranchNum: 2 };
      store.dispatch({
        type: 'replenishment/setState',
        payload: { ...store.getState().cart, ...shop, details: ordered },
      });
    },
    { lines, scanned },
  );
  return page;
}

/**
 * Returns the milliseconds from an act to the frame that shows the change in the document. Other work after the change
 * counts as well.
 */
export const timed = (page: Page, act: string, lines = 'transferOut.order.details'): Promise<number> =>
  page.evaluate(`new Promise((resolve, reject) => {
    const store = appStore();
    const before = store.getState().${lines};
    const started = performance.now();
    setTimeout(() => reject(new Error('Nothing has changed.')), 20_000);
    const look = () => {
      if (store.getState().${lines} === before) return requestAnimationFrame(look);
      requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - started)));
    };
    ${act};
    requestAnimationFrame(look);
  })`);

/** Changes that users make to a document, each with its screen. */
const acts = (barcode: string): Record<string, { route: string; act: string; lines?: string }> => ({
  'stepper of a requisition': {
    route: 'vio/replenishment/cart',
    act: `[...document.querySelectorAll('[aria-label="增加"]')][0].click()`,
    lines: 'cart.details',
  },
  stepper: {
    route: 'vio/transfer-out/order',
    act: `[...document.querySelectorAll('[aria-label="增加"]')][0].click()`,
  },
  scan: {
    route: 'vio/transfer-out/scan-result',
    act: `for (const key of [...'${barcode}', 'Enter']) window.dispatchEvent(new KeyboardEvent('keydown', { key }))`,
  },
});

/** Prints how much is written for one change, and its share of the whole document. */
async function measureWrites(pages: Record<'many' | 'one', Page>, act: string): Promise<void> {
  const sizes = { many: 0, one: 0 };
  for (const key of ['many', 'one'] as const) {
    await pages[key].evaluate(() => {
      window.written = 0;
    });
    await timed(pages[key], act);
    await pages[key].waitForTimeout(2000);
    sizes[key] = await pages[key].evaluate(() => window.written);
  }
  const whole = await pages.many.evaluate(() => JSON.stringify(window.appStore().getState().transferOut).length);
  const kilo = (size: number) => `${(size / 1000).toFixed(1)} kB`;
  console.log(`written after one change with ${MANY} lines / one: ${kilo(sizes.many)} / ${kilo(sizes.one)}`);
  console.log(`written of a draft of ${MANY} lines: ${(sizes.many / whole).toFixed(3)} (at most 0.1)`);
}

export async function measureDocuments(browser: Browser, { url, backOffice }: Served): Promise<void> {
  const kept = await signedIn(browser, url);
  // Goods that are weighed or kept by lot need more than a scan.
  const goods = backOffice.world.goods.find(
    ({ itemBarcode, itemCostMode }) => itemBarcode?.startsWith('690') && itemCostMode !== '手工指定',
  )!;
  for (const [name, { route, act, lines }] of Object.entries(acts(goods.itemBarcode!))) {
    const open = (lines: number) => withLines(browser, url, kept, lines, goods.itemNum);
    const pages = { many: await open(MANY), one: await open(1) };
    const times = { many: [] as number[], one: [] as number[] };
    for (const page of Object.values(pages)) {
      await page.evaluate((route) => window.appNavigation().navigate(route), route);
      await page.waitForURL(`**/${route}`);
      // Waits until the screen is shown and accepts taps.
      await page.waitForTimeout(4000);
    }
    for (let round = 0; round < ROUNDS; round++)
      for (const key of ['many', 'one'] as const) {
        await pages[key].bringToFront();
        times[key].push(await timed(pages[key], act, lines));
        await pages[key].waitForTimeout(500);
      }
    const [many, one] = [median(times.many), median(times.one)];
    const both = `${many.toFixed(0)} / ${one.toFixed(0)} ms`;
    console.log(`${name} with ${MANY} lines / one: ${(many / one).toFixed(2)} (${both}, at most 2)`);
    if (name === 'stepper') await measureWrites(pages, act);
    for (const page of Object.values(pages)) await page.context().close();
  }
}
