import type { Page } from 'playwright-core';
import type { BackOffice } from '#backoffice/backOffice';
import type { MallOrder } from '#backoffice/seed/mallOrders';
import { answer, loseReply, openTile, press, scan } from '#test/browser/hands';
import { signIn, withApp } from '#test/browser/openApp';

/** This user handles the orders of 人民路店. */
const SHOP = '13800000005';
const HERE = { pick_branch_id: 911, pick_branch_name: '人民路店' };
const unexpected = (complaints: string[]) => complaints.filter((text) => !text.includes('ERR_CONNECTION_RESET'));

/** Finds an order with these fields, and changes it for the test. */
function orderLike({ world }: BackOffice, is: Partial<MallOrder>, change: Partial<MallOrder> = HERE): MallOrder {
  const order = world.mallOrders.find(
    (each) =>
      !each.refunds.length && Object.entries(is).every(([field, value]) => each[field as keyof MallOrder] === value),
  )!;
  return Object.assign(order, change);
}

async function openOrder(page: Page, tab: RegExp, { id }: MallOrder): Promise<void> {
  await page.getByRole('tab', { name: tab }).click();
  await press(page, new RegExp(id));
  await page.waitForURL('**/sale-order-detail*');
}

test('an order is scanned and handed over, and the next one is already there', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const order = orderLike(backOffice, { pick_type: 'SELF_PICK', sale_order_state: 'PAID', weight_diff_flag: false });
    await signIn(page, SHOP);
    await openTile(page, '商城订单');
    await page.getByText('订单合计：').waitFor();
    await scan(page, order.id);
    await press(page, /^核销$/);
    await answer(page, '请确认是否核销?');
    backOffice.world.mallOrders.unshift({ ...order, id: 'WE-NEXT', sale_order_state_desc: '待核销' });
    await press(page, '继续操作');
    await page.getByText('WE-NEXT').waitFor();
    expect(order).toMatchObject({ sale_order_state_desc: '已核销' });
    expect(unexpected(complaints)).toEqual([]);
  }));

test('a delivery is gathered and sent by one rider, though the mall is slow to say so', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const order = orderLike(backOffice, { pick_type: 'DELIVERY', sale_order_state: 'WAIT_DISTRIBUTION' });
    await signIn(page, SHOP);
    await openTile(page, '商城订单');
    await openOrder(page, /^待配货/, order);
    await press(page, /^配货$/);
    for (const _ of order.sale_order_detail_dtos) await press(page, '标记配完');
    await press(page, '完成配货');
    await press(page, /^发货$/);
    await loseReply(page, '*delivery.create');
    await press(page, '确认发货');
    // The order was sent although the reply is lost, and the app has found out.
    await press(page, `订单${order.id}`);
    await page.getByText('已发货', { exact: true }).last().waitFor();
    await press(page, /^配送进度/);
    await page.getByText(/^骑手：马师傅/).waitFor();
    expect(order).toMatchObject({ display_state: 'SHIPPED', delivery_logs: [{ process: 'CALLING' }] });
    expect(unexpected(complaints)).toEqual([]);
  }));

test('one piece is refunded once, though the reply is lost', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const order = orderLike(backOffice, { pick_type: 'EXPRESS', sale_order_state: 'PAID' });
    Object.assign(order.sale_order_detail_dtos[0]!, { amount: 3, money: 30 });
    await signIn(page, SHOP);
    await openTile(page, '商城订单');
    await openOrder(page, /^待发货/, order);
    await press(page, /^退款$/);
    await press(page, /^退款原因/);
    await press(page, '确定');
    await page.getByRole('button', { name: /加/ }).first().click();
    await loseReply(page, '*refundorder.create');
    await press(page, '提交');
    await answer(page, '请确认是否退款¥10.00？');
    await press(page, `订单${order.id}`);
    await page.getByText('退款数量： 1').waitFor();
    expect(order.refunds).toMatchObject([{ lines: [{ detail_num: 1, amount: 1, money: 10 }] }]);
    expect(unexpected(complaints)).toEqual([]);
  }));

test('an order of another store is moved here and settled by what its goods weigh', () =>
  withApp(async ({ page, backOffice, complaints }) => {
    const order = orderLike(
      backOffice,
      { pick_type: 'SELF_PICK', weight_diff_pay_state: 'no_record' },
      { pick_branch_id: 912, pick_branch_name: '湖滨店' },
    );
    Object.assign(order.sale_order_detail_dtos[0]!, { weight: 2, money: 20 });
    await signIn(page, SHOP);
    await openTile(page, '商城订单');
    await page.getByText('订单合计：').waitFor();
    await scan(page, order.id);
    await answer(page, '订单属于湖滨店，是否流转到本店核销');
    await press(page, /^修改重量/);
    await page.getByRole('textbox', { name: '修改重量（kg）' }).fill('1.5');
    await press(page, '确定');
    await page.getByText('重量：1.5kg').waitFor();
    await press(page, '多退少补');
    await answer(page, '该订单待退金额5.00元, 是否确定生成退款单');
    await page.getByText('操作成功').waitFor();
    expect(order).toMatchObject({ ...HERE, weight_diff_pay_state: 'finished' });
    expect(order.sale_order_detail_dtos[0]).toMatchObject({ weight: 1.5, weight_diff_money: -5 });
    expect(unexpected(complaints)).toEqual([]);
  }));
