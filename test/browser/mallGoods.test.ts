import type { Page } from 'playwright-core';
import { library } from '#backoffice/areas/mallRecords';
import { answer, loseReply, press } from '#test/browser/hands';
import { type OpenedApp, signIn, withApp } from '#test/browser/openApp';
import { openRoute } from '#test/browser/openRoute';

/** Opens some goods of the mall's library. */
async function openGoods({ page, backOffice }: OpenedApp) {
  await signIn(page);
  await page.getByRole('tab', { name: '应用' }).waitFor();
  const { id } = library(backOffice.world)[0]!;
  await openRoute(page, 'zorvane/zorvane-goods-manage2/detail', 'onChange', { item: { id } });
  await page.getByLabel('商品名称').waitFor();
  return () => library(backOffice.world).find((each) => each.id === id)!;
}

async function choose(page: Page, button: string, files: { name: string; mimeType: string; buffer: Buffer }[]) {
  await press(page, button);
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('从相册中选择').last().click();
  await (await choosing).setFiles(files);
}

/** Draws a picture of one colour, as large as a phone's. */
const drawPicture = (page: Page, hue: number): Promise<string> =>
  page.evaluate((color) => {
    const canvas = document.createElement('canvas');
    canvas.width = canvas.height = 1600;
    const brush = canvas.getContext('2d')!;
    brush.fillStyle = `hsl(${color}, 60%, 50%)`;
    brush.fillRect(0, 0, 1600, 1600);
    return canvas.toDataURL('image/jpeg').split(',')[1]!;
  }, hue);
const recordFilm = (page: Page): Promise<string> =>
  page.evaluate(async () => {
    const canvas = document.createElement('canvas');
    const brush = canvas.getContext('2d')!;
    const recorder = new MediaRecorder(canvas.captureStream(25), { mimeType: 'video/webm' });
    const parts: Blob[] = [];
    recorder.addEventListener('dataavailable', ({ data }) => parts.push(data));
    recorder.start();
    for (let hue = 0; hue < 360; hue += 15) {
      brush.fillStyle = `hsl(${hue}, 60%, 50%)`;
      brush.fillRect(0, 0, canvas.width, canvas.height);
      await new Promise((go) => requestAnimationFrame(go));
    }
    const ended = new Promise((end) => recorder.addEventListener('stop', end));
    recorder.stop();
    await ended;
    const bytes = new Uint8Array(await new Blob(parts).arrayBuffer());
    return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
  });

test('five pictures, of which one fails, and a film are all there when a save that waits for them ends', () =>
  withApp(async (app) => {
    const { page, backOffice } = app;
    const goods = await openGoods(app);
    await page.route(/batchsimpleupload/, (route) => route.abort(), { times: 1 });
    const pictures = await Promise.all([1, 2, 3, 4, 5].map((place) => drawPicture(page, place * 60)));
    await choose(
      page,
      '添加图片',
      pictures.map((picture, i) => ({
        name: `${i}.jpg`,
        mimeType: 'image/jpeg',
        buffer: Buffer.from(picture, 'base64'),
      })),
    );
    await page.getByRole('button', { name: '查看第6张' }).waitFor();
    const film = { name: 'cake.webm', mimeType: 'video/webm', buffer: Buffer.from(await recordFilm(page), 'base64') };
    await choose(page, '添加视频', [film]);
    await page.getByRole('button', { name: '移除视频' }).waitFor();
    await press(page, '保存');
    await page.getByText('操作成功').waitFor();

    const { images, video } = goods();
    expect(new Set(images.map(({ url }) => url)).size).toBe(6);
    expect(video?.url).toMatch(/object-storage\/films\//);
    const [stored] = backOffice.requests.filter(({ path }) => path.endsWith('object-storage'));
    expect(stored!.headers).not.toHaveProperty('authorization');
  }));

test('a variant exists once although its save had no reply, and a page of the web survives a new price', () =>
  withApp(async (app) => {
    const { page } = app;
    const goods = await openGoods(app);
    goods().detail = '<h1>made on the web</h1>';
    await page.getByRole('tab', { name: '规格' }).click();
    await press(page, '添加规格');
    await page.getByLabel('规格名').last().fill('礼盒');
    await page.getByLabel('标准售价').last().fill('88.5');
    await loseReply(page, 'quorix.zorvane.business.productnew.save');
    await press(page, '保存');
    await answer(page, '网络连接异常');
    await page.getByLabel('标准售价').first().fill('9.9');
    await press(page, '保存');
    await answer(page, '上次操作未收到回复');
    await page.getByText('操作成功').waitFor();

    const { variants, detail } = goods();
    expect(variants.filter(({ name }) => name === '礼盒')).toMatchObject([{ std_price: 88.5 }]);
    expect(variants[0]).toMatchObject({ std_price: 9.9 });
    expect(detail).toBe('<h1>made on the web</h1>');
  }));
