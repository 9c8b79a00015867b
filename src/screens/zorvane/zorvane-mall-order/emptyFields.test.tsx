import { screen } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import type { MallOrder } from '#backoffice/seed/mallOrders';
import { press } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const emptied = (record: object, ...fields: string[]) =>
  Object.assign(record, Object.fromEntries(fields.map((field) => [field, null])));

/** Returns an order in which all optional fields are null, as the mall sends them. */
function emptyOrder(order: MallOrder): MallOrder {
  emptied(order, 'type', 'branch_name', 'pick_branch_name', 'pick_address', 'member_name', 'member_phone', 'pay_types');
  emptied(order, 'memo', 'inner_memo', 'print_id', 'buyer_pay_money', 'delivery_notice_record_dto', 'state');
  for (const line of order.sale_order_detail_dtos) {
    emptied(
      line,
      'product_name',
      'product_show_name',
      'variant',
      'product_attribute',
      'barcode',
      'image',
      'refund_amount',
      'param',
    );
    emptied(line, 'refund_money', 'refund_id', 'weight_diff_money', 'weight_diff_free_money', 'self_pick_time');
  }
  return order;
}

const FOLDER = 'zorvane/zorvane-mall-order';
test.each([
  [`${FOLDER}/orders`, '订单合计：'],
  [`${FOLDER}/sale-order-detail`, '商品信息'],
  ['zorvane/refund-order-v2/orders', '退款中'],
  ['zorvane/refund-order-v2/refund-order-detail', '退款数量：', '同意'],
])('%s leaves blank what the mall leaves empty', async (route, landmark, question = '') => {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('mall-branch/7001', { id: null, name: null, all_branch: true });
  const orders = backOffice.world.mallOrders.map(emptyOrder);
  const refund = orders.flatMap(({ refunds }) => refunds)[0]!;
  for (const line of orders.flatMap(({ refunds }) => refunds).flatMap(({ lines }) => lines)) emptied(line, 'amount');
  const isRefund = route.includes('refund-order-detail');
  await renderApp(route, {
    backOffice,
    state: mallUser(),
    params: { id: isRefund ? refund.refund_id : orders[0]!.id },
  });
  await screen.findAllByText(landmark);
  if (question) {
    await press(question);
    await screen.findByRole('alertdialog', { name: question });
  }
  expect(document.body.textContent).not.toMatch(/null|undefined|NaN/);
});
