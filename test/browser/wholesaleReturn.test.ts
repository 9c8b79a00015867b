import type { Fields } from '#backoffice/documents';
import {
  answer,
  choosePrinter,
  connectScale,
  openTile,
  press,
  scan,
  waitForWeight,
  waitUntil,
} from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

test('goods come back from a client by scan and scale, and the paper says so', () =>
  withApp(async ({ page, backOffice, jobs, complaints }) => {
    const { world } = backOffice;
    const weighed = world.goods.find(
      ({ itemUnit, itemCostMode, itemType }) =>
        itemUnit === '公斤' && !itemCostMode?.includes('手工') && itemType === 1,
    )!;
    const byLot = world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
    await signIn(page);
    await choosePrinter(page);
    await connectScale(page);
    for (let i = 0; i < 2; i += 1) await page.goBack();
    await openTile(page, '批发退货');
    await press(page, /^客户/);
    await press(page, /^李记餐饮 /);
    await press(page, '确定');
    await page.waitForURL('**/whs/wholesale-back/goods');

    await scan(page, weighed.itemBarcode!);
    await waitForWeight(page);
    await press(page, '确定');
    await page.waitForURL('**/whs/wholesale-back/goods');
    await press(page, '返回');
    await page.getByText(/^最近操作时间：\d{4}-/).click();
    // Goods managed by lot ask for their lot before their line opens.
    await scan(page, byLot.itemBarcode!);
    await page.getByRole('dialog', { name: '选择批次' }).getByRole('button', { name: /\d{6}/ }).first().click();
    await page.waitForURL('**/whs/wholesale-back/edit');
    // Typing replaces the weight.
    await waitForWeight(page);
    await page.getByLabel('退货数量').fill('2');
    await press(page, '确定');
    await press(page, '清单');
    await press(page, '审核');
    await answer(page, '请确认是否审核退货单?');
    await page.getByText('操作成功').waitFor();

    const returns = world.documents('saleReturn');
    const saved: Fields = returns.read(returns.find({ limit: 1 })[0]!.orderFid);
    expect(saved).toMatchObject({
      clientFid: 'C001',
      state: { stateCode: 3 },
      details: [
        { itemNum: weighed.itemNum, itemQty: 1.234 },
        { itemNum: byLot.itemNum, itemUseQty: 2 },
      ],
    });
    expect(saved.details[1].itemLotNumber).toBeTruthy();

    await press(page, '打印');
    await answer(page, '请确认是否打印？');
    await waitUntil(() => jobs.length > 0);
    const paper = new TextDecoder('gbk').decode(jobs[0]!.bytes);
    for (const text of ['批发退货单', saved.orderFid, '李记餐饮', weighed.itemName]) expect(paper).toContain(text);
    expect(complaints).toEqual([]);
  }));
