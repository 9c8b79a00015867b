import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Browser, BrowserContextOptions, Page } from 'playwright-core';

/** The factor by which a cheap phone is slower than this machine. */
const SLOWED = 4;

/** Builds a browser app in a folder of its own. */
export async function build(name: string, project = '.', settings: Record<string, string> = {}): Promise<string> {
  const folder = join(mkdtempSync(join(tmpdir(), 'bench-')), name);
  const env = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...settings };
  const args = ['expo', 'export', '--platform', 'web', '--output-dir', folder];
  const exporting = spawn('npx', args, { cwd: project, env, stdio: ['ignore', 'ignore', 'inherit'] });
  const [status] = await once(exporting, 'close');
  if (status !== 0) throw new Error('build failed');
  return folder;
}

export const median = (times: number[]): number => times.sort((a, b) => a - b)[times.length >> 1]!;

declare global {
  interface Window {
    /** The time at which each element was first drawn, in milliseconds from the start of the page. */
    seen: { launch?: number; home?: number; shelf?: number };
  }
}

/** Runs in the page before its own scripts. One check for each frame takes hardly any time. */
const watch = `{
  globalThis.__name = (own) => own;
  const seen = (globalThis.seen = {});
  const marks = {
    launch: () => document.querySelector('input[placeholder="输入账套号"]'),
    home: () => [...document.querySelectorAll('[role=button]')].some(({ textContent }) => textContent.endsWith('调拨出库')),
    shelf: () => document.querySelector('[aria-label="添加"]'),
  };
  const look = () => {
    for (const name in marks) if (!seen[name] && marks[name]()) seen[name] = performance.now();
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}`;

type Kept = BrowserContextOptions['storageState'];

/** Opens a page of phone size on a new device, or with the stored data of another one. */
export async function openPage(browser: Browser, storageState?: Kept, slowed = SLOWED): Promise<Page> {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-CN', storageState });
  await context.addInitScript(watch);
  const page = await context.newPage();
  page.setDefaultTimeout(60_000);
  const devtools = await context.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowed });
  return page;
}

/** Returns the time at which the page has drawn an element, measured by the page itself. */
export async function drawnAt(page: Page, mark: keyof Window['seen']): Promise<number> {
  await page.waitForFunction((name) => window.seen[name], mark);
  return page.evaluate((name) => window.seen[name]!, mark);
}
