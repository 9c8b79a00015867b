import type { Page } from 'playwright-core';
import { answer, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const CENTRE = '13800000006';
const DOT = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

async function addPicture(page: Page): Promise<void> {
  await press(page, '添加图片');
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('从相册中选择').click();
  await (await choosing).setFiles([{ name: 'deal.png', mimeType: 'image/png', buffer: Buffer.from(DOT, 'base64') }]);
  await page.getByRole('button', { name: '查看第1张' }).waitFor();
  await press(page, '确定');
}

test('a new price is agreed with a supplier; a picture that is refused at first arrives with the next press', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const goods = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
    await signIn(page, CENTRE);
    await openTile(page, '供应商调价');
    await press(page, '新增');
    await press(page, /^供应商/);
    await page.getByText('晨光乳业').last().click();
    await press(page, '确定');
    await page.getByText(/^条码/).first().waitFor();
    await scan(page, goods.itemBarcode!);
    await page.getByLabel(/^约定价格/).fill('5.5');
    await press(page, '确定');
    await press(page, '清单');
    await press(page, /^附件/);
    await addPicture(page);

    await page.route('**/systemImageUploads', (route) => route.abort(), { times: 1 });
    await press(page, '保存');
    await answer(page, '请确认是否保存供应商调价单?');
    await answer(page, '单据已保存，但图片上传失败，请重试');
    await press(page, '保存');
    await page.getByText('操作成功').waitFor();

    const adjustments = backOffice.world.documents('priceAdjustment');
    const [saved, before] = adjustments.find({ limit: 2 });
    expect(before!.orderCreateTime < saved!.orderCreateTime).toBe(true);
    expect(adjustments.read(saved!.orderFid).details).toMatchObject([
      { itemNum: goods.itemNum, adjustmentDetailUsePrice: 5.5 },
    ]);
    expect(backOffice.world.pictures.filter(({ refBill }) => refBill === saved!.orderFid)).toHaveLength(1);
    expect(complaints.filter((text) => !text.includes('Failed to load resource'))).toEqual([]);
  }));
