import type { Page } from 'playwright-core';
import type { BackOffice } from '#backoffice/backOffice';
import { complete } from '#backoffice/documentFields';
import type { Fields } from '#backoffice/documents';
import { answer, openTile, press, scan } from '#test/browser/hands';
import { otherDevice, signIn, withApp } from '#test/browser/openApp';

const SHOP = '13800000005';
const CENTRE = '13800000006';

/** Returns a function that tells how the stock of both sides has changed, by product. */
function watchStock({ world }: BackOffice, lines: Fields[], ...storehouses: number[]) {
  const now = () =>
    lines.map(({ itemNum }) => storehouses.map((storehouse) => world.stock.get(`${storehouse}/${itemNum}`) ?? 0));
  const before = now();
  return () => now().map((there, i) => there.map((stock, side) => stock - before[i]![side]!));
}

/** A transfer of two goods that waits to be audited. */
function prepare({ world }: BackOffice, outBranchNum: number, branchNum: number) {
  const goods = world.goods.filter(({ itemCostMode, posItemGrades }) => itemCostMode !== '手工指定' && !posItemGrades);
  const details = goods.slice(0, 2).map(({ itemNum, itemTransferUnit, itemTransferRate = 1 }) => ({
    itemNum,
    itemUseUnit: itemTransferUnit,
    itemUseRate: itemTransferRate,
    itemUseQty: 2,
    itemQty: 2 * itemTransferRate,
    itemPrice: 1,
    itemUsePrice: itemTransferRate,
  }));
  const transfers = world.documents('transferOut');
  const storehouseNum = outBranchNum * 10 + 1;
  const { orderFid } = transfers.save(complete({ outBranchNum, branchNum, storehouseNum, details }, world));
  return { orderFid: orderFid as string, lines: transfers.read(orderFid).details as Fields[], transfers };
}

/** Sends the prepared transfer from the centre. */
async function send(page: Page, orderFid: string): Promise<void> {
  await openTile(page, '调出单');
  await page.getByText(orderFid).click();
  await press(page, '审核');
  await answer(page, '请确认是否审核调出单?');
  await page.getByText('操作成功').waitFor();
}

test('a shop counts what it sends; another one gets less of it, and counts again', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const { world } = backOffice;
    world.accounts.push({
      ...world.accounts.find(({ userCode }) => userCode === SHOP)!,
      userCode: '13800000012',
      userId: 7012,
      name: '小吴',
      branchNums: [12],
    });
    const { orderFid, lines, transfers } = prepare(backOffice, 11, 12);
    const [first, second] = lines as [Fields, Fields];
    const change = watchStock(backOffice, lines, 111, 121);

    await signIn(page, SHOP);
    await openTile(page, '调出单复核');
    await page.getByText(orderFid).click();
    await page.getByText('未复核(2)').waitFor();
    await scan(page, first.itemBarcode);
    await page.getByText('未复核(2)').waitFor();
    await scan(page, first.itemBarcode);
    await page.getByRole('checkbox', { name: second.itemName }).click();
    await press(page, '审核');
    await answer(page, '确认审核?');
    await page.getByText('操作成功').waitFor();

    const other = await otherDevice(page);
    await signIn(other, '13800000012');
    await other.getByText('调拨收货').first().click();
    await other.getByText(orderFid).click();
    await other.getByRole('checkbox', { name: first.itemName }).click();
    await press(other, `修改${second.itemName}`);
    await other.getByLabel('实收数量').fill('1');
    await press(other, '确定');
    await press(other, '审核');
    await answer(other, '存在未收货商品，是否继续');
    await press(other, '返回首页');

    expect(change()).toEqual([
      [-first.itemQty, first.itemQty],
      [-second.itemQty, second.itemQty / 2],
    ]);
    expect(transfers.read(orderFid).outOrderInState).toBe('部分调入');

    await openTile(other, '调入单复核');
    await other.getByText(orderFid).click();
    await other.getByText(/^未复核\(/).waitFor();
    await scan(other, second.itemBarcode);
    await press(other, '保存');
    await answer(other, '当前存在未复核完成的商品，是否确认保存?');
    await other.getByText('操作成功').waitFor();
    const arrived = world.documents('transferIn').find({ refOrderFid: orderFid });
    expect(arrived).toMatchObject([{ inOrderCheckState: '部分复核' }]);
    expect(complaints).toEqual([]);
  }));

test('what the centre delivers is received as its transfer-in order, and signed for', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const { orderFid, lines } = prepare(backOffice, 2, 11);
    const change = watchStock(backOffice, lines, 21, 111);
    await signIn(page, CENTRE, '10002');
    await send(page, orderFid);

    const shop = await otherDevice(page);
    await signIn(shop, SHOP, '10002');
    await shop.getByText('调拨收货').first().click();
    await shop.getByRole('tab', { name: '调入单' }).click();
    await shop.getByText(orderFid).click();
    await shop.getByRole('checkbox', { name: '全选' }).click();
    await answer(shop, '确认全选收货吗?');
    await press(shop, '审核');
    await answer(shop, '请确认是否审核调入单?');

    const paper = (await shop.getByLabel('在此处签名').boundingBox())!;
    // An empty field isn't accepted as a signature.
    await press(shop, '确认');
    await shop.mouse.move(paper.x + 60, paper.y + 80);
    await shop.mouse.down();
    for (const [x, y] of [
      [120, 160],
      [180, 70],
      [240, 150],
    ] as const)
      await shop.mouse.move(paper.x + x, paper.y + y, { steps: 5 });
    await shop.mouse.up();
    await press(shop, '确认');
    await shop.getByText('操作成功').waitFor();

    expect(change()).toEqual(lines.map(({ itemQty }) => [-itemQty, itemQty]));
    const [received] = backOffice.world.documents('transferIn').find({ refOrderFid: orderFid });
    expect(backOffice.world.pictures).toMatchObject([
      { kind: 'in_order_sign_image', refBill: received!.orderFid, systemImageUrl: expect.stringMatching(/.{500}/) },
    ]);
    expect(complaints).toEqual([]);
  }));

test('the goods under a label of the warehouse are received at once', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const { orderFid, lines } = prepare(backOffice, 2, 11);
    const change = watchStock(backOffice, lines, 21, 111);
    await signIn(page, CENTRE);
    await send(page, orderFid);

    const shop = await otherDevice(page);
    await signIn(shop, SHOP);
    await shop.getByText('调拨收货').first().click();
    await shop.getByText('批量选择').waitFor();
    await scan(shop, orderFid.replace('MO', 'WMS'));
    await shop.getByText(lines[0]!.itemName).waitFor();
    await press(shop, '确认');
    await shop.getByText('操作成功').waitFor();
    expect(change()).toEqual(lines.map(({ itemQty }) => [-itemQty, itemQty]));
    expect(complaints).toEqual([]);
  }));
