import type { Browser, Page } from 'playwright-core';
import { serve } from '../backoffice/server';
import { reach } from './documents';
import { median, openPage } from './pages';

const ROUNDS = 7;
/** The duration of a frame in milliseconds. */
const FRAME = 1000 / 60;
/** The distance that a fast swipe moves a list in a frame, and the number of frames. */
const STEP = 45;
const FRAMES = 120;

/** The duration of the work below on a cheap phone, in milliseconds. */
const PHONE = 12;
/** Does some typical work of an app, and returns its duration. */
const work = `(() => {
  const start = performance.now();
  const seen = new Map();
  for (let i = 0; i < 200000; i++) {
    const key = String(i % 5000);
    seen.set(key, (seen.get(key) ?? 0) + key.length);
  }
  return performance.now() - start;
})()`;

/**
 * Makes a page as slow as on a cheap phone. Late frames can't be compared as a ratio, and the speed of a machine may
 * halve within a minute.
 */
async function slowDown(page: Page): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  const slow = (rate: number) => devtools.send('Emulation.setCPUThrottlingRate', { rate });
  await slow(1);
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) times.push(await page.evaluate<number>(work));
  await slow(Math.max(1, PHONE / median(times)));
}

/**
 * Scrolls down and up again, and counts the late frames. A short table changes direction more often. Begins when the
 * table has drawn its first rows.
 */
const dropped = (page: Page): Promise<number> =>
  page.evaluate(`new Promise(async (resolve) => {
    const list = document.querySelector('[role=table] > div');
    list.scrollTop = 0;
    await new Promise((drawn) => setTimeout(drawn, 500));
    let [frames, late, last, way] = [0, 0, 0, ${STEP}];
    const move = (now) => {
      if (last) late += Math.max(0, Math.round((now - last) / ${FRAME}) - 1);
      last = now;
      const before = list.scrollTop;
      list.scrollTop += way;
      if (list.scrollTop === before) way = -way;
      if (++frames < ${FRAMES}) requestAnimationFrame(move);
      else resolve(late);
    };
    requestAnimationFrame(move);
  })`);

async function withRows(browser: Browser, url: string, rows: number): Promise<Page> {
  const page = await openPage(browser);
  // Low enough to scroll twenty rows.
  await page.setViewportSize({ width: 390, height: 500 });
  await page.goto(url);
  await page.waitForFunction(() => window.seen.launch);
  // Ends the search for other elements, which would take a part of each frame.
  await page.evaluate(() => Object.assign(window.seen, { home: 1, shelf: 1 }));
  await page.evaluate(reach);
  await page.evaluate(`appNavigation().navigate('common/long-table', { rows: ${rows} })`);
  await page.locator('[role=table]').waitFor();
  await page.waitForTimeout(2000);
  return page;
}

/** Compares a fast swipe on a long table with one on a short table. */
export async function measureTables(browser: Browser, site: string): Promise<void> {
  const served = await serve({ port: 0, site });
  const pages = { long: await withRows(browser, served.url, 500), short: await withRows(browser, served.url, 20) };
  const late = { long: [] as number[], short: [] as number[] };
  for (let round = 0; round < ROUNDS; round++)
    for (const key of ['long', 'short'] as const) {
      await pages[key].bringToFront();
      await slowDown(pages[key]);
      late[key].push(await dropped(pages[key]));
    }
  const [long, short] = [median(late.long), median(late.short)];
  const share = (frames: number) => `${((frames / (FRAMES + frames)) * 100).toFixed(0)} %`;
  console.log(`frames dropped by a table of 500 rows / 20 rows: ${share(long)} / ${share(short)} (no more)`);
  for (const page of Object.values(pages)) await page.context().close();
  await served.close();
}
