import { screen, waitFor } from '@testing-library/react';
import { wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';
import { createBackOffice } from '#backoffice/backOffice';
import { complete } from '#backoffice/documentFields';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const MAY = ['销售价查询', '销售价编辑', '批发退货单制单', '批发退货单审核', '批发退货单删除'];

/** Opens the list with a pending return of one product in two lots, while another return is unfinished. */
async function openList(privileges = MAY, setting: object = {}) {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const goods = world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
  const line = { itemNum: goods.itemNum, itemUseUnit: goods.itemUnit, itemUseRate: 1, itemPrice: 5, itemUsePrice: 5 };
  const details = ['L1', 'L2'].map((itemLotNumber) => ({ ...line, itemLotNumber, itemUseQty: 2, itemQty: 2 }));
  const returns = world.documents('saleReturn');
  const { orderFid } = returns.save(complete({ branchNum: 2, storehouseNum: 21, clientFid: 'C001', details }, world));
  const unfinished = { ...wholesaleBackSlice.initialState.order, details: [{ ...details[0], itemName: '半张单' }] };
  const { store } = await renderApp('whs/wholesale-back-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 2, privileges },
    state: { setting, wholesaleBack: { order: unfinished as never } },
  });
  return { backOffice, store, returns, goods, number: orderFid as string, open: () => press(orderFid as string) };
}

test('one lot of a saved return is changed under its lock, and the unfinished return stays', async () => {
  const { store, returns, goods, number, open } = await openList();
  await open();
  await arriveAt('whs/wholesale-back-orders/order');
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(1));
  await user.click((await screen.findAllByText(goods.itemName))[1]!);
  await arriveAt('whs/wholesale-back/edit');
  const quantity = await screen.findByLabelText('退货数量');
  await user.clear(quantity);
  await user.type(quantity, '7');
  await press('确定');
  await arriveAt('whs/wholesale-back-orders/order');
  await press('保存');
  await answer('请确认是否保存退货单?');
  await arriveAt('common/result');
  expect(returns.read(number)).toMatchObject({
    state: { stateCode: 1 },
    details: [
      { itemLotNumber: 'L1', itemUseQty: 2, itemMoney: 10 },
      { itemLotNumber: 'L2', itemUseQty: 7, itemMoney: 35 },
    ],
  });
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  expect(store.getState().wholesaleBack.order.details).toMatchObject([{ itemName: '半张单' }]);
});

test('what the warehouse has counted is neither counted again nor taken out', async () => {
  const { returns, number, open } = await openList();
  returns.note(number, { orderSource: 'WMS' });
  await open();
  await arriveAt('whs/wholesale-back-orders/order');
  await press('功能');
  await screen.findByText('下载分享');
  expect(screen.queryByText('继续添加')).toBeNull();
  // Only the menu has an entry with that name, not the lines.
  expect(screen.queryAllByText('删除')).toHaveLength(1);
});

test('a return that a colleague works on does not open', async () => {
  const { backOffice, number, open } = await openList();
  backOffice.world.locks.set(`批发退货单/${number}`, '小王');
  await open();
  await answer(`用户小王正在操作单据'${number}'`);
  expect(shownRoute()).toBe('whs/wholesale-back-orders/orders');
});

test('a return is deleted after a question, and the list no longer has it', async () => {
  const { returns, number, open } = await openList();
  // The lines below also have a button with that name.
  const remove = async () => {
    await press('功能');
    await user.click(await screen.findByRole('menuitem', { name: '删除' }));
  };
  await open();
  await remove();
  await answer('请确认是否删除当前退货单?', '取消');
  expect(returns.read(number).details).toHaveLength(2);
  await remove();
  await answer('请确认是否删除当前退货单?');
  await arriveAt('common/result');
  await press('继续退货');
  await arriveAt('whs/wholesale-back-orders/orders');
  await waitFor(() => expect(screen.queryByText(number)).toBeNull());
});

test.each<[string, string[], object, string[]]>([
  ['all rights', MAY, {}, ['继续添加', '打印', '下载分享', '删除']],
  ['printing after the audit only', MAY, { wholesaleOrderPrintNeedAudit: true }, ['继续添加', '下载分享', '删除']],
  ['no right to delete or to make', ['销售价查询'], {}, ['打印', '下载分享']],
])('the menu of a pending return: %s', async (_, privileges, setting, expected) => {
  const { open } = await openList(privileges, setting);
  await open();
  await press('功能');
  await screen.findByText('下载分享');
  const shown = ['继续添加', '打印', '下载分享', '删除'].filter((title) => screen.queryAllByText(title).length > 0);
  expect(shown).toEqual(expected);
});

test('without the right to see prices there is only a printer, and no money', async () => {
  const { open } = await openList(['批发退货单审核']);
  expect((await screen.findAllByText('***')).length).toBeGreaterThan(1);
  await open();
  await pressButton('打印');
  await answer('请确认是否打印？', '取消');
  expect(screen.queryByText('功能')).toBeNull();
});
