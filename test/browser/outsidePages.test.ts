import type { Frame, Page } from 'playwright-core';
import { outsideAddress } from '#backoffice/outsidePages';
import { serve } from '#backoffice/server';
import { signIn, withApp } from '#test/browser/openApp';

async function openInspection(page: Page): Promise<Frame> {
  await signIn(page);
  await page.getByRole('tab', { name: '应用' }).click();
  await page.getByText('门店巡检').click();
  const frame = await page.getByTitle('门店巡检').elementHandle();
  return (await frame!.contentFrame())!;
}

/** Asks the app for the access token from within a page, and returns the answers of one second. */
const askForToken = (frame: Frame): Promise<string> =>
  frame.evaluate(
    () =>
      new Promise((resolve) => {
        addEventListener('message', ({ data }) => data.includes('"mine"') && resolve(data));
        const target = { name: 'GET_ACCESS_TOKEN', id: 'mine' };
        parent.postMessage(JSON.stringify({ type: 'METHOD', target }), '*');
        setTimeout(resolve, 1000, 'nothing');
      }),
  );

test('an outside page learns who the user is; a page from elsewhere in its place is not heard', () =>
  withApp(async ({ page, complaints }) => {
    const elsewhere = await serve({ port: 0, site: 'dist' });
    try {
      const frame = await openInspection(page);
      await frame.getByText('陈晨 · 总部').waitFor();
      expect(JSON.parse(await askForToken(frame))).toMatchObject({ status: 'success', data: expect.any(String) });

      await frame.goto(outsideAddress(elsewhere, '/outside/inspection'));
      expect(await askForToken(frame)).toBe('nothing');
      await frame.getByText('正在读取用户').waitFor();

      await page.getByRole('button', { name: '关闭' }).click();
      await page.getByRole('tab', { name: '应用' }).waitFor();
      // The back button doesn't step through the pages of the closed frame.
      await page.waitForURL('**/homepage/index');
      expect(complaints).toEqual([]);
    } finally {
      await elsewhere.close();
    }
  }));

/** Writes a page with a script into a frame of the app, as `ForeignPage` does, and returns what the script posts. */
const runForeignScript = (page: Page, sandbox: string | undefined): Promise<unknown> =>
  page.evaluate((flags) => {
    const script = `
      const tried = (act) => { try { return act(); } catch (error) { return error.name; } };
      localStorage.setItem('own', 'kept');
      ReactNativeWebView.postMessage(JSON.stringify({
        own: localStorage.getItem('own'),
        app: tried(() => parent.localStorage.length),
      }));`;
    const frame = document.createElement('iframe');
    if (flags) frame.setAttribute('sandbox', flags);
    frame.src = '/foreign/page.html';
    frame.onload = () => {
      frame.onload = null;
      frame.contentWindow!.postMessage(
        `<script src="data:text/javascript,${encodeURIComponent(script)}"></script>`,
        '*',
      );
    };
    return new Promise((resolve) => {
      addEventListener('message', ({ source, data }) => source === frame.contentWindow && resolve(JSON.parse(data)));
      setTimeout(resolve, 2000, 'nothing');
      document.body.append(frame);
    });
  }, sandbox);

test('scripts of others run in a sandbox only, and cannot read what the app has stored', () =>
  withApp(async ({ page, complaints }) => {
    expect(await runForeignScript(page, 'allow-scripts')).toEqual({ own: 'kept', app: 'SecurityError' });
    expect(await runForeignScript(page, undefined)).toBe('nothing');
    expect(complaints).toEqual([]);
  }));
