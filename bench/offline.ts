import type { Browser } from 'playwright-core';
import { serve } from '../backoffice/server';

/** Measures the offline catalogue with 100,000 goods in the browser's SQLite. `catalogue.ts` runs in the page. */
export async function measureCatalogue(browser: Browser, site: string): Promise<void> {
  const served = await serve({ port: 0, site });
  const page = await browser.newPage();
  await page.goto(served.url);
  await page.waitForFunction('globalThis.measure');
  const { stored, plain, scan, lookup, search } = await page.evaluate<Record<string, number>>('measure()');
  console.log(
    `storing 100,000 goods with their codes / inserting the rows alone: ${(stored! / plain!).toFixed(2)} (at most 2)`,
  );
  console.log(`finding a scanned barcode / the plain query: ${(scan! / lookup!).toFixed(2)} (at most 1.5)`);
  console.log(`a search by part of a name among them: ${search!.toFixed(0)} ms`);
  await page.close();
  await served.close();
}
