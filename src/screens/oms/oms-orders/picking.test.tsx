import { screen, waitFor, within } from '@testing-library/react';
import { platformGoods } from '#backoffice/areas/outsideGoods';
import { platformOrders } from '#backoffice/areas/outsideOrders';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/sound/playSound', () => ({ playSound: async () => {} }));

const ORDER = 'oms/oms-orders/order';
const toPack = ({ world }: BackOffice) =>
  platformOrders(world).find(({ status, order_items }) => status === 13 && order_items.length === 2)!;

async function openOrder(prepare?: (backOffice: BackOffice) => void, rights?: readonly string[]) {
  const backOffice = createBackOffice();
  const order = toPack(backOffice);
  prepare?.(backOffice);
  const state = { ...mallUser(rights), setting: { barcodeParams: { preBarcode: '22' } as never } };
  const app = await renderApp(ORDER, { backOffice, params: { id: order.id }, state });
  await screen.findByText(/^已拣/);
  return { ...app, order, lines: order.order_items };
}
const scanLine = async (code: string | undefined) => {
  await scanCode(code!);
  await answer('拣货商品');
};
const packed = ({ requests }: BackOffice) =>
  requests.filter(({ method }) => method === 'PATCH').map(({ body }) => body);

test('goods are picked by scanning or by a tick, and only a whole order is packed, once', async () => {
  const { order, lines, backOffice } = await openOrder();
  const [first, second] = lines as [(typeof lines)[0], (typeof lines)[0]];
  await pressButton('打包');
  await answer('未全拣，不允许打包');
  // The scale prints the weight after the code of the goods.
  await scanLine(`${first.upc}012345`);
  await screen.findByText('已拣1/2');
  await scanCode(first.upc!);
  await answer('商品已拣货，请勿重复扫码');
  await scanCode('690000');
  await answer('未找到该商品');
  await user.click(screen.getByRole('checkbox', { name: second.title }));
  await screen.findByText('已拣2/2');
  expect(packed(backOffice)).toEqual([]);

  backOffice.faults.push({ path: `shop_order/${order.id}`, method: 'PATCH', drop: 'reply', times: 1 });
  await pressButton('打包');
  await screen.findByText('待配送');
  expect(screen.queryByRole('button', { name: '打包' })).toBeNull();
  expect(order.packed).toBe(1);
});

test('a line that is exchanged has to be picked anew, also when the exchange ends', async () => {
  const { order, lines, backOffice } = await openOrder();
  const [first] = lines as [(typeof lines)[0]];
  await scanLine(first.upc);
  await screen.findByText('已拣1/2');
  const other = platformGoods(backOffice.world).find(
    ({ store_id, upc, status, lacked }) =>
      store_id === order.store_id && status === 10 && !lacked && lines.every((line) => line.upc !== upc),
  )!;
  await user.click((await screen.findAllByRole('button', { name: '换货' }))[0]!);
  await arriveAt('oms/oms-orders/replace-goods');
  await press(other.title);
  const field = await screen.findByPlaceholderText('请输入换货数量');
  await press('确定');
  await answer('请输入换货数量');
  await user.type(field, '两个');
  await press('确定');
  await answer('请输入数字');
  await user.clear(field);
  await user.type(field, '1.5');
  await press('确定');
  await arriveAt(ORDER);
  await screen.findByText('已换货');
  expect(screen.getByText('已拣0/2')).toBeTruthy();
  expect(first).toMatchObject({ shop_goods_id: other.id, shop_goods_num: 1.5 });

  await scanLine(other.upc);
  await screen.findByText('已拣1/2');
  await pressButton('取消换货');
  await waitFor(() => expect(screen.queryByText('已换货')).toBeNull());
  expect(screen.getByText('已拣0/2')).toBeTruthy();
});

test('what a colleague has exchanged meanwhile is picked before the order is packed', async () => {
  const { order, lines, backOffice } = await openOrder();
  for (const { title } of lines) await user.click(await screen.findByRole('checkbox', { name: title }));
  await screen.findByText('已拣2/2');
  Object.assign(lines[0]!, { shop_goods_id: 1, shop_goods_title: '换来的', shop_goods_num: 1 });
  await pressButton('打包');
  await answer('未全拣，不允许打包');
  await screen.findByText('已拣1/2');
  expect(packed(backOffice)).toEqual([]);
  order.status = 6;
  await user.click(screen.getByRole('checkbox', { name: '换来的' }));
  await pressButton('打包');
  await waitFor(() => expect(screen.queryByRole('button', { name: '打包' })).toBeNull());
  expect(packed(backOffice)).toEqual([]);
});

test('what was paid back since it was picked is left out of the parcel', async () => {
  const { order, lines, backOffice } = await openOrder();
  for (const { title } of lines) await user.click(await screen.findByRole('checkbox', { name: title }));
  await screen.findByText('已拣2/2');
  lines[1]!.refunded_num = lines[1]!.num;
  await pressButton('打包');
  await answer('状态已改变，请核对后再操作');
  await screen.findByText('已拣1/1');
  expect(packed(backOffice)).toEqual([]);
  await pressButton('打包');
  await screen.findByText('待配送');
  expect(order.packed).toBe(1);
});

test('what was paid back before it was picked isn’t waited for', async () => {
  const { order, lines } = await openOrder();
  await user.click(await screen.findByRole('checkbox', { name: lines[0]!.title }));
  await screen.findByText('已拣1/2');
  lines[1]!.refunded_num = lines[1]!.num;
  await pressButton('打包');
  await screen.findByText('待配送');
  expect(order.packed).toBe(1);
});

test('what the store lacks is left out of the parcel', async () => {
  const { lines } = await openOrder();
  await user.click((await screen.findAllByRole('button', { name: '缺货' }))[0]!);
  await answer(`是否将${lines[0]!.title}商品置为缺货状态`);
  await screen.findByText('【缺货】');
  expect(screen.getByText('已拣0/1')).toBeTruthy();
  // A scan still shows the line.
  await scanLine(lines[0]!.upc);
  await waitFor(() => expect(screen.queryByText('拣货商品')).toBeNull());
  expect(screen.getByText('已拣0/1')).toBeTruthy();
});

test('what was paid back gets nothing in its place', async () => {
  await openOrder((backOffice) => {
    const [line] = toPack(backOffice).order_items;
    line!.refunded_num = line!.num;
  });
  expect(screen.getAllByRole('button', { name: '换货' })).toHaveLength(1);
});

test('a scan asks to take what is still to be had, and nothing that was paid back', async () => {
  const { lines } = await openOrder((backOffice) => {
    const [first, second] = toPack(backOffice).order_items;
    Object.assign(first!, { num: 3, refunded_num: 1 });
    second!.refunded_num = second!.num;
  });
  await scanCode(lines[1]!.upc!);
  await answer('未找到该商品');
  await scanCode(lines[0]!.upc!);
  const dialog = (await screen.findByText('拣货商品')).closest<HTMLElement>('[role=alertdialog]')!;
  expect(within(dialog).getByText('x2')).toBeTruthy();
});

test('lines can only be changed with the right to do so', async () => {
  await openOrder(undefined, []);
  const names = screen.getAllByRole('button').map((button) => within(button).queryByText(/缺货|换货/));
  expect(names.filter(Boolean)).toEqual([]);
  expect(shownRoute()).toBe(ORDER);
});
