import type { Page, Route } from 'playwright-core';
import type { BackOffice } from '#backoffice/backOffice';
import { complete } from '#backoffice/documentFields';
import type { Fields } from '#backoffice/documents';
import { addPicture, answer, letTimePass, press, read } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const openReceiving = async (page: Page) => {
  await page.getByRole('tab', { name: '应用' }).click();
  await page.getByText('采购收货', { exact: true }).last().click();
  await page.getByPlaceholder('输入采购订单号查询').waitFor();
};
/** Types more slowly than a reader. */
const enter = async (page: Page, text: string) => {
  await page.keyboard.type(text, { delay: 60 });
  await page.keyboard.press('Enter');
};
const scan = async (page: Page, code: string) => {
  await letTimePass(page);
  await read(page, code);
};

/** Moves the focus to the element with this name, and presses it. */
async function pressByKey(page: Page, name: RegExp): Promise<void> {
  const focused = () =>
    page.evaluate(() => {
      const { ariaLabel, textContent } = document.activeElement ?? {};
      return ariaLabel || textContent || '';
    });
  for (let steps = 0; steps < 40 && !name.test(await focused()); steps += 1) await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
}

/** An audited order of head office that expects one product on two lines, two packs on each. */
function orderTwice({ world }: BackOffice) {
  const goods = world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
  const { itemNum, itemPurchaseUnit: itemUseUnit, itemPurchaseRate: itemUseRate = 1 } = goods;
  const line = {
    itemNum,
    itemUseUnit,
    itemUseRate,
    itemUseQty: 2,
    itemQty: 2 * itemUseRate,
    itemPrice: 1,
    itemUsePrice: itemUseRate,
  };
  const place = { branchNum: 99, storehouseBranchNum: 99, storehouseNum: 991, supplierNum: 101 };
  const purchases = world.documents('purchase');
  const order = { ...place, operator: '小林', receiveState: '未收货', details: [line, line] };
  const { orderFid } = purchases.save(complete(order, world));
  purchases.audit(orderFid, '陈晨');
  return { orderFid: orderFid as string, code: goods.itemBarcode!.split(',')[0]! };
}
const receiptsOf = ({ world }: BackOffice, purchaseOrderFid: string): Fields[] => {
  const receipts = world.documents('receive');
  const found = receipts.find({ limit: 1000 }).filter((each) => each.purchaseOrderFid === purchaseOrderFid);
  return found.map(({ orderFid }) => receipts.read(orderFid));
};

const HANDHELD = { viewport: { width: 360, height: 640 }, deviceScaleFactor: 2, hasTouch: true };

test('two lots of a purchase order are scanned on a handheld by its keys alone, and survive a cut connection', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const { orderFid, code } = orderTwice(backOffice);
    await signIn(page);
    await page.getByRole('tab', { name: '设置' }).click();
    await page.getByRole('switch', { name: '扫码录入单据' }).click();
    await openReceiving(page);
    await scan(page, orderFid);
    await page.getByText('收货数量').waitFor();

    // The first line takes its expected quantity, and the next scan goes to the second line.
    for (const [quantity, lot] of [
      ['2', 'LOT-A'],
      ['1', 'LOT-B'],
    ] as const) {
      await scan(page, code);
      await page.getByRole('textbox', { name: '输入数量' }).waitFor();
      await enter(page, quantity);
      await pressByKey(page, /^批次/);
      // The proposed lot is selected, so that typing replaces it.
      await page.getByRole('textbox', { name: '批次' }).waitFor();
      await page.waitForFunction(() => {
        const field = document.activeElement as HTMLInputElement;
        return field.selectionStart !== field.selectionEnd;
      });
      await enter(page, lot);
      await page.getByText(lot).waitFor();
    }

    // The counts are still there after a restart.
    await page.reload();
    await openReceiving(page);
    await answer(page, '有未完成单据，是否前往', '确定');
    await pressByKey(page, /^清单/);
    await page.getByText('LOT-B').waitFor();
    // Scanned lines are ticked.
    expect(await page.getByRole('checkbox', { checked: true }).count()).toBe(3);
    // The receipt arrives, but its reply is lost.
    const cut = async (route: Route) => {
      await route.fetch();
      await route.abort('connectionreset');
    };
    await page.route('**/receiveOrder/saveOrUpdate', cut, { times: 1 });
    for (const question of ['请确认是否审核收货单?', '网络连接异常，请检查网络', '请确认是否审核收货单?']) {
      if (question.startsWith('请')) await pressByKey(page, /^审核$/);
      await page.getByRole('alertdialog').filter({ hasText: question }).waitFor();
      await pressByKey(page, /^确定$/);
      await page.getByRole('alertdialog').filter({ hasText: question }).waitFor({ state: 'detached' });
    }
    await page.getByText('提交成功').waitFor();
    expect(receiptsOf(backOffice, orderFid)).toMatchObject([
      {
        orderState: 2,
        details: [
          { itemUseQty: 2, itemLotNumber: 'LOT-A' },
          { itemUseQty: 1, itemLotNumber: 'LOT-B' },
        ],
      },
    ]);
    expect(backOffice.world.documents('purchase').read(orderFid)).toMatchObject({ receiveState: '部分收货' });
    expect(complaints.filter((text) => !text.includes('Failed to load resource'))).toEqual([]);
  }, HANDHELD));

test('a photo of the delivery note becomes a receipt without an order', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    await signIn(page);
    await openReceiving(page);
    await press(page, '新增');
    await press(page, /供应商/);
    await page.getByText(/食品/).last().click();
    await page.getByText('OCR识别').last().click();
    await addPicture(page);
    await press(page, '条码');
    await page.getByText('选取所有字段').click();
    await press(page, '下一步');
    await page.waitForURL('**/purchase-receive/without-order');
    await press(page, '保存');
    await answer(page, '请确认是否保存收货单?');
    await page.getByText('提交成功').waitFor();

    const receipts = backOffice.world.documents('receive');
    const saved = receipts.read(receipts.find({ limit: 1 })[0]!.orderFid);
    // The delivery note has the first product twice.
    expect(saved.details.map(({ itemUseQty }: Fields) => itemUseQty)).toEqual([4, 2, 2]);
    expect(complaints).toEqual([]);
  }));
