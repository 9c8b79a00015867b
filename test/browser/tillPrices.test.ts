import type { Page } from 'playwright-core';
import { answer, loseReply, openTile, press, scan } from '#test/browser/hands';
import { chooseLabelPrinter, openPaper } from '#test/browser/labels';
import { otherDevice, signIn, withApp } from '#test/browser/openApp';

const SHOP = '13800000005';

/** Requests the tag of a product as a shop, and prints it. */
async function printTag(page: Page, name: string): Promise<void> {
  await signIn(page, SHOP);
  await page.getByRole('tab', { name: '设置' }).click();
  await chooseLabelPrinter(page);
  await openTile(page, '价签申请');
  await press(page, '价签申请');
  await press(page, '搜索');
  await page.getByPlaceholder('输入商品名称').fill(name);
  await press(page, name);
  await press(page, '确定');
  await press(page, '返回');
  await press(page, '清单');
  await press(page, '提交');
  await answer(page, '是否确认提交价签申请单?');
  await answer(page, '保存成功！是否需要审核单据？', '审核');
  await press(page, /^价签申请单JQ/);
  await press(page, '打印价签');
  await answer(page, '请确认是否打印?');
  await page.getByText('已打印').last().waitFor();
}

test('one new price for two shops, from the goods to the tag on the shelf, with two replies lost', () =>
  withApp(async ({ page, url, backOffice, complaints }) => {
    const { goods, documents } = backOffice.world;
    const milk = goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
    const adjustments = documents('tillPriceAdjustment');
    const before = adjustments.count;
    await signIn(page);
    await openTile(page, '商品调价');
    await press(page, '新增调价单');
    await press(page, /^应用门店/);
    for (const name of ['人民路店', '大学城店']) await page.getByRole('checkbox', { name }).last().click();
    await press(page, '确定');
    await press(page, '确定');
    await page.getByText(/^规格/).first().waitFor();
    await scan(page, milk.itemBarcode!);
    await page.getByLabel('标准售价').fill('6.5');
    await press(page, '确定');
    await press(page, '清单');

    const audit = async () => {
      await press(page, '审核');
      await answer(page, '将调整2家门店的标准售价');
    };
    await loseReply(page, '*priceadjustment.save');
    await audit();
    await answer(page, '网络连接异常');
    await loseReply(page, '*priceadjustment.audit');
    await audit();
    await answer(page, '审核成功', '应用并广播');
    await page.getByText('操作成功').waitFor();

    expect(adjustments.count).toBe(before + 1);
    const saved = adjustments.read(adjustments.find({ limit: 1 })[0]!.orderFid);
    expect(saved).toMatchObject({ orderState: 3, appliedBranch: [11, 21], level: ['LEVEL_1'] });
    expect(saved.details).toEqual([
      { itemNum: milk.itemNum, regularPrice: 6.5, oriRegularPrice: milk.itemBranchSalePrice },
    ]);

    // Only these shops have the new price.
    await press(page, '继续操作');
    await press(page, '新增调价单');
    await press(page, /^应用门店/);
    await page.getByRole('checkbox', { name: '湖滨店' }).last().click();
    await press(page, '确定');
    await press(page, '确定');
    await page.getByText(/^规格/).first().waitFor();
    await scan(page, milk.itemBarcode!);
    await press(page, '其他门店售价');
    await page.getByText('售价4').first().waitFor();
    const prices = await page
      .getByText(/^¥[\d.]+\/盒$/)
      .filter({ visible: true })
      .allTextContents();
    expect(prices).toEqual(['¥6.50/盒', `¥${milk.itemBranchSalePrice!.toFixed(2)}/盒`, '¥6.50/盒']);

    const shop = await otherDevice(page);
    await printTag(shop, milk.itemName);
    const tag = (await openPaper(shop, url)).locator('svg.label');
    await tag.getByText('6.5').waitFor();
    expect(await tag.textContent()).toContain(milk.itemName);
    expect(complaints.filter((text) => !text.includes('Failed to load resource'))).toEqual([]);
  }));
