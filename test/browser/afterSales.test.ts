import type { Page } from 'playwright-core';
import type { Fields } from '#backoffice/documents';
import type { World } from '#backoffice/world';
import { addPicture, answer, loseReply, openTile, press } from '#test/browser/hands';
import { signIn, signInAsClient, withApp } from '#test/browser/openApp';
import { openRoute } from '#test/browser/openRoute';

/** An audited sale of today, which holds one product in two lots. */
function sellTwoLots({ documents, goods }: World) {
  const item = goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
  const { itemNum, itemName, itemCode, itemSpec, itemUnit, itemCostMode } = item;
  const line = (itemLotNumber: string, orderDetailNum: number): Fields => ({
    ...{ itemNum, itemName, itemCode, itemSpec, itemUnit, itemCostMode, itemLotNumber, orderDetailNum },
    ...{ itemUseUnit: '箱', itemUseRate: 10, itemUseQty: 5, itemQty: 50, itemPrice: 2, itemUsePrice: 20 },
  });
  // Seeds the claims of last month before the sale below exists, so that they are about other sales.
  documents('afterSales');
  const sales = documents('sale');
  const { orderFid } = sales.save(
    {
      ...{ branchNum: 2, storehouseNum: 21, clientFid: 'C001', clientName: '李记餐饮' },
      details: [line('LOT-A', 1), line('LOT-B', 2)],
    },
    { auditor: '陈晨', creator: '小林' },
  );
  return { orderFid: orderFid as string, itemName };
}

const DOT = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

/** Takes a photo of the goods that the open editor is about. */
async function addPhoto(page: Page): Promise<void> {
  await press(page, '添加图片');
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('从相册中选择').click();
  await (await choosing).setFiles([{ name: 'rot.png', mimeType: 'image/png', buffer: Buffer.from(DOT, 'base64') }]);
  await page.getByRole('button', { name: '查看第1张' }).waitFor();
}

async function chooseReason(page: Page): Promise<void> {
  await press(page, /^退货原因/);
  await press(page, '确定');
}

const CLAIMS = 'quorix.whs.app.whsinnerorder.';
const LOST = '网络连接异常，请检查网络';
const unexpected = (complaints: string[]) => complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'));

const applicationsOf = (world: World, sale: string): Fields[] => {
  const claims = world.documents('afterSales');
  return claims
    .find({ limit: 1000 })
    .filter(({ wholesaleOrderFid }) => wholesaleOrderFid === sale)
    .map(({ orderFid }) => claims.read(orderFid));
};

test('two lots of one product are complained of with a photo, and approved in part', () =>
  withApp(async ({ page, backOffice: { world }, complaints }) => {
    const { orderFid: sale, itemName } = sellTwoLots(world);
    await signIn(page, '13800000006');
    await openTile(page, '售后申请');
    await press(page, '新增');
    await press(page, /^客户/);
    await press(page, /^李记餐饮 /);
    await press(page, /^批发销售单/);
    await page.getByRole('checkbox', { name: `选择${sale}` }).click();
    await press(page, '确定');
    await page.waitForURL('**/whs/wholesale-inner/create');

    const lines = page.getByRole('button', { name: itemName, exact: true });
    await lines.nth(0).click();
    await page.getByLabel('申请数量').fill('2');
    await addPhoto(page);
    await press(page, '确定');
    await page.getByRole('button', { name: '添加' }).last().click();
    await chooseReason(page);

    await loseReply(page, `${CLAIMS}saveorupdate`);
    await press(page, '审核');
    await answer(page, '请确认是否审核售后申请单?');
    await answer(page, LOST);
    await press(page, '审核');
    await answer(page, '请确认是否审核售后申请单?');
    await press(page, '继续操作');
    const made = applicationsOf(world, sale);
    expect(made).toMatchObject([{ state: { stateCode: 3 }, details: [{ itemUseQty: 2 }, { itemUseQty: 1 }] }]);
    expect(made[0]!.details[0].innerOrderRefundImages).toHaveLength(1);
    expect(made[0]!.details[1].innerOrderRefundImages ?? []).toEqual([]);

    const { orderFid } = made[0]!;
    await press(page, new RegExp(orderFid));
    for (const [place, quantity, lot] of [[0, '1', 'A'] as const, [1, '0', 'B'] as const]) {
      await page.getByRole('button', { name: itemName, exact: true }).nth(place).click();
      await page.getByLabel(/^批复数量/).fill(quantity);
      await press(page, /^选择批次/);
      await page.getByRole('button', { name: /\d{6}/ }).first().click();
      await page.waitForURL('**/whs/wholesale-inner/goods-detail');
      await page.getByPlaceholder('填写批复备注').last().fill(`${lot}批`);
      await press(page, '确定');
      await page.waitForURL('**/whs/wholesale-inner/order');
    }
    await loseReply(page, `${CLAIMS}execute`);
    await press(page, '同意');
    await answer(page, '请确认是否同意?');
    await press(page, /主仓库$/);
    await answer(page, LOST);
    await press(page, '同意');
    await page.getByText('提交成功').waitFor();
    expect(world.documents('afterSales').read(orderFid)).toMatchObject({
      state: { stateCode: 7 },
      details: [
        { itemUseQty: 2, itemAuditUseQty: 1, itemAuditQty: 10, itemApproveMemo: 'A批' },
        { itemUseQty: 1, itemAuditUseQty: 0, itemApproveMemo: 'B批' },
      ],
    });
    expect(unexpected(complaints)).toEqual([]);
  }));

test('a client applies for one lot of its sale, once, whatever happens to the answer', () =>
  withApp(async ({ page, backOffice: { world }, complaints }) => {
    const { orderFid: sale, itemName } = sellTwoLots(world);
    await signInAsClient(page);
    await openRoute(page, 'dealer/sale-order', 'onChange', { id: sale });
    await press(page, '申请售后');
    await page.waitForURL('**/dealer/inner-order');

    await page.getByRole('button', { name: itemName, exact: true }).nth(1).click();
    await page.getByLabel('申请数量').fill('2');
    await addPhoto(page);
    await press(page, '确定');
    await page.waitForURL('**/dealer/inner-order');
    await chooseReason(page);
    await press(page, /^上传照片/);
    await addPicture(page);
    // The search hides lines, and keeps what was typed in them.
    await page.getByPlaceholder('输入商品名称、代码、条码、助记码查询').last().fill('没有这个');
    await page.getByText('暂无数据~').waitFor();

    await loseReply(page, `${CLAIMS}saveorupdate`);
    await press(page, '提交');
    await answer(page, LOST);
    await press(page, '提交');
    await page.getByText('提交成功').waitFor();
    await page.waitForURL('**/dealer/sale-order');
    expect(applicationsOf(world, sale)).toMatchObject([
      {
        state: { stateCode: 1 },
        details: [{ itemUseQty: 2, innerOrderRefundImages: [{ ossObjectFid: expect.anything() }] }],
      },
    ]);
    const [{ orderFid }] = applicationsOf(world, sale) as [Fields];
    expect(world.pictures.filter(({ refBill }) => refBill === orderFid)).toHaveLength(1);
    await expect(page.getByRole('button', { name: '申请售后' }).last().isDisabled()).resolves.toBe(true);
    expect(unexpected(complaints)).toEqual([]);
  }));
