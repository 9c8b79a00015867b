import type { Page, Route } from 'playwright-core';

/** Steps that browser tests share. */

/** Moves the page's clock on, so that the next press or code isn't taken for a repetition of the last one. */
export const letTimePass = (page: Page): Promise<void> =>
  page.evaluate(() => {
    const clock = performance.now.bind(performance);
    performance.now = () => clock() + 1500;
  });

/**
 * Presses the newest button with this name. While a page opens, the one below still shows its buttons for a moment: if
 * a button disappears before the press, it is looked for again.
 */
export async function press(page: Page, name: string | RegExp): Promise<void> {
  const button = page.getByRole('button', { name }).last();
  for (let tries = 0; tries < 10; tries += 1) {
    const ready = button.click({ trial: true, timeout: 2000 });
    if (
      await ready.then(
        () => true,
        () => false,
      )
    )
      break;
  }
  await button.click();
}

/** Answers a question of a dialog. */
export async function answer(page: Page, question: string, action = '确定'): Promise<void> {
  const dialog = page.getByRole('alertdialog').filter({ hasText: question });
  await dialog.getByRole('button', { name: action }).click();
  await dialog.waitFor({ state: 'detached' });
}

/** Opens a tile of the home page's second tab. */
export async function openTile(page: Page, name: string): Promise<void> {
  await page.getByRole('tab', { name: '应用' }).click();
  await page.getByText(name, { exact: true }).last().click();
}

/** Types a code faster than by hand, with Enter at the end, as barcode readers do, until a screen takes it. */
export async function scan(page: Page, code: string): Promise<void> {
  await letTimePass(page);
  for (let tries = 0; tries < 20; tries += 1) {
    await page.evaluate(
      (keys) => {
        const target = document.activeElement ?? document.body;
        for (const key of keys)
          target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
      },
      [...code, 'Enter'],
    );
    await page.waitForTimeout(200);
    const refusal = page.getByText(/^(当前页面不能|请先处理当前提示，再)扫码$/).last();
    if (!(await refusal.isVisible())) return;
    await refusal.waitFor({ state: 'detached' });
  }
}

const DOT = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

/** Takes a picture from the album, on the page where pictures are added. */
export async function addPicture(page: Page): Promise<void> {
  await press(page, '添加图片');
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('从相册中选择').click();
  await (await choosing).setFiles([{ name: 'note.png', mimeType: 'image/png', buffer: Buffer.from(DOT, 'base64') }]);
  await page.getByRole('button', { name: '查看第1张' }).waitFor();
  await press(page, '确定');
}

/** Sets up the printer for documents, and returns to the home page. */
export async function choosePrinter(page: Page): Promise<void> {
  await page.getByRole('tab', { name: '设置' }).click();
  await page.getByText('单据打印机', { exact: true }).click();
  await page.getByRole('switch', { name: '启用单据打印机' }).click();
  await page.getByText('打印机连接').click();
  await press(page, '搜索');
  await page.getByText('小票打印机').first().click();
  await press(page, '返回');
  await press(page, '返回');
  await page.getByRole('tab', { name: '首页' }).click();
}

/** Connects the app to the scale, which is the last device that a search finds. */
export async function connectScale(page: Page): Promise<void> {
  await page.getByRole('tab', { name: '设置' }).click();
  await press(page, /^蓝牙磅秤/);
  await page.getByRole('switch', { name: '启用蓝牙磅秤' }).click();
  await press(page, /^秤类型选择/);
  await page.getByText('台衡').last().click();
  await press(page, '确定');
  await press(page, /^蓝牙磅秤连接/);
  const devices = page.getByRole('radio');
  const scale = page.getByRole('radio', { name: '电子秤' });
  for (let found = await devices.count(); !(await scale.count()); found += 1) {
    await letTimePass(page);
    await press(page, '搜索');
    await devices.nth(found).waitFor();
  }
  await scale.click();
}

/** Waits until the open line has taken the weight from the scale. */
export const waitForWeight = async (page: Page): Promise<void> => {
  await page.waitForFunction(() => [...document.querySelectorAll('input')].some(({ value }) => value === '1.234'));
};

/** Waits until the condition is true, as print jobs arrive a moment later. */
export async function waitUntil(holds: () => boolean): Promise<void> {
  for (let tries = 0; tries < 100 && !holds(); tries += 1) await new Promise((resolve) => setTimeout(resolve, 100));
}

/**
 * Lets the next request with this path, and this method if given, arrive without a reply. A fault of the back office
 * can't do this here: when it drops a connection that was used before, the browser sends the request again by itself.
 */
export async function loseReply(page: Page, path: string, method?: string): Promise<void> {
  let isLost = false;
  const breaks = async (route: Route) => {
    if (isLost || (method && route.request().method() !== method)) return route.fallback();
    isLost = true;
    await route.fetch();
    await route.abort('connectionreset');
  };
  await page.route(`**/${path}`, breaks);
}

const ENDING = { key: 'Enter', code: 'Enter', windowsVirtualKeyCode: 13, text: '\r' };

/**
 * Types a code like a reader with a keyboard interface: a key every few milliseconds, and Enter. Doesn't wait for the
 * effect of each key, which on a busy machine would be as slow as typing by hand.
 */
export async function read(page: Page, code: string): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  const keys = [...code].map((key) => ({ key, text: key, windowsVirtualKeyCode: key.charCodeAt(0) }));
  const strokes = [...keys, ENDING].flatMap((key) => [
    devtools.send('Input.dispatchKeyEvent', { type: 'keyDown', ...key }),
    devtools.send('Input.dispatchKeyEvent', { type: 'keyUp', ...key, text: undefined }),
  ]);
  await Promise.all(strokes);
  await devtools.detach();
}
