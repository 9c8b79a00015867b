import { type Browser, type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { moveDates } from '#backoffice/clock';
import { type Served, serve } from '#backoffice/server';
import { chromiumPath } from '#test/browser/chromium';
import { ahead } from '#test/day';

export interface OpenedApp extends Served {
  page: Page;
  /** Errors in the console of the page, and uncaught ones. */
  complaints: string[];
}

const PHONE: BrowserContextOptions = { viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, hasTouch: true };
/** As narrow as old phones, and others with an enlarged page. */
export const NARROW = { ...PHONE, viewport: { width: 320, height: 844 } };

/** The browsers of a test file, by their command-line switches. */
const browsers = new Map<string, Promise<Browser>>();
export async function closeBrowsers(): Promise<void> {
  for (const browser of browsers.values()) await (await browser).close();
}
function browserWith(args: string[]): Promise<Browser> {
  const known = browsers.get(args.join()) ?? chromium.launch({ executablePath: chromiumPath(), args });
  browsers.set(args.join(), known);
  return known;
}

/** Turns loading screens ahead on or off, as it takes longer than most tests. */
export const fetchesAhead = (fetches: boolean): void => {
  Object.defineProperty(navigator, 'connection', { configurable: true, value: { saveData: !fetches } });
};

async function openPage(browser: Browser, options = PHONE): Promise<Page> {
  const context = await browser.newContext({ locale: 'zh-CN', ...options });
  await context.addInitScript(moveDates, ahead);
  await context.addInitScript(fetchesAhead, false);
  return context.newPage();
}

/** Opens the built app at phone size against a back office of its own, and closes everything when `use` ends. */
export async function withApp(
  use: (app: OpenedApp) => Promise<void>,
  options: BrowserContextOptions = PHONE,
  /** Command-line switches of the browser. */
  args: string[] = [],
): Promise<void> {
  const served = await serve({ port: 0, site: 'dist' });
  const browser = await browserWith(args);
  try {
    const page = await openPage(browser, options);
    const complaints: string[] = [];
    page.on('pageerror', (error) => complaints.push(error.message));
    page.on('console', (message) => message.type() === 'error' && complaints.push(message.text()));
    await page.goto(served.url);
    page.setDefaultTimeout(20_000);
    await use({ ...served, page, complaints }).catch(async (error) => {
      // A page that hangs can't be pictured, and the first error says more.
      await page.screenshot({ path: 'dist/failure.png' }).catch(() => undefined);
      throw error;
    });
  } finally {
    for (const context of browser.contexts()) await context.close();
    await served.close();
  }
}

/** Opens the app on another device, for another user. */
export async function otherDevice(page: Page): Promise<Page> {
  const other = await openPage(page.context().browser()!);
  other.setDefaultTimeout(20_000);
  await other.goto(new URL(page.url()).origin);
  return other;
}

/** Signs in on a new device, from the book code to the home page. */
export async function signIn(page: Page, user = '13800000000', bookCode = '10001'): Promise<void> {
  await page.getByPlaceholder('输入账套号').fill(bookCode);
  await page.getByRole('button', { name: '确定' }).click();
  await page.getByPlaceholder('用户名或手机号').fill(user);
  await page.getByPlaceholder('密码').fill('demo1234');
  await page.getByRole('button', { name: '登录' }).click();
}

/** Signs in as a wholesale client, who has a separate sign-in. */
export async function signInAsClient(page: Page): Promise<void> {
  await page.getByPlaceholder('输入账套号').fill('10001');
  await page.getByRole('button', { name: '确定' }).click();
  await page.getByRole('tab', { name: '批发客户' }).click();
  await page.getByPlaceholder('用户名或手机号').fill('13900000000');
  await page.getByPlaceholder('密码').fill('demo1234');
  await page.getByRole('button', { name: '登录' }).click();
  await page.waitForURL('**/dealer/home');
}
