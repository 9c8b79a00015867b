import { spawnSync } from 'node:child_process';
import { mkdtempSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { serve } from '../backoffice/server';
import { chromiumPath } from '../test/browser/chromium';

/**
 * Measures the start of the browser app, as a ratio within one run: every registered screen against the launch screen
 * alone. Numbers of different machines or days can't be compared, ratios can.
 */
const REGISTRY = 'src/app/screens.ts';
const ROUNDS = 15;

function build(name: string, project = '.'): string {
  const folder = join(mkdtempSync(join(tmpdir(), 'bench-')), name);
  const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };
  const args = ['expo', 'export', '--platform', 'web', '--output-dir', folder];
  if (spawnSync('npx', args, { cwd: project, env, stdio: ['ignore', 'ignore', 'inherit'] }).status !== 0)
    throw new Error('build failed');
  return folder;
}

/** The same app without any screen but the first. */
function buildBare(): string {
  const registry = readFileSync(REGISTRY, 'utf8');
  const empty = registry.replace(/= \[[\s\S]*\];/, '= [];').replace(/^import \{ \$t \}.*\n/m, '');
  writeFileSync(REGISTRY, empty);
  try {
    return build('bare');
  } finally {
    writeFileSync(REGISTRY, registry);
  }
}

const median = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1]!;

/** The offline catalogue with 100,000 goods, in the browser's own SQLite. */
async function measureCatalogue(): Promise<void> {
  const site = build('catalogue', 'bench/site');
  const served = await serve({ port: 0, site });
  const browser = await chromium.launch({ executablePath: chromiumPath() });
  const page = await browser.newPage();
  await page.goto(served.url);
  await page.waitForFunction('globalThis.measure');
  const { stored, plain, scan, lookup, search } = await page.evaluate<Record<string, number>>('measure()');
  console.log(`storing 100,000 goods / inserting their rows: ${(stored! / plain!).toFixed(2)} (at most 1.3)`);
  console.log(`finding a scanned barcode / the plain query: ${(scan! / lookup!).toFixed(2)} (at most 1.5)`);
  console.log(`a search by part of a name among them: ${search!.toFixed(0)} ms`);
  await browser.close();
  await served.close();
}

async function main(): Promise<void> {
  await measureCatalogue();
  const sites = { whole: build('whole'), bare: buildBare() };
  const scripts = join(sites.whole, '_expo/static/js/web');
  const entry = readdirSync(scripts).find((file) => file.startsWith('entry-'))!;

  const browser = await chromium.launch({ executablePath: chromiumPath() });
  const times = { whole: [] as number[], bare: [] as number[] };
  const served = {
    whole: await serve({ port: 0, site: sites.whole }),
    bare: await serve({ port: 0, site: sites.bare }),
  };
  for (let round = 0; round < ROUNDS; round++) {
    for (const name of ['whole', 'bare'] as const) {
      const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
      const page = await context.newPage();
      const started = performance.now();
      await page.goto(served[name].url, { waitUntil: 'commit' });
      await page.getByPlaceholder('输入账套号').waitFor();
      times[name].push(performance.now() - started);
      await context.close();
    }
  }
  await browser.close();
  await Promise.all([served.whole.close(), served.bare.close()]);

  const screens = readFileSync(REGISTRY, 'utf8').match(/name: '/g)?.length ?? 0;
  const ratio = median(times.whole) / median(times.bare);
  console.log(`launch screen with ${screens} screens registered / alone: ${ratio.toFixed(2)} (at most 1.2)`);
  console.log(`first script: ${(statSync(join(scripts, entry)).size / 1e6).toFixed(2)} MB (at most 1.50)`);
}

void main();
