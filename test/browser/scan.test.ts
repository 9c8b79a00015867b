import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { prepareZXingModule, type WriterOptions, writeBarcode } from 'zxing-wasm/writer';
import { signIn, withApp } from '#test/browser/openApp';
import { openRoute } from '#test/browser/openRoute';

const folder = mkdtempSync(join(tmpdir(), 'scan-'));
afterAll(() => rmSync(folder, { recursive: true }));

const draw = async (text: string, format: WriterOptions['format']) => {
  const wasm = readFileSync(require.resolve('zxing-wasm/writer/zxing_writer.wasm'));
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(wasm).buffer } });
  return writeBarcode(text, { format, scale: 3 });
};

const [WIDTH, HEIGHT] = [640, 480];

/** Makes a film with a still barcode, which the browser plays instead of its camera. */
async function film(text: string, format: WriterOptions['format']): Promise<string> {
  const { symbol } = await draw(text, format);
  const scale = Math.floor(Math.min((WIDTH * 0.8) / symbol.width, (HEIGHT * 0.8) / symbol.height));
  const [left, top] = [(WIDTH - symbol.width * scale) >> 1, (HEIGHT - symbol.height * scale) >> 1];
  const light = Buffer.alloc(WIDTH * HEIGHT, 235);
  for (let y = 0; y < symbol.height * scale; y++)
    for (let x = 0; x < symbol.width * scale; x++)
      light[(top + y) * WIDTH + left + x] = symbol.data[Math.floor(y / scale) * symbol.width + Math.floor(x / scale)]!;
  const colours = Buffer.alloc((WIDTH * HEIGHT) / 2, 128);
  const frame = Buffer.concat([Buffer.from('FRAME\n'), light, colours]);
  const path = join(folder, `${text}.y4m`);
  writeFileSync(
    path,
    Buffer.concat([Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420jpeg\n`), frame, frame]),
  );
  return path;
}

const camera = (path: string) => [
  '--use-fake-ui-for-media-stream',
  '--use-fake-device-for-media-stream',
  `--use-file-for-fake-video-capture=${path}`,
];

test.each([
  ['6901234567892', 'EAN13', '6901234567892'],
  ['0012345678905', 'EAN13', '012345678905'],
  ['SHELF+A1', 'Code39Std', 'SHELF+A1'],
  ['DRIVER-17', 'QRCode', 'DRIVER-17'],
] as const)('the camera reads %s (%s) once and closes', async (text, format, code) =>
  withApp(
    async ({ page, complaints }) => {
      await signIn(page);
      await page.waitForURL('**/homepage/index');
      await openRoute(page, 'common/scan', 'onBarCodeRead');
      await page.waitForFunction(() => window.handedBack.length > 0);
      await page.waitForURL('**/homepage/index');
      await page.locator('video').waitFor({ state: 'detached' });
      expect(await page.evaluate(() => window.handedBack)).toEqual([code]);
      expect(complaints).toEqual([]);
    },
    undefined,
    camera(await film(text, format)),
  ),
);

test('without a camera a picture of the code does as well', () =>
  withApp(async ({ page }) => {
    await signIn(page);
    await page.waitForURL('**/homepage/index');
    await openRoute(page, 'common/scan', 'onBarCodeRead');
    const choosing = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: '选择条码图片' }).click();
    const { image } = await draw('CASE 42', 'Code128');
    const buffer = Buffer.from(await image!.arrayBuffer());
    await (await choosing).setFiles({ name: 'code.png', mimeType: 'image/png', buffer });
    await page.waitForFunction(() => window.handedBack.length > 0);
    expect(await page.evaluate(() => window.handedBack)).toEqual(['CASE 42']);
  }));
