import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { goods } from '#backoffice/seed/goods';
import { answer, loseReply, openTile, press, waitUntil } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const wanted = goods.filter(({ itemType, itemWeightFlag }) => itemType === 1 && !itemWeightFlag).slice(0, 40);
const codes = wanted.map(({ itemBarcode }) => itemBarcode!);

/** Chooses the printer of labels and what they look like, and has documents begin with scans. */
async function setUp(page: Page): Promise<void> {
  await page.getByRole('tab', { name: '设置' }).click();
  await page.getByRole('switch', { name: '扫码录入单据' }).click();
  await press(page, '标签打印机');
  await press(page, /^打印机连接/);
  for (const name of ['小票打印机', '标签打印机']) {
    await press(page, '搜索');
    await page.getByRole('radio', { name }).waitFor();
    // A second press at once would count as a double tap.
    await page.waitForTimeout(300);
  }
  await page.getByRole('radio', { name: '标签打印机' }).click();
  await page.getByRole('radio', { name: '标签打印机', checked: true }).waitFor();
  await press(page, '返回');
  await press(page, /^便携价签打印/);
  await page.getByText('标准价签').last().click();
  await press(page, '确定');
  await press(page, '返回');
}

/** A reader types its codes one after the other, as fast as a hand pulls the trigger. */
const scanAll = (page: Page) =>
  page.evaluate(async (all) => {
    for (const code of all) {
      for (const key of [...code, 'Enter'])
        document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
      await new Promise((resolve) => setTimeout(resolve, 150));
    }
  }, codes);

/** What a reader sees on the labels that have come out of the printer. */
async function readLabels(page: Page, url: string): Promise<string[]> {
  prepareZXingModule({
    overrides: {
      wasmBinary: new Uint8Array(readFileSync(require.resolve('zxing-wasm/reader/zxing_reader.wasm'))).buffer,
    },
  });
  const paper = await page.context().newPage();
  await paper.setViewportSize({ width: 700, height: 900 });
  await paper.goto(`${url}/printer`);
  const read: string[] = [];
  for (const label of await paper.locator('svg.label').all()) {
    const [code] = await readBarcodes(new Uint8Array(await label.screenshot()), { formats: ['Code128'] });
    read.push(code?.text ?? '');
  }
  return read;
}

test('forty tags are scanned without a pause, asked for once, audited and printed', () =>
  withApp(async ({ page, url, jobs, backOffice, complaints }) => {
    await signIn(page);
    await setUp(page);
    await openTile(page, '价签申请');
    await press(page, '价签申请');
    await page.getByText('应用模版').waitFor();
    const before = backOffice.world.documents('priceTagRequest').count;
    await scanAll(page);
    await press(page, '提交');
    await loseReply(page, 'quorix.retail.business.pricetagrequest.save');
    await answer(page, '是否确认提交价签申请单?');
    await answer(page, '网络连接异常');
    await press(page, '提交');
    await loseReply(page, 'quorix.retail.business.pricetagrequest.audit');
    await press(page, '审核');
    await answer(page, '网络连接异常', '审核');
    await press(page, /^价签申请单JQ/);
    await press(page, '打印价签');
    await answer(page, '请确认是否打印?');
    await waitUntil(() => jobs.length > 0);
    await page.getByText('已打印').last().waitFor();
    expect(backOffice.world.documents('priceTagRequest').count).toBe(before + 1);
    expect(jobs).toHaveLength(1);
    expect(await readLabels(page, url)).toEqual(codes);
    expect(complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'))).toEqual([]);
  }));
