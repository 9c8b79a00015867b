import type { Page } from 'playwright-core';
import { goods } from '#backoffice/seed/goods';
import { answer, loseReply, openTile, press, waitUntil } from '#test/browser/hands';
import { chooseLabelPrinter, choosePrintedPages, openPaper, readTags } from '#test/browser/labels';
import { type OpenedApp, signIn, withApp } from '#test/browser/openApp';

const barcodes = goods
  .filter(({ itemType, itemWeightFlag }) => itemType === 1 && !itemWeightFlag)
  .map(({ itemBarcode }) => itemBarcode!);

/** Types several codes like a reader, one right after the other. */
const scanAll = (page: Page, codes: string[]) =>
  page.evaluate(async (all) => {
    for (const code of all) {
      for (const key of [...code, 'Enter'])
        document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
      await new Promise((resolve) => setTimeout(resolve, 150));
    }
  }, codes);

/** Scans goods for a new request, which is saved and audited although both replies are lost, and opens it. */
async function askForTags({ page, backOffice }: OpenedApp, setUp: (page: Page) => Promise<void>, codes: string[]) {
  await signIn(page);
  await page.getByRole('tab', { name: '设置' }).click();
  await page.getByRole('switch', { name: '扫码录入单据' }).click();
  await setUp(page);
  await openTile(page, '价签申请');
  await press(page, '价签申请');
  await page.getByText('应用模版').waitFor();
  const requests = backOffice.world.documents('priceTagRequest');
  const before = requests.count;
  await scanAll(page, codes);
  await press(page, '提交');
  await loseReply(page, 'quorix.retail.business.pricetagrequest.save');
  await answer(page, '是否确认提交价签申请单?');
  await answer(page, '网络连接异常');
  await press(page, '提交');
  await loseReply(page, 'quorix.retail.business.pricetagrequest.audit');
  await press(page, '审核');
  await press(page, /^价签申请单JQ/);
  await press(page, '打印价签');
  expect(requests.count).toBe(before + 1);
}

const serious = (complaints: string[]) => complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'));

test('forty tags are scanned without a pause, asked for once, audited and printed', () =>
  withApp(async (app) => {
    const { page, url, jobs, complaints } = app;
    const codes = barcodes.slice(0, 40);
    await askForTags(app, chooseLabelPrinter, codes);
    await answer(page, '请确认是否打印?');
    await waitUntil(() => jobs.length > 0);
    await page.getByText('已打印').last().waitFor();
    expect(jobs).toHaveLength(1);
    expect(await readTags((await openPaper(page, url)).locator('svg.label'))).toEqual(codes);
    expect(serious(complaints)).toEqual([]);
  }));

test('ten tags that the back office draws leave by the system’s printer, and its report isn’t lost with a reply', () =>
  withApp(async (app) => {
    const { page, url, jobs, complaints } = app;
    const codes = barcodes.slice(0, 10);
    await askForTags(app, choosePrintedPages, codes);
    await loseReply(page, 'quorix.retail.business.pricetagrequest.print');
    await answer(page, '价签是否已全部打印?', '已打印');
    await page.getByText('已打印').last().waitFor();
    expect(jobs).toHaveLength(1);
    const paper = await openPaper(page, url);
    // Scripts can't run in the frame of a printed page, so its content is opened as a page.
    await paper.setContent((await paper.locator('iframe').getAttribute('srcdoc'))!);
    expect(await readTags(paper.locator('#print-sheet img'))).toEqual(codes);
    expect(serious(complaints)).toEqual([]);
  }));
