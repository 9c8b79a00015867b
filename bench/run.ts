import { chromium } from 'playwright-core';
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
 * Measures how quick the browser app is on a cheap phone: `npm run bench`, or only `start`, `shelf`, `documents`,
 * `counting`, `memory`, `tables` or `catalogue`.
 * Each line compares two medians of one run. Numbers of different machines or days can't be compared, ratios can.
 */
const asked = process.argv.slice(2);
const isAsked = (part: string): boolean => asked.length === 0 || asked.includes(part);

/** The sites that the parts are measured on. */
const SITES = {
  whole: { parts: ['start', 'shelf', 'documents', 'counting', 'memory'], make: () => build('whole') },
  bare: { parts: ['start'], make: () => build('bare', '.', { SCREENS: 'bench/noScreens.ts' }) },
  table: { parts: ['tables'], make: () => build('table', '.', { SCREENS: 'bench/tableScreen.tsx' }) },
  catalogue: { parts: ['catalogue'], make: () => build('catalogue', 'bench/site') },
};

async function main(): Promise<void> {
  const made = Object.entries(SITES).map(async ([name, { parts, make }]) => [
    name,
    parts.some(isAsked) && (await make()),
  ]);
  const sites: Partial<Record<keyof typeof SITES, string>> = Object.fromEntries(await Promise.all(made));
  const browser = await chromium.launch({ executablePath: chromiumPath() });
  if (sites.catalogue) await measureCatalogue(browser, sites.catalogue);
  if (sites.table) await measureTables(browser, sites.table);
  if (sites.whole) {
    const whole = await serve({ port: 0, site: sites.whole });
    if (sites.bare) {
      const bare = await serve({ port: 0, site: sites.bare });
      await measureStarts(browser, { whole: whole.url, bare: bare.url }, sites.whole);
      await bare.close();
    }
    if (isAsked('shelf')) await measureShelf(browser, whole.url);
    if (isAsked('documents')) await measureDocuments(browser, whole);
    if (isAsked('counting')) await measureCounting(browser, whole);
    if (isAsked('memory')) await measureMemory(browser, whole.url);
    await whole.close();
  }
  await browser.close();
}

void main();
