import { answer, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('goods are ordered by hand and by scan, audited below the minimum, found in the list and shared as a PDF', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openTile(page, '采购订货');
    await press(page, /^供应商/);
    await press(page, '山东果品合作社');
    await press(page, '确定');
    await page.waitForURL('**/vio/purchase-order/goods');
    await page.getByRole('button', { name: '添加' }).first().click();

    const scanned = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('香梨'))!;
    await scan(page, scanned.itemBarcode!);
    await page.waitForURL('**/vio/purchase-order/edit');
    await page.getByLabel('订货数量').fill('2');
    await press(page, '确定');
    await page.waitForURL('**/vio/purchase-order/goods');

    await press(page, '清单');
    await press(page, '审核');
    await answer(page, '小于最小订货金额[500]元');
    await page.getByText('提交成功').waitFor();
    const purchases = backOffice.world.documents('purchase');
    const { orderFid } = purchases.find({ orderState: 2 })[0]!;
    expect(purchases.read(orderFid)).toMatchObject({
      supplierNum: 101,
      orderAuditor: '陈晨',
      details: [{ itemUseQty: 1 }, { itemNum: scanned.itemNum, itemUseQty: 2 }],
    });

    await press(page, '返回首页');
    await openTile(page, '采购订单');
    await press(page, new RegExp(orderFid));
    await page.getByText('功能', { exact: true }).click();
    const made = page.waitForResponse(/purchaseorder\.multiprint/);
    await page.getByText('下载分享').click();
    await page.getByText('单据表格下载成功').waitFor();
    const { data: address } = await (await made).json();
    const pdf = await page.request.get(address);
    expect(pdf.headers()['content-type']).toBe('application/pdf');
    expect(address).toContain(orderFid);
    expect(complaints).toEqual([]);
  }));
