import { screen, waitFor, within } from '@testing-library/react';
import { createBackOffice, type Fault } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const staff = { branchNum: 2, privileges: ['订货价查询', '订货价编辑', '库存查询', '批发订单制单'] };

const order = { clientFid: 'C001', clientName: '李记餐饮', branchNum: 2, storehouseNum: 21, details: [] };

/** Chooses a client. */
async function chooseClient(setting: object = {}, fault?: Fault) {
  const backOffice = createBackOffice();
  if (fault) backOffice.faults.push(fault);
  const options = { below: ['dealer/home'], backOffice, user: staff, state: { setting } };
  const app = await renderApp('whs/wholesale/preselect', options);
  await press('客户');
  await arriveAt('common/select-client');
  await user.click((await screen.findAllByText(new RegExp(`^${backOffice.world.clients[0]!.clientName} `))).at(-1)!);
  await arriveAt('whs/wholesale/preselect');
  return { ...app, backOffice };
}

test('goods are booked for a client, saved through a broken connection, and there is one order', async () => {
  const { store, backOffice } = await chooseClient();
  await press('确定');
  await arriveAt('whs/wholesale/goods');

  await pressButton('添加');
  await waitFor(() => expect(store.getState().wholesale.order.details).toHaveLength(1));
  await press('清单');
  await arriveAt('whs/wholesale/order');

  backOffice.faults.push({ path: 'wholesalebook.saveoraudit', drop: 'reply', times: 1 });
  await press('保存');
  await answer(/请确认是否保存\?/);
  await answer(/可能已提交/);
  await press('保存');
  await answer(/请确认是否保存\?/);
  await arriveAt('common/result');
  const saves = backOffice.requests.filter(({ path }) => path.endsWith('wholesalebook.saveoraudit'));
  expect(new Set(saves.map(({ body }) => (body as { uuid: string }).uuid)).size).toBe(1);
  expect(store.getState().wholesale.order.details).toEqual([]);
});

test('ordering templates that couldn’t be read are read again when their row is pressed', async () => {
  await chooseClient({ enableWholesaleBookTemplate: true }, { path: 'clientrequest.find', drop: 'reply', times: 1 });
  await answer('网络连接异常，请检查网络');
  await press('订货模板');
  await waitFor(() => expect(screen.queryByText('请选择')).toBeNull());
  await press('确定');
  await arriveAt('whs/wholesale/goods');
});

test('goods can be ordered where their labels get no answer', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'findSingleParams', until: new Promise(() => {}) });
  await renderApp('whs/wholesale/goods', { backOffice, user: staff, state: { wholesale: { order: order as never } } });
  await screen.findAllByRole('button', { name: '添加' });
});

test('the question before an audit says the money once, and warns of what the centre lacks', async () => {
  const backOffice = createBackOffice();
  const { goods, stock, storehouses } = backOffice.world;
  const { itemNum, itemName } = goods[0]!;
  const line = { orderDetailNum: 1, itemNum, itemName, itemUseQty: 1, itemUseRate: 1, itemQty: 1, itemPrice: 2 };
  const details = [{ ...line, itemUsePrice: 2 }];
  await renderApp('whs/wholesale/order', {
    backOffice,
    user: { ...staff, privileges: [...staff.privileges, '批发订单审核'] },
    state: { wholesale: { order: { ...order, details, deadline: '2099-01-01 00:00:00' } as never } },
  });

  const asked = async (elsewhere: number) => {
    for (const place of storehouses)
      stock.set(`${place.storehouseNum}/${itemNum}`, place.storehouseNum === order.storehouseNum ? 0 : elsewhere);
    await press('审核');
    const question = (await screen.findByText(/请确认是否审核\?/)).closest('[role=alertdialog]')!.textContent!;
    await press('取消');
    return question;
  };
  const enough = await asked(500);
  expect(enough.match(/¥/g)).toHaveLength(1);
  expect(enough).not.toContain('超过库存');
  expect(await asked(0)).toContain('超过库存');
});

test('who may neither save nor audit a booking is told so before one is begun', async () => {
  await renderApp('whs/wholesale/preselect', { user: { ...staff, privileges: ['库存查询'] } });
  await screen.findByText('当前用户无权限，请联系管理员');
  expect(screen.queryByText('客户')).toBeNull();
});

async function search(words: string, setting: object = {}, backOffice = createBackOffice(), details: object[] = []) {
  const app = await renderApp('whs/wholesale/search', {
    backOffice,
    user: staff,
    state: { setting, wholesale: { order: { ...order, details } as never } },
  });
  await user.type(await screen.findByPlaceholderText(/输入商品名称/), words);
  await screen.findByText(new RegExp(`^${words}`));
  const lines = () => app.store.getState().wholesale.order.details;
  return { ...app, backOffice, lines };
}

test('the parts of a kit are ordered on one sheet', async () => {
  const setting = { kitItemByFatherItemRequest: true, centerInvenoryIgnore: true };
  const { lines, backOffice } = await search('水果礼盒', setting);
  // Goods aren't ordered alone because the kit that they belong to can't be read.
  backOffice.faults.push({ path: 'item/findFather', reply: { code: 1, msg: '系统繁忙' } });
  await pressButton('添加');
  await answer('系统繁忙');
  expect(lines()).toEqual([]);
  backOffice.faults.length = 0;
  await pressButton('添加');
  const sheet = await screen.findByRole('dialog', { name: /^水果礼盒/ });
  const adds = within(sheet).getAllByRole('button', { name: '添加' });
  expect(adds.length).toBeGreaterThan(1);
  await user.click(adds[0]!);
  await user.click(within(sheet).getAllByRole('button', { name: '添加' }).at(-1)!);
  expect(lines()).toEqual([]);
  await user.click(within(sheet).getByText('确定'));
  await waitFor(() => expect(lines().map(({ itemUseQty }) => itemUseQty)).toEqual([1, 1]));
});

test('an ordered part of a kit can be taken out, though it has left the range', async () => {
  const backOffice = createBackOffice();
  const { goods } = backOffice.world;
  const { kitItemNum: itemNum } = goods.find(({ itemName }) => itemName.startsWith('水果礼盒'))!.posItemKits![0]!;
  const [{ itemName }] = goods.splice(
    goods.findIndex((each) => each.itemNum === itemNum),
    1,
  ) as [(typeof goods)[number]];
  const line = { orderDetailNum: 1, itemNum, itemName, itemUseUnit: '箱', itemUseRate: 10, itemUseQty: 1, itemQty: 10 };
  const { lines } = await search('水果礼盒', { kitItemByFatherItemRequest: true }, backOffice, [line]);
  await pressButton('减少');
  const sheet = await screen.findByRole('dialog', { name: /^水果礼盒/ });
  await user.click(within(sheet).getByRole('button', { name: '减少' }));
  await user.click(within(sheet).getByText('确定'));
  await waitFor(() => expect(lines()).toEqual([]));
});

test('a price that was typed stays when more is ordered, and nobody sells below the lowest price', async () => {
  const { lines } = await search('嘎啦苹果70#');
  await press('嘎啦苹果70#');
  await arriveAt('whs/wholesale/detail');
  expect(document.activeElement).toBe(await screen.findByLabelText('订货数量'));
  const type = async (field: string, text: string) => {
    const input = await screen.findByLabelText(field);
    await user.clear(input);
    await user.type(input, text);
  };
  await type('订货数量', '2');
  await type('单价', '1');
  await press('确定');
  await answer(/此商品的的最近可修改价格为/, '取消');
  await type('单价', '500');
  await press('确定');
  await arriveAt('whs/wholesale/search');
  expect(lines()).toMatchObject([{ itemUseQty: 2, itemUsePrice: 500, itemMoney: 1000 }]);
  await pressButton('增加');
  await waitFor(() => expect(lines()).toMatchObject([{ itemUseQty: 3, itemUsePrice: 500, itemMoney: 1500 }]));
});

test('a scan adds to goods that are ordered again, whose line says nothing of the stock', async () => {
  const backOffice = createBackOffice();
  const { itemNum, itemName, itemBarcode } = backOffice.world.goods[0]!;
  const line = { orderDetailNum: 1, itemNum, itemName, itemUseQty: 2, itemUseRate: 10, itemQty: 20, itemPrice: 2 };
  const { store } = await renderApp('whs/wholesale/scan-result', {
    backOffice,
    user: staff,
    state: { wholesale: { order: { ...order, details: [line] } as never } },
  });
  await scanCode(itemBarcode!);
  await waitFor(() => expect(store.getState().wholesale.order.details).toMatchObject([{ itemUseQty: 3, itemQty: 30 }]));
});

test('a scan among the goods opens the line whose unit the barcode means', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods[0]!;
  const { itemNum, itemName, itemUnit } = goods;
  goods.itemBars = [{ itemBarCode: 'BOX', itemBarRate: 10 }];
  goods.itemBarcodes = 'BOX';
  const line = { itemNum, itemName, itemUnit, itemPrice: 2, itemMoney: 0 };
  const details = [
    { ...line, orderDetailNum: 1, itemUseQty: 3, itemQty: 3, itemUseUnit: itemUnit, itemUseRate: 1, itemUsePrice: 2 },
    { ...line, orderDetailNum: 2, itemUseQty: 7, itemQty: 70, itemUseUnit: '箱', itemUseRate: 10, itemUsePrice: 20 },
  ];
  await renderApp('whs/wholesale/goods', {
    backOffice,
    user: staff,
    state: { wholesale: { order: { ...order, details } as never } },
  });
  await scanCode('BOX');
  await arriveAt('whs/wholesale/detail');
  expect((await screen.findByLabelText<HTMLInputElement>('订货数量')).value).toBe('7');
});
