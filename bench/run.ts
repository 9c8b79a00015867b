import { type Browser, chromium } from 'playwright-core';
import { serve } from '../backoffice/server';
import { chromiumPath } from '../test/browser/chromium';
import { measureCounting } from './counting';
import { measureDocuments } from './documents';
import { measureMemory } from './memory';
import { measureCatalogue } from './offline';
import { build } from './pages';
import { measureShelf } from './shelf';
import { measureStarts } from './start';
import { measureTables } from './tables';

/**
 * Parts that are measured one after the other, in one browser for each group. The groups run in parallel: pages mostly
 * wait, and each line compares times measured in turn, so that other load slows both.
 */
const GROUPS = [
  ['start', 'shelf'],
  ['documents', 'counting'],
  ['catalogue', 'memory'],
] as const;
/** Parts that count late frames, which any other load would cause. They run after the others. */
const ALONE = ['tables'] as const;
type Part = (typeof GROUPS)[number][number] | (typeof ALONE)[number];

/**
 * Measures the speed of the browser app on a cheap phone: `npm run bench`, or only some of the parts above. Each line
 * compares two medians of one run. Numbers of different machines or days can't be compared, ratios can.
 */
const asked = process.argv.slice(2);
const isAsked = (part: Part): boolean => asked.length === 0 || asked.includes(part);

const SITES = {
  whole: { parts: ['start', 'shelf', 'documents', 'counting', 'memory'], make: () => build('whole') },
  bare: { parts: ['start'], make: () => build('bare', '.', { SCREENS: 'bench/noScreens.ts' }) },
  table: { parts: ['tables'], make: () => build('table', '.', { SCREENS: 'bench/tableScreen.tsx' }) },
  catalogue: { parts: ['catalogue'], make: () => build('catalogue', 'bench/site') },
} satisfies Record<string, { parts: Part[]; make: () => Promise<string> }>;

async function main(): Promise<void> {
  const made = Object.entries(SITES).map(async ([name, { parts, make }]) => [
    name,
    parts.some(isAsked) ? await make() : '',
  ]);
  const sites: Record<keyof typeof SITES, string> = Object.fromEntries(await Promise.all(made));
  const whole = await serve({ port: 0, site: sites.whole });
  const bare = await serve({ port: 0, site: sites.bare });
  const measure: Record<Part, (browser: Browser) => Promise<void>> = {
    start: (browser) => measureStarts(browser, { whole: whole.url, bare: bare.url }, sites.whole),
    shelf: (browser) => measureShelf(browser, whole.url),
    documents: (browser) => measureDocuments(browser, whole),
    counting: (browser) => measureCounting(browser, whole),
    catalogue: (browser) => measureCatalogue(browser, sites.catalogue),
    tables: (browser) => measureTables(browser, sites.table),
    memory: (browser) => measureMemory(browser, whole.url),
  };
  const run = async (parts: readonly Part[]) => {
    const browser = await chromium.launch({ executablePath: chromiumPath() });
    for (const part of parts) if (isAsked(part)) await measure[part](browser);
    await browser.close();
  };
  await Promise.all(GROUPS.map(run));
  await run(ALONE);
  await Promise.all([whole.close(), bare.close()]);
}

void main();
