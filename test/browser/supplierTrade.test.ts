import { addPicture, answer, connectScale, openTile, press, scan, waitForWeight } from '#test/browser/hands';
import { otherDevice, signIn, withApp } from '#test/browser/openApp';

const CENTRE = '13800000006';
const STORE = '13800000005';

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

test('a centre orders for a store, which receives the goods by their weight', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const goods = backOffice.world.goods.find(
      ({ itemUnit, itemCostMode, itemType }) =>
        itemUnit === '公斤' && !itemCostMode?.includes('手工') && itemType === 1,
    )!;
    const store = await otherDevice(page);
    const connected = signIn(store, STORE).then(() => connectScale(store));
    await signIn(page, CENTRE);
    await openTile(page, '供应商直送单');
    await press(page, '新建供应商直送单');
    await press(page, /^供应商/);
    await page.getByText('山东果品合作社').last().click();
    await press(page, /^收货门店/);
    await page.getByText('人民路店').last().click();
    await press(page, '确定');
    await page
      .getByText(/^商品代码/)
      .first()
      .waitFor();
    await scan(page, goods.itemBarcode!);
    await page.getByLabel(/^数量/).fill('2');
    await press(page, '确定');
    await press(page, '清单');
    await press(page, '审核');
    await answer(page, '请确认是否审核供应商直送单?');
    await page.getByText('提交成功').waitFor();

    const deliveries = backOffice.world.documents('delivery');
    const { orderFid } = deliveries.find({ limit: 1 })[0]!;
    await connected;
    for (let i = 0; i < 2; i += 1) await store.goBack();
    await openTile(store, '供应商直送单');
    await store.getByText(orderFid).click();
    await press(store, goods.itemName);
    await waitForWeight(store);
    await press(store, '确定');
    await press(store, '确认收货');
    await answer(store, '品项数1，确认品项1，确认收货吗？');
    await store.getByText('提交成功').waitFor();
    expect(deliveries.read(orderFid)).toMatchObject({
      orderState: 3,
      details: [{ itemNum: goods.itemNum, itemBranchReceivedQty: 1.234 }],
    });
    expect(complaints).toEqual([]);
  }));
