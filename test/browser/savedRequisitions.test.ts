import type { BackOffice } from '#backoffice/backOffice';
import { answer, loseReply, openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const SHOP = '13800000005';

/** Adds a requisition of the shop that waits for its audit. */
function add({ world }: BackOffice, lines: readonly object[]): string {
  const [item] = world.goods.filter(({ itemName }) => itemName.startsWith('洗发水'));
  const details = [{ itemNum: item!.itemNum, itemName: item!.itemName, itemUseQty: 2 }, ...lines];
  return world.documents('request').add({ branchNum: 11, branchName: '人民路店', outBranchNum: 2, details }).orderFid;
}

test('requisitions that repeat goods are audited together, and a lost reply is seen in their list', () =>
  withApp(async ({ page, backOffice }) => {
    const numbers = [
      add(backOffice, [{ itemNum: 1, itemUseQty: 1 }]),
      add(backOffice, [{ itemNum: 2, itemUseQty: 1 }]),
    ];
    await signIn(page, SHOP);
    await openTile(page, '要货单');
    await press(page, '多单合并');
    for (const number of numbers) await page.getByRole('checkbox', { name: new RegExp(number) }).click();
    await press(page, '确认');
    await answer(page, '是否确认下列要货单，已选择：2');
    await page.waitForURL('**/vio/request-orders/check-orders');
    await loseReply(page, 'requestOrder/batchAudit');
    await press(page, '确定');
    await answer(page, '网络连接异常，请检查网络');
    await page.getByRole('checkbox').first().waitFor({ state: 'detached' });
    const saved = numbers.map((number) => backOffice.world.documents('request').read(number));
    expect(saved.map(({ orderState, details }) => [orderState, details.length])).toEqual([
      [2, 2],
      [2, 1],
    ]);
  }));

test('goods that are no longer offered stay in a requisition; a deletion without a reply has worked', () =>
  withApp(async ({ page, backOffice }) => {
    const old = {
      itemNum: 999_999,
      itemUseQty: 3,
      itemUseRate: 12,
      itemQty: 36,
      itemUseUnit: '箱',
    };
    const number = add(backOffice, [old]);
    await signIn(page, SHOP);
    await openTile(page, '要货单');
    await page.getByText(number).click();
    // Lines hold no names, and no lookup knows these goods any more.
    await page.getByText('商品999999').waitFor();
    await press(page, '保存');
    await answer(page, '请确认是否保存');
    await press(page, '继续操作');
    const { details } = backOffice.world.documents('request').read(number);
    expect(details[1]).toMatchObject({ itemNum: 999_999, itemUseQty: 3, itemQty: 36, itemUseUnit: '箱' });
    expect(details[1]).not.toHaveProperty('itemUnit', '箱');

    await page.getByText(number).last().click();
    await page.waitForURL('**/vio/request-orders/order');
    await loseReply(page, 'requestOrder/delete/*');
    await press(page, '功能');
    await page.getByRole('menuitem', { name: '删除' }).click();
    await answer(page, '请确认是否删除当前要货单?');
    await page.getByText('删除成功').waitFor();
  }));
