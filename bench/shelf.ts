import type { Browser, BrowserContextOptions } from 'playwright-core';
import { signInAsClient } from '../test/browser/openApp';
import { reach, timed } from './documents';
import { drawnAt, median, openPage } from './pages';

const ROUNDS = 11;
const PRESSES = 11;
const LINES = 1000;
/** Clients order on phones that are a few years old. */
const SLOWED = 6;

type Kept = BrowserContextOptions['storageState'];

/** Returns the stored data of a device on which a client has signed in. */
async function clientSignedIn(browser: Browser, url: string): Promise<Kept> {
  const page = await openPage(browser, undefined, 1);
  await page.goto(url);
  await signInAsClient(page);
  await drawnAt(page, 'shelf');
  // The last choices are stored a moment later.
  await page.waitForTimeout(3000);
  const kept = await page.context().storageState();
  await page.context().close();
  return kept;
}

/** Measures the time from the start of the app to the first goods of a signed-in wholesale client. */
async function measureArrival(browser: Browser, url: string, kept: Kept): Promise<void> {
  const times = { launch: [] as number[], shelf: [] as number[] };
  for (let round = 0; round < ROUNDS; round++) {
    const marks = ['launch', 'shelf'] as const;
    for (const mark of round % 2 ? marks.toReversed() : marks) {
      const page = await openPage(browser, mark === 'shelf' ? kept : undefined, SLOWED);
      await page.goto(url, { waitUntil: 'commit' });
      times[mark].push(await drawnAt(page, mark));
      await page.context().close();
    }
  }
  const [launch, shelf] = [median(times.launch), median(times.shelf)];
  console.log(
    `shelf of a wholesale client / launch screen: ${(shelf / launch).toFixed(2)} (at most 2; ${shelf.toFixed(0)} / ${launch.toFixed(0)} ms)`,
  );
}

/** Opens the goods with this number of lines in the cart. The goods ordered next are on the last line. */
async function withCart(browser: Browser, url: string, kept: Kept, lines: number) {
  const page = await openPage(browser, kept, SLOWED);
  await page.goto(url);
  await drawnAt(page, 'shelf');
  await page.evaluate(reach);
  await page.getByLabel('添加').first().click();
  await page.evaluate(`{
    const { order, ...cart } = appStore().getState().wholesale;
    const [line] = order.details;
    const others = Array.from({ length: ${lines - 1} }, (_, i) => (
      { ...line, orderDetailNum: i + 1, itemNum: 100_000 + i, itemName: '商品' + i, itemImage: 'https://images.example/goods/' + i + '.jpg' }
    ));
    const payload = { wholesale: { ...cart, order: { ...order, details: [...others, line] } } };
    appStore().dispatch({ type: 'persist/restore', payload });
  }`);
  await page.waitForTimeout(4000);
  return page;
}

/** Measures the time from a press on plus to the frame with the new quantity. */
async function measureOrdering(browser: Browser, url: string, kept: Kept): Promise<void> {
  const pages = { many: await withCart(browser, url, kept, LINES), one: await withCart(browser, url, kept, 1) };
  const times = { many: [] as number[], one: [] as number[] };
  for (let round = 0; round < PRESSES; round++)
    for (const key of ['many', 'one'] as const) {
      await pages[key].bringToFront();
      const press = `document.querySelector('[aria-label="${round % 2 ? '减少' : '增加'}"]').click()`;
      times[key].push(await timed(pages[key], press, 'wholesale.order.details'));
      await pages[key].waitForTimeout(500);
    }
  const [many, one] = [median(times.many), median(times.one)];
  const both = `${many.toFixed(0)} / ${one.toFixed(0)} ms`;
  console.log(
    `plus on the shelf with ${LINES} lines in the cart / one: ${(many / one).toFixed(2)} (${both}, at most 2)`,
  );
  for (const page of Object.values(pages)) await page.context().close();
}

export async function measureShelf(browser: Browser, url: string): Promise<void> {
  const kept = await clientSignedIn(browser, url);
  await measureArrival(browser, url, kept);
  await measureOrdering(browser, url, kept);
}
