import type { Browser } from 'playwright-core';
import { signInAsClient } from '../test/browser/openApp';
import { median, openPage, timeOf } from './pages';

const ROUNDS = 11;
/** Clients order on phones that are some years old. */
const SLOWED = 6;

/** From the start of the app to the goods that a signed-in wholesale client can order. */
export async function measureShelf(browser: Browser, url: string): Promise<void> {
  const first = await openPage(browser, undefined, 1);
  await first.goto(url);
  await signInAsClient(first);
  await timeOf(first, 'shelf');
  // The last choices are written a moment later.
  await first.waitForTimeout(3000);
  const kept = await first.context().storageState();
  await first.context().close();

  const times = { launch: [] as number[], shelf: [] as number[] };
  for (let round = 0; round < ROUNDS; round++) {
    const marks = ['launch', 'shelf'] as const;
    for (const mark of round % 2 ? marks.toReversed() : marks) {
      const page = await openPage(browser, mark === 'shelf' ? kept : undefined, SLOWED);
      await page.goto(url, { waitUntil: 'commit' });
      times[mark].push(await timeOf(page, mark));
      await page.context().close();
    }
  }
  const [launch, shelf] = [median(times.launch), median(times.shelf)];
  console.log(
    `shelf of a wholesale client / launch screen: ${(shelf / launch).toFixed(2)} (at most 2; ${shelf.toFixed(0)} / ${launch.toFixed(0)} ms)`,
  );
}
