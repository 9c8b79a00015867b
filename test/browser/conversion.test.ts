import { answer, openTile, press, scan } from '#test/browser/hands';
import { otherDevice, signIn, withApp } from '#test/browser/openApp';

const HEAD_OFFICE = '13800000000';
const SHOP = '13800000005';
const CENTRE = '13800000006';

test('a shop asks to send goods back, and the centre takes them in', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const goods = backOffice.world.goods.find(
      ({ itemCostMode, itemType }) => !itemCostMode?.includes('手工') && itemType === 1,
    )!;
    await signIn(page, SHOP);
    await openTile(page, '内部申请');
    await press(page, '新增申请');
    await press(page, /^申请类型/);
    await page.getByText('退货申请').last().click();
    await press(page, '确定');
    await press(page, /^退货原因/);
    await page.getByText('滞销').last().click();
    await press(page, '确定');
    await press(page, '确定');
    await page
      .getByText(/条码：/)
      .first()
      .waitFor();
    await scan(page, goods.itemBarcode!);
    await press(page, '清单');
    await press(page, '审核');
    await answer(page, '请确认是否审核申请单?');
    await page.getByText('操作成功').waitFor();

    const [saved] = backOffice.world.documents('innerApply').find({ limit: 1 }, () => true);
    const centre = await otherDevice(page);
    await signIn(centre, CENTRE);
    await openTile(centre, '内部申请单');
    await centre.getByText(saved!.orderFid).waitFor();
    await scan(centre, saved!.orderFid);
    await centre.getByText('批复：1').waitFor();
    await press(centre, '批复');
    await centre.getByText('城南配送中心主仓库').last().click();
    await answer(centre, '请确认是否批复申请单?');
    await centre.getByText('操作成功').waitFor();
    expect(backOffice.world.documents('innerApply').read(saved!.orderFid)).toMatchObject({ orderState: 15 });
    expect(complaints).toEqual([]);
  }));

test('a kit is taken apart, and the cents that are left over go to its last part', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    // The parts cost less than when the kit was made.
    backOffice.world.goods.find(({ itemName }) => itemName.startsWith('水果礼盒'))!.itemInventoryCostPrice = 60.94;
    await signIn(page, HEAD_OFFICE);
    await openTile(page, '组合拆分');
    await press(page, '新增');
    await page.getByText('操作方式').click();
    await page.getByText('拆分').last().click();
    await press(page, '确定');
    await press(page, '选择商品');
    await page.getByPlaceholder(/输入商品名称/).fill('水果礼盒');
    await press(page, /水果礼盒/);
    await press(page, '确定');
    await press(page, '审核');
    await answer(page, '是否重新计算');
    await press(page, '审核');
    await answer(page, '请确认是否审核单据?');
    await page.getByText('操作成功').waitFor();
    const split = backOffice.world.documents('assembleSplit');
    const saved = split.read(split.find({ limit: 1 }, () => true)[0]!.orderFid);
    const cents = ({ itemUsePrice, itemUseQty }: { itemUsePrice: number; itemUseQty: number }) =>
      Math.round(itemUsePrice * itemUseQty * 100);
    const shared = saved.details.reduce(
      (sum: number, line: { itemUsePrice: number; itemUseQty: number }) => sum + cents(line),
      0,
    );
    expect(shared).toBe(Math.round(saved.assembleSplitPrice * 100));
    expect(complaints).toEqual([]);
  }));

test('a branch takes in what it has made from a scan', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const goods = backOffice.world.goods.find(({ itemManufactureFlag }) => itemManufactureFlag)!;
    await signIn(page, HEAD_OFFICE);
    await openTile(page, '门店加工');
    await press(page, '新增加工入库');
    await page.getByText('入库时间').click();
    await press(page, '确定');
    await press(page, '确定');
    await page.getByText(/^条码/).first().waitFor();
    await scan(page, goods.itemBarcode!);
    await page.getByLabel(/^数量/).fill('3');
    await press(page, '确定');
    await press(page, '清单');
    await press(page, '审核');
    await answer(page, '请确认是否审核单据?');
    await page.getByText('提交成功').waitFor();
    const processed = backOffice.world.documents('branchProcess');
    const saved = processed.read(processed.find({ limit: 1 }, () => true)[0]!.orderFid);
    expect(saved).toMatchObject({ orderState: 2, details: [{ itemNum: goods.itemNum, itemUseQty: 3 }] });
    expect(complaints).toEqual([]);
  }));
