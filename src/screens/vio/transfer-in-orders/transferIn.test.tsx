import { act, screen, waitFor } from '@testing-library/react';
import { navigationRef, notePlace } from '#/services/navigation/rootNavigation';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const ORDER = 'vio/transfer-in-orders/order';
const shop = {
  branchNum: 11,
  centerBranchNum: 2,
  branchRdc: false,
  privileges: ['调入单查看', '调入单制单', '调入单审核', '调入价查看'],
};
const pendingOf = ({ world }: BackOffice): Fields => {
  const orders = world.documents('transferIn');
  return orders.read(orders.find({ branchNum: 11, orderState: 1 })[0]!.orderFid);
};

// Leaves the order, which stays open while a screen shows it.
afterEach(() => notePlace({ index: 0, routes: [{ name: 'dealer/home' }] }));

test('a pending order is found, corrected and audited, and its goods are in the stock', async () => {
  const backOffice = createBackOffice();
  const order = pendingOf(backOffice);
  const [line, ...others] = order.details as Fields[];
  const stock = () => backOffice.world.stock.get(`111/${line!.itemNum}`) ?? 0;
  const before = stock();
  const { store } = await renderApp('vio/transfer-in-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: { state: 1, date: 3 },
  });
  await press(order.orderFid);
  await arriveAt(ORDER);
  await press(line!.itemName);
  const quantity = await screen.findByLabelText('实收数量');
  await user.clear(quantity);
  await user.type(quantity, '1');
  await press('确定');
  await arriveAt(ORDER);

  // A wrong tap doesn't lose typed data.
  act(() => navigationRef.goBack());
  await answer('有未保存数据，是否退出？', '取消');
  await press('审核');
  await answer('请确认是否审核调入单?');
  await arriveAt('common/result');
  expect(stock() - before).toBe(
    line!.itemUseRate +
      others.filter(({ itemNum }) => itemNum === line!.itemNum).reduce((total, { itemQty }) => total + itemQty, 0),
  );
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  await press(/^调入单.+ 已审核$/);
  await arriveAt(ORDER);
  // The shop sees the missing quantity.
  await screen.findByText(`1${line!.itemUseUnit}`);
  expect(screen.getAllByText(`调拨数量：${line!.itemUseQty}${line!.itemUseUnit}`).length).toBeGreaterThan(0);
});

test('the rest of goods that were sent on two lines is audited without a warning after the first part', async () => {
  const backOffice = createBackOffice();
  const { orderFid, outOrderFid, details } = pendingOf(backOffice);
  const [line] = details as Fields[];
  const rest = { ...line, orderDetailNum: 99 };
  const sent = [{ ...line, outOrderDetailInQty: line!.itemQty }, rest];
  backOffice.world.documents('transferOut').note(outOrderFid, { details: sent });
  backOffice.world.documents('transferIn').save({ details: [rest] }, { id: orderFid });
  await renderApp(ORDER, { backOffice, user: shop, params: { id: orderFid } });
  await press('审核');
  await screen.findByText('请确认是否审核调入单?');
  expect(screen.queryByText(/可能重复出入库|超过原单/)).toBeNull();
  await answer('请确认是否审核调入单?', '取消');
});

test.each([
  ['a wrong number of pieces is corrected', 0, { itemUseQty: 2, itemQty: 9 }, ['4', '9']],
  ['the rest is lighter than the first part', 6, { itemUseQty: 2, itemQty: 4 }, ['2', '3.9']],
])('of weighed goods as many pieces as were sent can be received, where %s', async (_, before, saved, corrected) => {
  const backOffice = createBackOffice();
  const { orderFid, outOrderFid, details } = pendingOf(backOffice);
  const units = { itemUnit: '公斤', itemUseUnit: '只', itemAssistUnit: '只' };
  const sent = { ...(details as Fields[])[0], ...units, itemUseQty: 4, itemQty: 10, itemUseRate: 2.5 };
  backOffice.world.documents('transferOut').note(outOrderFid, { details: [{ ...sent, outOrderDetailInQty: before }] });
  const line: Fields = { ...sent, ...saved, itemUseRate: saved.itemQty / saved.itemUseQty };
  backOffice.world.documents('transferIn').save({ details: [line] }, { id: orderFid });
  const state = { setting: { enableAssistUnit: true } };
  await renderApp(ORDER, { backOffice, user: shop, state, params: { id: orderFid } });
  await screen.findByText('调拨数量：4只');
  await press(line.itemName);
  for (const [i, field] of ['实收数量', '基本数量'].entries()) {
    const input = await screen.findByLabelText(field);
    await user.clear(input);
    await user.type(input, corrected[i]!);
  }
  await press('确定');
  await arriveAt(ORDER);
  await screen.findByText(`/${corrected[1]}公斤`);
});

test.each([
  ['an order that nobody has received', 3, undefined, '箱'],
  ['a receipt that was saved halfway', 3, 3, '箱'],
  ['a receipt that was saved without these goods', 0, undefined, '箱'],
  ['a receipt that was saved without these goods, which were sent by the piece,', 0, undefined, '个'],
])(
  '%s goes on with the quantity that was corrected in the order, and its deposit',
  async (_, saved, itemUseStdQty, sentUnit) => {
    const backOffice = createBackOffice();
    const { orderFid, outOrderFid, details } = pendingOf(backOffice);
    const orders = backOffice.world.documents('transferIn');
    const [line] = details as Fields[];
    const boxes = (itemUseQty: number) => ({
      ...line,
      itemUseUnit: '箱',
      itemUseRate: 6,
      itemUseQty,
      itemQty: itemUseQty * 6,
      otherFee: itemUseQty * 10,
    });
    const pieces = sentUnit === '个' && { itemUseUnit: '个', itemUseRate: 1, itemUseQty: 18 };
    backOffice.world.documents('transferOut').note(outOrderFid, { details: [{ ...boxes(3), ...pieces }] });
    orders.save({ details: [{ ...boxes(saved), itemUseStdQty }] }, { id: orderFid });
    const state = { setting: { centerOutOrderGenerateBranchInOrderState: 1 } };
    await renderApp(ORDER, { below: ['dealer/home'], backOffice, user: shop, state, params: { id: orderFid } });
    await press(line!.itemName);
    const quantity = await screen.findByLabelText('实收数量');
    await user.clear(quantity);
    await user.type(quantity, '2');
    await press('确定');
    await arriveAt(ORDER);
    await press('保存');
    await answer('请确认是否保存调入单?');
    await arriveAt('common/result');
    expect(orders.read(orderFid).details).toMatchObject([{ itemUseQty: 2, itemUseStdQty: 2, otherFee: 20 }]);
  },
);

test.each([
  ['whoever has left the signature after an audit can give it later', '', shop.privileges],
  ['an order that was signed for, also with others, is not signed again', 'MI1,', shop.privileges],
  ['who only reads an order is not asked to sign for it', '', ['调入单查看']],
])('%s', async (_, signedWith, privileges) => {
  const backOffice = createBackOffice();
  const [{ orderFid }] = backOffice.world.documents('transferIn').find({ branchNum: 11, orderState: 2 }) as [Fields];
  const kind = 'in_order_sign_image';
  if (signedWith)
    backOffice.world.pictures.push({ systemImageId: 1, systemImageUrl: '', kind, refBill: signedWith + orderFid });
  const state = { setting: { appInOrderElectronicSign: true } };
  await renderApp(ORDER, { backOffice, user: { ...shop, privileges }, state, params: { id: orderFid } });
  await screen.findByText('全选');
  const maySign = privileges === shop.privileges;
  await waitFor(() => expect(backOffice.requests.filter(({ query }) => query.kind === kind)).toHaveLength(+maySign));
  if (signedWith || !maySign) return expect(screen.queryByRole('button', { name: '电子签名' })).toBeNull();
  await press('电子签名');
  await arriveAt('vio/transfer-in-orders/sign');
  expect(navigationRef.getCurrentRoute()?.params).toEqual({ orderFid, branchNum: 11 });
});

test.each([
  [['调入单查看', '调入单制单'], { orderSource: '' }, [true, false], false],
  [['调入单查看', '调入单审核', '调入价查看'], { orderSource: '直销' }, [false, true], false],
  [['调入单查看', '调入价查看'], { orderSource: '' }, [false, false], true],
])('with %j on %j somebody may do that much', async (privileges, head, [saves, audits], seesPrices) => {
  const backOffice = createBackOffice();
  const { orderFid, details } = pendingOf(backOffice);
  backOffice.world.documents('transferIn').save(head, { id: orderFid });
  await renderApp(ORDER, { backOffice, user: { ...shop, privileges }, params: { id: orderFid } });
  await screen.findAllByText(details[0].itemName);
  expect([!!screen.queryByText('保存'), !!screen.queryByText('审核')]).toEqual([saves, audits]);
  expect(screen.queryAllByText('***').length === 0).toBe(seesPrices);
});

test.each<[string, object, string[]]>([
  ['the warehouse has counted it', { orderSource: 'WMS' }, ['单价']],
  ['what was sent stands', { outOrderFid: 'MO1' }, []],
  ['it is an order of its own', {}, ['实收数量', '单价', '赠品数量', '备注']],
])('of a line, where %s, can be changed', async (_, order, expected) => {
  const backOffice = createBackOffice();
  const [item] = pendingOf(backOffice).details as Fields[];
  await renderApp('vio/transfer-in-orders/detail', {
    backOffice,
    user: shop,
    state: { setting: { inOrderFromOutNotAllowEdit: true } },
    params: { item, order: { branchNum: 11, outBranchNum: 2, ...order }, editable: true },
  });
  await screen.findByText(item!.itemName);
  const fields = screen
    .getAllByRole<HTMLInputElement>('textbox')
    .filter(({ readOnly, disabled }) => !readOnly && !disabled);
  expect(fields.map((field) => field.getAttribute('aria-label'))).toEqual(expected);
});

test('who may not see transfers in is told so', async () => {
  const { requests } = await renderApp(ORDER, { user: { ...shop, privileges: [] }, params: { id: 'MI1' } });
  expect(await screen.findByText('无调入单查询权限，请联系管理员')).toBeTruthy();
  expect(requests.filter(({ path }) => path.includes('transferIn'))).toEqual([]);
});
