import { screen, waitFor } from '@testing-library/react';
import { shown as asRead } from '#backoffice/areas/mallOrders';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const FOLDER = 'zorvane/zorvane-mall-order';

async function open() {
  const backOffice = createBackOffice();
  const order = backOffice.world.mallOrders.find(
    ({ refunds, sale_order_state }) => sale_order_state === 'PAID' && !refunds.length,
  )!;
  const [line] = order.sale_order_detail_dtos;
  order.sale_order_detail_dtos = [1, 2].map((detail_num) => ({
    ...line!,
    ...{ detail_num, product_name: `商品${detail_num}`, amount: 3, money: 30 },
  }));
  await renderApp(`${FOLDER}/refund`, {
    backOffice,
    state: mallUser(),
    params: { saleOrderDetail: asRead(order), branch_id: 911 },
    below: [`${FOLDER}/orders`],
  });
  return { order, backOffice };
}
const choose = async (row: RegExp, option: string) => {
  await pressButton(row);
  await press(option);
  await press('确定');
};

test('some pieces go back once, though the reply is lost', async () => {
  const { order, backOffice } = await open();
  const plus = () => screen.getAllByRole('button', { name: /加/ });
  await press('提交');
  await screen.findByText('可退商品数量为0，请手动添加');
  await user.click(plus()[0]!);
  await screen.findByText('¥10.00');
  await press('提交');
  await screen.findByText('请填写退款原因');
  await choose(/^退款原因/, '其他');
  await press('填写原因');
  await user.type(await screen.findByRole('textbox', { name: '输入原因' }), '压坏了');
  await press('确定');
  backOffice.faults.push({ path: 'refundorder.create', drop: 'reply', times: 1 });
  await press('提交');
  await answer('请确认是否退款¥10.00？');
  // The order shows that it was refunded.
  await arriveAt(`${FOLDER}/result`);
  expect(order.refunds).toMatchObject([{ reason: '压坏了', lines: [{ detail_num: 1, amount: 1, money: 10 }] }]);
});

test('money goes back for the lines that still have a sum, and none of the pieces that were chosen before', async () => {
  const { order } = await open();
  await user.click(screen.getAllByRole('button', { name: /加/ })[0]!);
  await choose(/^退款方式/, '按金额退款');
  const field = (name: string) => screen.findByRole('textbox', { name: `退款金额 ${name}` });
  await user.type(await field('商品1'), '4');
  await user.clear(await field('商品1'));
  await user.type(await field('商品2'), '500');
  await choose(/^退款原因/, '少件漏发');
  await press('提交');
  await answer('请确认是否退款¥30.00？');
  await arriveAt(`${FOLDER}/result`);
  await waitFor(() => expect(order.refunds).toMatchObject([{ lines: [{ detail_num: 2, amount: 0, money: 30 }] }]));
});

test.each([
  ['before the question', '状态已改变，请核对后再操作'],
  ['while it stands', '订单状态已改变'],
])('what a colleague has refunded %s is not refunded again', async (when, refusal) => {
  const { order } = await open();
  const refund = () => order.refunds.push({ refund_id: 'RW1', refund_state: 'REFUNDED', lines: [] } as never);
  await user.click(screen.getAllByRole('button', { name: /加/ })[0]!);
  await choose(/^退款原因/, '商品缺货');
  if (when === 'before the question') refund();
  await press('提交');
  if (when === 'while it stands') {
    await screen.findByText('请确认是否退款¥10.00？');
    refund();
    await answer('请确认是否退款¥10.00？');
  }
  await answer(refusal);
  await arriveAt(`${FOLDER}/orders`);
  expect(order.refunds).toHaveLength(1);
});
