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

async function main(): Promise<void> {
  const browser = await chromium.launch({ executablePath: chromiumPath() });
  if (isAsked('catalogue')) await measureCatalogue(browser);
  if (isAsked('tables')) await measureTables(browser);
  if (['start', 'shelf', 'documents', 'counting', 'memory'].some(isAsked)) {
    const folder = build('whole');
    const whole = await serve({ port: 0, site: folder });
    if (isAsked('start')) {
      const bare = await serve({ port: 0, site: build('bare', '.', { SCREENS: 'bench/noScreens.ts' }) });
      await measureStarts(browser, { whole: whole.url, bare: bare.url }, folder);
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
