import type { Page, Route } from 'playwright-core';
import type { BackOffice } from '#backoffice/backOffice';
import { answer, openTile, press, scan } from '#test/browser/hands';
import { NARROW, signIn, withApp } from '#test/browser/openApp';

const SHOP = '13800000005';

const numbersOf = ({ world }: BackOffice) =>
  world
    .documents('request')
    .find({ limit: 1000 })
    .map(({ orderFid }) => orderFid as string);

/** Opens the goods of a category from the tile. */
async function begin(page: Page): Promise<void> {
  await signIn(page, SHOP);
  await openTile(page, '门店补货');
  await press(page, '确定');
  await page.waitForURL('**/vio/replenishment/goods');
  await press(page, '休闲食品');
  await page.getByText('薯片').first().waitFor();
}

test('a shop orders by category and by scan; a check cuts the order, and a lost reply makes no second one', () =>
  withApp(async ({ page, backOffice }) => {
    await begin(page);
    const known = new Set(numbersOf(backOffice));
    await press(page, '添加');
    // The price stays on one line beside the quantity.
    const priced = page.getByRole('listitem').filter({ has: page.getByRole('button', { name: '增加' }) });
    expect((await priced.getByText(/^¥[\d.]+\/./).boundingBox())!.height).toBeLessThan(30);
    const soap = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('洗发水'))!;
    await scan(page, soap.itemBarcode!);
    await page.getByLabel('要货数量').fill('5');
    await press(page, '确定');
    await page.getByText('品项：2').last().waitFor();
    await press(page, '购物车');

    const details = [{ itemNum: soap.itemNum, itemName: soap.itemName, suggestUseQty: 2 }];
    backOffice.faults.push({ path: 'saveOrUpdateV2', reply: { code: 0, content: { msgType: 2, details } }, times: 1 });
    await press(page, '审核');
    await answer(page, '请确认是否审核?');
    await page.getByText('下列商品超过每日上限或者中心库存，是否自动调整').waitFor();
    await press(page, '确定');

    const cut = async (route: Route) => {
      await route.fetch();
      await route.abort('connectionreset');
    };
    await page.route('**/requestOrder/saveOrUpdateV2', cut, { times: 1 });
    for (const end of ['网络连接异常，请检查网络', undefined]) {
      await press(page, '审核');
      await answer(page, '请确认是否审核?');
      if (end) await answer(page, end);
    }
    await page.getByText('提交成功').waitFor();
    const made = numbersOf(backOffice).filter((number) => !known.has(number));
    expect(made).toHaveLength(1);
    const saved = backOffice.world.documents('request').read(made[0]!);
    expect(saved.details.find(({ itemNum }: { itemNum: number }) => itemNum === soap.itemNum)).toMatchObject({
      itemUseQty: 2,
    });
  }, NARROW));

test('an order that the balance does not cover leads to its payment', () =>
  withApp(async ({ page, backOffice }) => {
    await begin(page);
    await press(page, '添加');
    await press(page, '购物车');
    const unpaid = backOffice.world.payments.raise({ total_amount: 10 });
    const content = { fundPaymentId: unpaid.id, requestOrderFid: 'YH1', money: 10 };
    backOffice.faults.push({ path: 'saveOrUpdateV2', reply: { code: 0, content }, times: 1 });
    await press(page, '审核');
    await answer(page, '请确认是否审核?');
    await page.getByText('记账户余额不足').waitFor();
    await press(page, '前往付款');
    await page.waitForURL('**/fund/receipts/order');
  }));

test('the guide proposes an order, which says so once it is saved', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page, SHOP);
    await openTile(page, '补货向导');
    const known = new Set(numbersOf(backOffice));
    await press(page, '生成要货单');
    await page.waitForURL('**/vio/replenishment/cart');
    await press(page, '功能');
    await page.getByText('删除0数量').click();
    await press(page, '审核');
    await answer(page, '请确认是否审核?');
    await page.getByText('提交成功').waitFor();
    const [made] = numbersOf(backOffice).filter((number) => !known.has(number));
    expect(backOffice.world.documents('request').read(made!)).toMatchObject({
      orderState: 2,
      orderMemo: expect.stringContaining('由补货向导生成'),
    });
    expect(complaints).toEqual([]);
  }));

test('the second tap of a double tap does not throw an unfinished order away', () =>
  withApp(async ({ page }) => {
    await begin(page);
    await press(page, '添加');
    await page.getByText('品项：1').last().waitFor();
    await press(page, '返回');
    await press(page, '返回');
    await openTile(page, '补货向导');
    await press(page, /^要货规则/);
    await page.getByText('近几月月均销量').last().click();
    await press(page, '确定');
    await page.getByLabel('月数').fill('1');
    // "确定" of the question appears where the finger is.
    const button = page.getByRole('button', { name: '生成要货单' });
    // Waits until the sheet of the rules has gone.
    await button.click({ trial: true });
    const { x, y, width, height } = (await button.boundingBox())!;
    await page.mouse.click(x + width * 0.7, y + height / 2);
    await page.waitForTimeout(120);
    await page.mouse.click(x + width * 0.7, y + height / 2);
    await answer(page, '新建单据会清除未完成单据', '取消');
    await press(page, '返回');
    await openTile(page, '门店补货');
    await page.getByText('未完成单据').waitFor();
  }));
