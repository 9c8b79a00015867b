import { readFileSync } from 'node:fs';
import type { Locator, Page } from 'playwright-core';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { letTimePass, press } from '#test/browser/hands';

/** Chooses the printer and the layout of labels. Begins and ends on the settings. */
export async function chooseLabelPrinter(page: Page): Promise<void> {
  await press(page, '标签打印机');
  await press(page, /^打印机连接/);
  for (const name of ['小票打印机', '标签打印机']) {
    await letTimePass(page);
    await press(page, '搜索');
    await page.getByRole('radio', { name }).waitFor();
  }
  await page.getByRole('radio', { name: '标签打印机' }).click();
  await page.getByRole('radio', { name: '标签打印机', checked: true }).waitFor();
  await press(page, '返回');
  await chooseOption(page, /^便携价签打印/, '标准价签');
  await press(page, '返回');
}

/** Chooses tags that the back office draws and the system prints. Begins and ends on the settings. */
export async function choosePrintedPages(page: Page): Promise<void> {
  await press(page, '标签打印机');
  await chooseOption(page, /^默认价签打印方式/, '网页价签打印');
  await chooseOption(page, /^网页价签打印/, '网页价签');
  await press(page, '返回');
}

async function chooseOption(page: Page, row: RegExp, option: string): Promise<void> {
  await press(page, row);
  await page.getByText(option, { exact: true }).last().click();
  await press(page, '确定');
}

/** Opens the page with all print jobs, the newest first. */
export async function openPaper(page: Page, url: string): Promise<Page> {
  const paper = await page.context().newPage();
  await paper.setViewportSize({ width: 700, height: 900 });
  await paper.goto(`${url}/printer`);
  return paper;
}

/** Reads the barcode on each tag. */
export async function readTags(tags: Locator): Promise<string[]> {
  prepareZXingModule({
    overrides: {
      wasmBinary: new Uint8Array(readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'))).buffer,
    },
  });
  const read: string[] = [];
  for (const tag of await tags.all()) {
    const [code] = await readBarcodes(new Uint8Array(await tag.screenshot()), { formats: ['Code128', 'EAN13'] });
    read.push(code?.text ?? '');
  }
  return read;
}
