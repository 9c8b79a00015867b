import type { Page } from 'playwright-core';
import { addPicture, answer, loseReply, openTile, press } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

const CENTRE = '13800000006';
const LOST = '网络连接异常，请检查网络';
/** Leaves out the browser's errors about replies that are lost on purpose. */
const own = (complaints: string[]) => complaints.filter((text) => !text.includes('Failed to load resource'));

async function choose(page: Page, row: RegExp, option: string): Promise<void> {
  await press(page, row);
  await page.getByText(option, { exact: true }).last().click();
  await press(page, '确定');
}

test('what is owed to a supplier is taken together, audited and paid once', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const payables = backOffice.world.documents('supplierPayable');
    const payments = backOffice.world.documents('supplierPayment');
    const before = [payables.count, payments.count];
    await signIn(page, CENTRE);
    await openTile(page, '供应商资金账务');
    await page.getByText('S105|晨光乳业').click();
    await press(page, '新增应付单');
    await press(page, '选择业务单据');
    const receipts = page.getByRole('checkbox', { name: /收货单：/ });
    await receipts.first().click();
    await receipts.nth(1).click();
    await press(page, '提交');

    await loseReply(page, '*savepayableorder');
    await press(page, '审核');
    await answer(page, '请确认是否审核?');
    await answer(page, LOST);
    await press(page, '审核');
    await page.getByText('操作成功').waitFor();
    await press(page, '生成付款单');
    await answer(page, '请确认是否生成付款单?');
    await choose(page, /^结算方式/, '银行转账');
    await press(page, '审核');
    await answer(page, '请确认是否审核?');
    await page.getByText('操作成功').last().waitFor();

    expect([payables.count, payments.count]).toEqual(before.map((count) => count + 1));
    const [paid] = payments.find({ limit: 1 });
    expect(paid).toMatchObject({ orderStateName: 'AUDITED', settlement_type: '银行转账' });
    expect(payables.read(paid!.payable_order_id)).toMatchObject({
      orderStateName: 'VERIFIED',
      total_amount: paid!.total_amount,
    });
    expect(own(complaints)).toEqual([]);
  }));

test('money is handed over to the head office; a picture that is refused at first arrives with the next press', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const transfers = backOffice.world.documents('cashTransfer');
    const before = transfers.count;
    await signIn(page, CENTRE);
    await openTile(page, '现金转账');
    await press(page, '新增');
    await press(page, /^转入账户/);
    await press(page, '总部农行户');
    await page.getByLabel(/^转账金额/).fill('800');
    await page.getByLabel(/^经办人/).fill('小林');
    await page.getByLabel(/^参考单据号/).fill('HD0001');
    await press(page, /^上传图片/);
    await addPicture(page);

    await loseReply(page, 'accountMove/saveOrUpdate');
    await press(page, '审核');
    await answer(page, '请确认是否审核现金转账单？');
    await answer(page, LOST);
    await page.route('**/systemImageUploads', (route) => route.abort(), { times: 1 });
    await press(page, '审核');
    await answer(page, '单据已保存，但图片上传失败，请重试');
    await press(page, '审核');
    await page.getByText('操作成功').waitFor();

    expect(transfers.count).toBe(before + 1);
    const [made] = transfers.find({ limit: 1 });
    expect(made).toMatchObject({ accountMoveMoney: 800, inAccountBankName: '总部农行户', orderState: 2 });
    expect(backOffice.world.pictures.filter(({ refBill }) => refBill === made!.orderFid)).toHaveLength(1);
    expect(own(complaints)).toEqual([]);
  }));

test('a client pays three orders in advance, of which one was paid in part meanwhile', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const books = backOffice.world.documents('wholesale');
    const receipts = backOffice.world.documents('clientAdvance');
    const orders = books.find({ clientFid: 'C001', branchNum: 2, orderState: 3, limit: 3 });
    const before = receipts.count;
    await signIn(page, CENTRE);
    await openTile(page, '客户预收');
    await press(page, '新增');
    await press(page, /^客户/);
    await page.getByText(/^李记餐饮 \|/).click();
    await press(page, /^批发订单/);
    for (const { orderFid } of orders) await page.getByText(orderFid).click();
    await press(page, '确定');
    await page.getByText('3张').waitFor();
    books.note(orders[0]!.orderFid, { advanced: 100 });
    await press(page, /^批发订单/);
    await press(page, '确定');
    await choose(page, /^现金银行/, '基本户');

    await loseReply(page, '*clientpresettlement.saveOrUpdate');
    await press(page, '审核');
    await answer(page, '请确认是否审核客户预收?');
    await answer(page, LOST);
    await press(page, '审核');
    await page.getByText('操作成功').waitFor();

    expect(receipts.count).toBe(before + 1);
    const cents = orders.reduce((sum, { orderFid }) => sum + Math.round(books.read(orderFid).orderTotalMoney * 100), 0);
    expect(receipts.find({ limit: 1 })[0]).toMatchObject({ preSettlementPaid: (cents - 10_000) / 100, orderState: 2 });
    for (const { orderFid } of orders) {
      const { advanced, orderTotalMoney } = books.read(orderFid);
      expect(advanced).toBe(orderTotalMoney);
    }
    expect(own(complaints)).toEqual([]);
  }));
