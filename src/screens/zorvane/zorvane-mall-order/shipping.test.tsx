import { screen, waitFor, within } from '@testing-library/react';
import { shown as asRead } from '#backoffice/areas/mallOrders';
import { createBackOffice } from '#backoffice/backOffice';
import type { MallOrder } from '#backoffice/seed/mallOrders';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const FOLDER = 'zorvane/zorvane-mall-order';
const SHIP = `${FOLDER}/ship-order`;

/** Opens a screen for an order with lines in these states, above the screen of the order. */
async function open(route: string, is: Partial<MallOrder>, states: string[], params: object = {}) {
  const backOffice = createBackOffice();
  const order = backOffice.world.mallOrders.find((each) =>
    Object.entries(is).every(([field, value]) => each[field as keyof MallOrder] === value),
  )!;
  const [first] = order.sale_order_detail_dtos;
  order.sale_order_detail_dtos = states.map((item_state_desc, i) => ({
    ...first!,
    item_state_desc,
    detail_num: i + 1,
    product_name: `商品${i + 1}`,
    weight: 1,
  }));
  const app = await renderApp(route, {
    backOffice,
    state: mallUser(),
    params: { saleOrderDetail: asRead(order), ...params },
    below: [`${FOLDER}/orders`],
  });
  return { ...app, order };
}
const EXPRESS = { pick_type: 'EXPRESS', sale_order_state: 'PAID' } as const;
const asExpress = { pick_type: 'EXPRESS', initExpress: { express_type: 'express' } };

async function chooseCompany() {
  await press('请选择物流公司');
  await arriveAt('common/multi-select');
  await press('顺达快运');
  await press('确定');
  await arriveAt(SHIP);
}
const waybills = () => screen.findAllByRole('textbox', { name: '物流单号' });

test('a line goes alone with two numbers, once, though the reply is lost', async () => {
  const { order, backOffice } = await open(SHIP, EXPRESS, ['待提货', '待提货'], {
    ...asExpress,
    item: { detail_num: 2 },
  });
  await press('确认发货');
  // The row has the same text.
  within(await screen.findByRole('alertdialog')).getByText('请选择物流公司');
  await pressButton('确定');
  await chooseCompany();
  await press('确认发货');
  await answer('请输入物流单号');
  await press('添加物流单号');
  await press('添加物流单号');
  const fields = await waybills();
  await user.type(fields[0]!, 'SD1');
  await user.type(fields[2]!, 'SD3');
  await press('确认发货');
  backOffice.faults.push({ path: 'express.package.add', drop: 'reply', times: 1 });
  await answer('请确认是否发货？');
  // The order shows that it was sent.
  await arriveAt(`${FOLDER}/result`);
  expect(order.parcels).toEqual([{ detail_nums: [2], express_no: 'SD1;SD3' }]);
});

test('a whole order goes without what is refunded, but with what is about to be', async () => {
  const { order } = await open(SHIP, EXPRESS, ['待提货', '退款中', '已退款'], { pick_type: 'EXPRESS' });
  await press('请选择');
  await press('快递发货');
  await press('确定');
  await user.type((await waybills())[0]!, 'SD1');
  // After another choice the number isn't sent.
  await user.click(screen.getAllByText('快递发货').at(-1)!);
  await press('无需物流');
  await press('确定');
  await press('确认发货');
  await answer('请确认是否发货？');
  await arriveAt(`${FOLDER}/result`);
  expect(order.parcels).toEqual([{ detail_nums: [1, 2], express_no: '' }]);
});

test('goods that were refunded meanwhile stay, also where they go alone', async () => {
  const { order } = await open(SHIP, EXPRESS, ['待提货', '待提货'], { pick_type: 'EXPRESS', item: { detail_num: 2 } });
  await press('请选择');
  await press('无需物流');
  await press('确定');
  order.sale_order_detail_dtos[1]!.item_state_desc = '已退款';
  await press('确认发货');
  await answer('请确认是否发货？');
  await screen.findByText('订单状态已改变');
  await arriveAt(`${FOLDER}/orders`);
  expect(order.parcels).toEqual([]);
});

test('what a colleague has sent meanwhile isn’t sent again', async () => {
  const { order } = await open(SHIP, { pick_type: 'DELIVERY', sale_order_state: 'PAID' }, ['待提货']);
  order.delivery_logs = [{ process: 'CALLING' }];
  await press('确认发货');
  await screen.findByText('订单状态已改变');
  await arriveAt(`${FOLDER}/orders`);
  expect(order.delivery_logs).toHaveLength(1);
});

test('what a colleague sends while the question stands isn’t sent again', async () => {
  const { order } = await open(SHIP, EXPRESS, ['待提货', '待提货'], {
    pick_type: 'EXPRESS',
    initExpress: { express_type: 'none' },
    item: { detail_num: 2 },
  });
  await press('确认发货');
  await screen.findByText('请确认是否发货？');
  order.sale_order_detail_dtos[1]!.param = { express_id: 1 };
  await answer('请确认是否发货？');
  await screen.findByText('订单状态已改变');
  expect(order.parcels).toEqual([]);
});

test('one rider is called, whatever happens to the reply; another channel has another fee', async () => {
  const { order, backOffice } = await open(SHIP, { pick_type: 'DELIVERY', sale_order_state: 'PAID' }, ['待提货', '']);
  const weight = () => screen.findByRole('textbox', { name: '重量kg' });
  expect(await weight()).toHaveProperty('value', '2');
  const choose = async (channel: string) => {
    await press(/^(默认|同城骑手)$/);
    await arriveAt('common/multi-select');
    await press(channel);
    await press('确定');
    await arriveAt(SHIP);
  };
  await choose('同城骑手');
  await press('查询运费');
  await waitFor(() => expect(screen.getByDisplayValue('6.50')).toBeTruthy());
  await choose('门店自送');
  expect(screen.queryByDisplayValue('6.50')).toBeNull();
  await user.clear(await weight());
  await press('确认发货');
  await screen.findByText('发货重量不可为空');
  await user.type(await weight(), '3');
  backOffice.faults.push({ path: 'delivery.create', drop: 'reply', times: 1 });
  await press('确认发货');
  await arriveAt(`${FOLDER}/result`);
  expect(order.delivery_logs).toHaveLength(1);
});

test('the goods of an order are gathered line by line', async () => {
  const { order } = await open(`${FOLDER}/sale-order-distribution`, { sale_order_state: 'WAIT_DISTRIBUTION' }, [
    '待提货',
    '待提货',
    '已退款',
  ]);
  await press('完成配货');
  await press('标记配完');
  await pressButton('取消标记');
  await waitFor(() => expect(screen.getAllByRole('button', { name: '标记配完' })).toHaveLength(2));
  for (const left of [1, 0]) {
    await press('标记配完');
    await waitFor(() => expect(screen.queryAllByRole('button', { name: '标记配完' })).toHaveLength(left));
  }
  expect(order.sale_order_state).toBe('WAIT_DISTRIBUTION');
  await press('完成配货');
  await arriveAt(`${FOLDER}/orders`);
  expect(order.sale_order_state).toBe('PAID');
});
