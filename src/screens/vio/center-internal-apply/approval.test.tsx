import { act, screen, waitFor } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const ORDER = 'vio/center-internal-apply/order';
const RIGHTS = ['内部申请单-直调申请', '内部申请单-退货申请', '内部申请单作废'];

/** Returns a back office with a shop's application for a return, which waits for the centre. */
function withReturn() {
  const backOffice = createBackOffice();
  const applications = backOffice.world.documents('innerApply');
  const [order] = applications.find(
    { limit: 100 },
    ({ orderType, orderState }) => orderType === '退货申请' && orderState === 3,
  );
  return { backOffice, fid: order!.orderFid as string, read: () => applications.read(order!.orderFid) };
}

/** Opens an application for goods from the list of a delivery centre. Returns the function that reads it again. */
async function pressInList(privileges = RIGHTS) {
  const { backOffice, fid, read } = withReturn();
  backOffice.world.documents('innerApply').note(fid, { orderType: '直调申请' });
  await renderApp('vio/center-internal-apply/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 2, branchRdc: true, privileges },
    params: { state: 1, date: 3 },
  });
  await press(fid);
  await arriveAt(ORDER);
  return read;
}

test('a scanned return is approved whole, into a storehouse of the centre', async () => {
  const { backOffice, fid, read } = withReturn();
  await renderApp('vio/center-internal-apply/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: RIGHTS },
  });
  await screen.findByPlaceholderText(/申请单号/);
  await act(async () => deviceEvents.emit('onScanSuccess', fid));
  await arriveAt('vio/center-internal-apply/order');
  backOffice.faults.push({ path: 'storehouse/find', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  await press('批复');
  await answer('系统繁忙');
  await press('批复');
  await user.click((await screen.findAllByText(/仓库$/)).at(-1)!);
  await answer(/请确认是否批复申请单/);
  await arriveAt('common/result');
  await waitFor(() => expect(read()).toMatchObject({ orderState: 15 }));
});

test('an application that was pressed in the list is answered line by line: nothing is an answer, too', async () => {
  const read = await pressInList([...RIGHTS, '配送价查看']);
  await press('批复');
  await answer('商品数量不可全为0');

  const [first, ...others] = read().details as Fields[];
  const openFirst = async () => {
    await press(first!.itemName);
    await arriveAt('vio/center-internal-apply/detail');
    return screen.findByLabelText<HTMLInputElement>('批复数量');
  };
  const quantity = await openFirst();
  await user.clear(quantity);
  await user.type(quantity, '0');
  await user.type(screen.getAllByLabelText('批复备注').at(-1)!, '这批可以打折卖');
  await press('确定');
  await arriveAt(ORDER);
  await screen.findByText('这批可以打折卖');
  // The decision is still shown when the line is opened again.
  expect((await openFirst()).value).toBe('0');
  await press('确定');
  await arriveAt(ORDER);

  await press('其余商品按申请数量批复');
  await press('批复');
  await answer(/请确认是否批复申请单/);
  await arriveAt('common/result');
  expect(read().details.map(({ itemAuditQty }: Fields) => itemAuditQty)).toEqual([
    0,
    ...others.map(({ itemUseQty, itemUseRate }) => itemUseQty * itemUseRate),
  ]);
});

test('what the screen shows as asked for can be approved at once', async () => {
  const read = await pressInList();
  await press('全部商品按申请数量批复');
  await press('批复');
  await answer(/请确认是否批复申请单/);
  await arriveAt('common/result');
  const { details } = read();
  expect(details.map(({ itemAuditQty }: Fields) => itemAuditQty)).toEqual(
    details.map(({ itemUseQty, itemUseRate }: Fields) => itemUseQty * itemUseRate),
  );
});

test('whoever decides about one product only is told that the others are refused', async () => {
  const read = await pressInList();
  const [first, ...others] = read().details as Fields[];
  await press(first!.itemName);
  await arriveAt('vio/center-internal-apply/detail');
  await press('确定');
  await arriveAt(ORDER);
  await press('批复');
  await screen.findByText(/^尚未批复，将按不同意处理：/);
  await screen.findByText(/^品项：1，/);
  await answer(/请确认是否批复申请单/);
  await arriveAt('common/result');
  expect(read().details.map(({ itemAuditQty }: Fields) => itemAuditQty)).toEqual([
    first!.itemQty,
    ...others.map(() => 0),
  ]);
});

test('the lots on offer are those of the shop, wherever the centre puts the goods', async () => {
  const { backOffice, fid, read } = withReturn();
  const { itemNum } = backOffice.world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
  const { storehouseNum, details } = read();
  const [first, ...others] = details as Fields[];
  const line = { ...first, itemNum, itemName: '批次商品', itemCostMode: '手工指定', itemStockNum: 21 };
  backOffice.world.documents('innerApply').note(fid, { details: [line, ...others] });
  await renderApp('vio/center-internal-apply/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 2, branchRdc: true, privileges: RIGHTS },
    params: { state: 1, date: 3 },
  });
  await press(fid);
  await press('批次商品');
  await press('选择批次');
  const asked = () => backOffice.requests.map(({ path }) => path.split('findItemLots').at(1)).filter(Boolean);
  await waitFor(() => expect(asked()).toEqual([`/storehouseNum/${storehouseNum}/itemNum/${itemNum}`]));
});

test('nothing is approved where all quantities are 0, nor by somebody without the right', async () => {
  const { backOffice, fid } = withReturn();
  await renderApp('vio/center-internal-apply/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: RIGHTS.slice(0, 1) },
  });
  await screen.findByPlaceholderText(/申请单号/);
  expect(screen.queryByText(fid)).toBeNull();
  await act(async () => deviceEvents.emit('onScanSuccess', fid));
  await arriveAt('vio/center-internal-apply/order');
  expect(screen.queryByText('批复')).toBeNull();
});
