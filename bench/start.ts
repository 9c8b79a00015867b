import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Browser, BrowserContextOptions } from 'playwright-core';
import { signIn } from '../test/browser/openApp';
import { drawnAt, median, openPage } from './pages';

const ROUNDS = 11;

interface Sites {
  /** The complete app, and the one that only has its first screen. */
  whole: string;
  bare: string;
}

/** Returns the stored data of a device on which a user has signed in. */
export async function signedIn(browser: Browser, url: string): Promise<BrowserContextOptions['storageState']> {
  const page = await openPage(browser, undefined, 1);
  await page.goto(url);
  await signIn(page);
  await drawnAt(page, 'home');
  // The last choices are stored a moment later.
  await page.waitForTimeout(3000);
  const kept = await page.context().storageState();
  await page.context().close();
  return kept;
}

/** Opens the pages in turn, so that other load on this machine slows all of them. */
async function measureStart(browser: Browser, { whole, bare }: Sites): Promise<void> {
  const kept = await signedIn(browser, whole);
  const starts = {
    whole: { url: whole, mark: 'launch', kept: undefined },
    bare: { url: bare, mark: 'launch', kept: undefined },
    home: { url: whole, mark: 'home', kept },
  } as const;
  const times = { whole: [] as number[], bare: [] as number[], home: [] as number[] };
  for (let round = 0; round < ROUNDS; round++) {
    const names = Object.keys(starts) as (keyof typeof starts)[];
    for (const name of round % 2 ? names.reverse() : names) {
      const { url, mark, kept } = starts[name];
      const page = await openPage(browser, kept);
      await page.goto(url, { waitUntil: 'commit' });
      times[name].push(await drawnAt(page, mark));
      await page.context().close();
    }
  }
  const launch = median(times.whole);
  const home = median(times.home);
  console.log(
    `launch screen with all screens registered / alone: ${(launch / median(times.bare)).toFixed(2)} (at most 1.2)`,
  );
  console.log(
    `home tiles of a signed-in user / launch screen: ${(home / launch).toFixed(2)} (${home.toFixed(0)} / ${launch.toFixed(0)} ms)`,
  );
}

/** Prints the number of scripts that the page loads while it is idle. */
async function countFetchedAhead(browser: Browser, { whole }: Sites): Promise<void> {
  const page = await openPage(browser, await signedIn(browser, whole), 1);
  await page.goto(whole);
  await drawnAt(page, 'home');
  let scripts = 0;
  let last = Date.now();
  page.on('request', (request) => {
    if (!request.url().endsWith('.js')) return;
    scripts++;
    last = Date.now();
  });
  while (Date.now() - last < 3000) await page.waitForTimeout(200);
  await page.context().close();
  console.log(`requests while fetching ahead: ${scripts}`);
}

const megabytes = (folder: string, name: string): string => {
  const file = readdirSync(folder).find((each) => each.startsWith(name));
  return file ? (statSync(join(folder, file)).size / 1e6).toFixed(2) : '0';
};

export async function measureStarts(browser: Browser, sites: Sites, folder: string): Promise<void> {
  const scripts = join(folder, '_expo/static/js/web');
  console.log(`first script: ${megabytes(scripts, 'entry-')} MB (at most 1.50)`);
  console.log(`the part that later screens share: ${megabytes(scripts, '__common-')} MB`);
  await measureStart(browser, sites);
  await countFetchedAhead(browser, sites);
}
