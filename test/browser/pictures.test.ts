import type { Page } from 'playwright-core';
import { signIn, withApp } from '#test/browser/openApp';
import { openRoute } from '#test/browser/openRoute';

/** A picture of the given size, as a PNG file. */
async function draw(page: Page, width: number, height: number) {
  const address = await page.evaluate(
    (size) => {
      const canvas = Object.assign(document.createElement('canvas'), size);
      const context = canvas.getContext('2d')!;
      context.fillStyle = '#4C9673';
      context.fillRect(0, 0, size.width, size.height / 2);
      return canvas.toDataURL();
    },
    { width, height },
  );
  return { name: 'shelf.png', mimeType: 'image/png', buffer: Buffer.from(address.split(',')[1]!, 'base64') };
}

test('chosen pictures are scaled, shown and handed back', () =>
  withApp(async ({ page, complaints }) => {
    await signIn(page);
    await page.waitForURL('**/homepage/index');
    await openRoute(page, 'common/upload-images', 'onChange', { images: [] });
    await page.getByRole('button', { name: '添加图片' }).click();
    const choosing = page.waitForEvent('filechooser');
    await page.getByText('从相册中选择').click();
    await (await choosing).setFiles([await draw(page, 3000, 2000), await draw(page, 300, 200)]);
    await page.getByRole('button', { name: '查看第2张' }).waitFor();
    await page.getByRole('button', { name: '确定' }).click();
    await page.waitForURL('**/homepage/index');

    const [images] = (await page.evaluate(() => window.handedBack)) as [{ url: string; local: object }[]];
    expect(images.map(({ local }) => local)).toEqual([
      expect.objectContaining({ width: 1080, height: 720, mime: 'image/png' }),
      expect.objectContaining({ width: 300, height: 200, mime: 'image/png' }),
    ]);
    const stored = await page.evaluate(
      (url) =>
        fetch(url)
          .then((file) => file.blob())
          .then(({ type }) => type),
      images[0]!.url,
    );
    expect(stored).toBe('image/png');
    expect(complaints).toEqual([]);
  }));
