import { act, screen, waitFor } from '@testing-library/react';
import { draftOf } from '#/documents/documentStore';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { changeClaim, saveClaimLine } from '#/trade/wholesale/claim/claim';
import { type ClaimLine, claimSlice } from '#/trade/wholesale/claim/claimDraft';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const client = { userType: 'WHOLESALEUSER', branchNum: 2, clientFid: 'C001', clientName: '李记餐饮' };
const RIGHTS = ['销售价查询', '售后申请', '售后申请编辑'];

/**
 * Returns one of the client's audited sales. An application stays open until its screen is closed, so each test uses
 * another sale.
 */
function withSale(place = 0) {
  const backOffice = createBackOffice();
  const sales = backOffice.world.documents('sale');
  const { orderFid: id } = sales.find({ limit: 5, orderState: '审核', clientFid: 'C001' })[place]!;
  return { backOffice, id: id as string, details: sales.read(id).details, sales };
}
const open = (route: 'dealer/sale-order' | 'dealer/inner-order', { backOffice, id }: ReturnType<typeof withSale>) =>
  renderApp(route, { below: ['dealer/home'], backOffice, user: { ...client, privileges: RIGHTS }, params: { id } });

test('goods that stay with the client can’t be chosen, and an application needs a reason', async () => {
  const sale = withSale();
  const [first, second] = sale.details;
  sale.backOffice.world.goods.find(({ itemNum }) => itemNum === first.itemNum)!.noAllowReturn = true;
  await open('dealer/inner-order', sale);
  await screen.findByText('该商品不可退货');
  expect(screen.queryByRole('checkbox', { name: `选择${first.itemName}` })).toBeNull();
  await press(first.itemName);
  expect(shownRoute()).toBe('dealer/inner-order');

  await user.click((await screen.findAllByRole('checkbox', { name: `选择${second.itemName}` })).at(-1)!);
  await press('提交');
  await answer('请选择退货原因');
  expect(sale.backOffice.requests.some(({ path }) => path.endsWith('whsinnerorder.saveorupdate'))).toBe(false);
});

test('more than was sold can’t go back, and a changed quantity is applied for', async () => {
  const sale = withSale(1);
  await open('dealer/inner-order', sale);
  const { itemUseQty, itemUseUnit, itemName } = sale.details.at(-1);
  const box = await screen.findByRole('checkbox', { name: `选择${itemName}` });
  await pressButton('增加');
  await answer(`最多可退${itemUseQty}${itemUseUnit}`);
  expect(box.getAttribute('aria-checked')).toBe('false');
  const isOff = () => screen.getByRole('button', { name: '提交' }).getAttribute('aria-disabled') === 'true';
  expect(isOff()).toBe(true);
  await pressButton('减少');
  await waitFor(() => expect(box.getAttribute('aria-checked')).toBe('true'));
  expect(isOff()).toBe(false);
});

test('a void sale offers nothing, and one that was applied for can’t be applied for again', async () => {
  const gone = withSale();
  gone.sales.void(gone.id);
  const { unmount } = await open('dealer/sale-order', gone);
  await screen.findByText('审核人');
  expect(screen.queryByText('申请售后')).toBeNull();
  unmount();

  const sale = withSale();
  sale.sales.move(sale.id, 'audited', 'audited', { generatedInnerOrder: true });
  await open('dealer/sale-order', sale);
  const button = await screen.findByRole('button', { name: '申请售后' });
  await waitFor(() => expect(button.getAttribute('aria-disabled')).toBe('true'));
});

test('whoever comes back from an application can’t make another while the sale can’t be read', async () => {
  const sale = withSale(2);
  await open('dealer/sale-order', sale);
  const isOff = () => screen.getByRole('button', { name: '申请售后' }).getAttribute('aria-disabled') === 'true';
  await waitFor(() => expect(isOff()).toBe(false));
  await press('申请售后');
  await arriveAt('dealer/inner-order');
  sale.backOffice.faults.push({ path: 'wholesaleorder.findone', reply: { code: 1, msg: '读取失败' } });
  act(() => navigationRef.goBack());
  await arriveAt('dealer/sale-order');
  // Waits until the reading has ended.
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(isOff()).toBe(true);
});

test('an application that was dropped begins anew', async () => {
  const sale = withSale(3);
  await open('dealer/sale-order', sale);
  const begin = async () => {
    const button = await screen.findByRole('button', { name: '申请售后' });
    await waitFor(() => expect(button.getAttribute('aria-disabled')).not.toBe('true'));
    await press('申请售后');
    return (await screen.findAllByRole('checkbox', { name: `选择${sale.details[0].itemName}` }))[0]!;
  };
  await user.click(await begin());
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt('dealer/sale-order');
  expect((await begin()).getAttribute('aria-checked')).toBe('false');
});

test('a client who only submits applications goes on with the unfinished one, or clears it for a new one', async () => {
  const unfinished = {
    ...claimSlice.initialState.order,
    whsInnerOrderDetails: [{ orderDetailNum: 1, itemUseQty: 1 }],
  };
  const { store } = await renderApp('dealer/home', {
    user: { ...client, privileges: ['售后申请', '售后申请审核'] },
    params: { tab: 'dealer/orders' },
    state: { wholesaleInner: { order: unfinished } as never },
  });
  const lines = () => store.getState().wholesaleInner.order.whsInnerOrderDetails.length;
  await press('售后');
  await press('未完成单据');
  await arriveAt('whs/wholesale-inner/goods');
  expect(lines()).toBe(1);
  act(() => navigationRef.goBack());
  await arriveAt('dealer/home');
  await press('申请售后');
  await answer(/^新建单据会清除未完成单据.* 售后申请单/);
  await arriveAt('whs/wholesale-inner/goods');
  expect(lines()).toBe(0);
});

test('a client complains of an order with what has arrived of it and may go back', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('wholesale');
  const { orderFid: id } = orders.find({ limit: 50, clientFid: 'C001' }).find((each) => {
    const { orderSaleState, details } = orders.read(each.orderFid);
    return orderSaleState === '发货完成' && details.length > 1;
  })!;
  const [stays, returns] = orders.read(id).details;
  backOffice.world.goods.find(({ itemNum }) => itemNum === stays.itemNum)!.noAllowReturn = true;
  const { store } = await renderApp('dealer/order', {
    below: ['dealer/home'],
    backOffice,
    user: { ...client, privileges: RIGHTS },
    params: { id },
  });
  await press('申请售后');
  await arriveAt('whs/wholesale-inner/create');
  const lines = store.getState().wholesaleInner.order.whsInnerOrderDetails;
  expect(lines.map(({ itemNum }) => itemNum)).not.toContain(stays.itemNum);
  expect(lines.find(({ itemNum }) => itemNum === returns.itemNum)).toMatchObject({
    itemUseQty: 0,
    itemOriginalQty: returns.itemQty,
  });
  // The same order opens the unfinished application again.
  const claim = draftOf(claimSlice);
  const [line] = claim.get().order.whsInnerOrderDetails as [ClaimLine];
  act(() => {
    changeClaim(claim, { innerOrderMemo: '压坏了' });
    saveClaimLine(claim, { ...line, itemUseQty: 1 });
  });
  await pressButton('返回');
  await arriveAt('dealer/order');
  await press('申请售后');
  await arriveAt('whs/wholesale-inner/create');
  expect(claim.get().order.innerOrderMemo).toBe('压坏了');
  // The unfinished application also allows the quantity that has arrived since.
  for (let i = 0; i < 2; i++) await pressButton('返回');
  const details = orders.read(id).details.map((line: Fields) => ({ ...line, itemSaleQty: line.itemSaleQty + 1 }));
  orders.note(id, { details });
  act(() => navigate('dealer/order', { id }));
  await press('申请售后');
  await waitFor(() =>
    expect(claim.get().order.whsInnerOrderDetails[0]).toMatchObject({
      itemUseQty: 1,
      itemOriginalQty: returns.itemQty + 1,
    }),
  );
});
