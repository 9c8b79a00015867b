import { act, screen, waitFor } from '@testing-library/react';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { setPreferences } from '#/services/session/preferences';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { turnsPass } from '#test/turns';

const client = { userType: 'WHOLESALEUSER', clientFid: 'C001', branchNum: 2, privileges: ['订货价查询'] };
const order = { clientFid: 'C001', branchNum: 2, details: [] } as never;

async function openShelf(setting: object = {}, backOffice = createBackOffice()) {
  const app = await renderApp('dealer/home', { backOffice, user: client, state: { setting, wholesale: { order } } });
  /** Returns the last request for goods. */
  const asked = () => backOffice.requests.findLast(({ path }) => path.endsWith('itemcategorycode'))?.body;
  return { ...app, backOffice, asked };
}

test('the shelf follows the switch that hides goods without stock', async () => {
  const { asked, store } = await openShelf();
  await waitFor(() => expect(asked()).toMatchObject({ filterInverytoryAmountZero: false }));
  act(() => void store.dispatch(setPreferences({ filterWholesaleNoStock: true })));
  await waitFor(() => expect(asked()).toMatchObject({ filterInverytoryAmountZero: true }));
});

test('promoted goods are marked on the shelf', async () => {
  const backOffice = createBackOffice();
  const [promoted, usual] = backOffice.world.goods;
  Object.assign(promoted!, { policyPrice: 1 });
  await openShelf({}, backOffice);
  const nameOf = async (name: string) => (await screen.findByText(new RegExp(`${name}$`))).textContent;
  expect([await nameOf(promoted!.itemName), await nameOf(usual!.itemName)]).toEqual([
    `【促】${promoted!.itemName}`,
    usual!.itemName,
  ]);
});

test('a client orders by a template, and another one empties the cart after a question', async () => {
  const { asked, store, backOffice } = await openShelf({ enableWholesaleBookTemplate: true });
  const cart = () => {
    const { clientRequestTimeFoodId, details } = store.getState().wholesale.order;
    return [clientRequestTimeFoodId, details.length];
  };
  await screen.findByText('请先选择订货模板');
  expect(asked()).toBeUndefined();
  backOffice.faults.push({ path: 'clientrequest.find', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  await press('早市');
  await answer('系统繁忙', '重试');
  await waitFor(() => expect(asked()).toMatchObject({ clientRequestTimeFoodId: 1 }));
  await pressButton('添加');
  expect(cart()).toEqual([1, 1]);

  await press('订货模板');
  await press('晚市');
  await answer('更换订货模板会清空购物车，是否继续?', '取消');
  expect(cart()).toEqual([1, 1]);
  await press('订货模板');
  await press('晚市');
  await answer('更换订货模板会清空购物车，是否继续?');
  await screen.findByText('订货模板变更，清空购物车，请继续订货');
  expect(cart()).toEqual([2, 0]);
  await waitFor(() => expect(asked()).toMatchObject({ clientRequestTimeFoodId: 2 }));
});

test('after an order the shelf shows what is left for the client to order', async () => {
  const backOffice = createBackOffice();
  const { handle, requests } = backOffice;
  backOffice.handle = async (request) => {
    const answered = await handle(request);
    const hasOrdered = requests.some(({ path }) => path.endsWith('wholesalebook.saveoraudit'));
    if (!request.url.includes('itemcategorycode') || !hasOrdered) return answered;
    const { code, result } = JSON.parse(answered.text);
    const today = { pos_item_upper_limit: 500, has_request_use_qty: 500 };
    return {
      ...answered,
      text: JSON.stringify({ code, result: result.map((goods: object) => ({ ...goods, ...today })) }),
    };
  };
  const { store } = await openShelf({}, backOffice);
  await pressButton('添加');
  await press('购物车');
  await pressButton('确认');
  await arriveAt('dealer/confirm');
  await press('提交订单');
  await answer(/订单金额/);
  await arriveAt('dealer/result');
  await press('返回首页');
  await arriveAt('dealer/home');
  await waitFor(() => expect(store.getState().wholesale.order.details).toEqual([]));
  await waitFor(() => expect(screen.queryByLabelText('正在努力加载中...')).toBeNull());
  await pressButton('添加');
  await answer(/^每日订购上限/);
});

test('what the cart holds of goods that have run out is seen, and can be taken back', async () => {
  const { itemNum, itemName } = createBackOffice().world.goods[0]!;
  const gone = {
    orderDetailNum: 1,
    itemNum,
    itemName,
    itemUseQty: 2,
    itemUseRate: 1,
    itemUseUnit: '箱',
    itemInventoryQty: 0,
  };
  const { store } = await renderApp('dealer/home', {
    user: client,
    params: { tab: 'dealer/cart' },
    state: { wholesale: { order: { clientFid: 'C001', branchNum: 2, details: [gone] } as never } },
  });
  await pressButton('减少');
  await answer('不可以超过库存0箱');
  expect(store.getState().wholesale.order.details).toEqual([]);
});

test('notices wait for a client who has gone on; a withdrawn one is passed over, and those after it are read', async () => {
  const backOffice = createBackOffice();
  const { handle, requests } = backOffice;
  const notices = [1, 2, 3, 4].map((noticeId) => ({ noticeId, noticeTitle: `公告${noticeId}`, noticeTop: true }));
  const replies = (url: string) => {
    if (url.includes('centernotice.find')) return notices;
    const id = Number(new URL(url).searchParams.get('notice_id'));
    return id % 2 ? { ...notices[id - 1], noticeContext: '<p>内容</p>' } : null;
  };
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  backOffice.handle = async (request) => {
    const answered = await handle(request);
    if (request.url.includes('centernotice.read')) await arrival;
    return /centernotice.(find|read)/.test(request.url)
      ? { ...answered, status: 200, text: JSON.stringify({ code: 0, result: replies(request.url) }) }
      : answered;
  };
  const { store } = await openShelf({}, backOffice);
  await waitFor(() => expect(requests.some(({ path }) => path.endsWith('centernotice.read'))).toBe(true));
  await press('搜索商品');
  await arriveAt('dealer/search');
  arrive();
  await turnsPass();
  expect(screen.queryByText('公告1')).toBeNull();
  act(() => navigationRef.goBack());
  await screen.findByText('公告1');
  await waitFor(() => expect(screen.getByRole('button', { name: '确认' })).toBeTruthy(), { timeout: 7000 });
  await pressButton('确认');
  await screen.findByText('公告3');
  await pressButton('确认');
  await waitFor(() => expect(store.getState().preferences.confirmedNotices).toEqual([1, 2, 3, 4]));
  expect(requests.filter(({ path }) => path.endsWith('centernotice.markread'))).toHaveLength(1);
}, 15_000);

test('a client agrees to the freight that is sent, also where it wasn’t known before', async () => {
  const backOffice = createBackOffice();
  const reply = { code: 0, result: { fixedFreight: 8, type: '' } };
  const { store } = await openShelf({}, backOffice);
  await pressButton('添加');
  await waitFor(() => expect(store.getState().wholesale.order.details).toHaveLength(1));
  backOffice.faults.push({ path: 'client.money.read', reply });
  await press('购物车');
  await pressButton('确认');
  await press('提交订单');
  await answer(/^订单金额.*（运费:¥8.00）/);
  await arriveAt('dealer/result');
  const sent = backOffice.requests.findLast(({ path }) => path.endsWith('wholesalebook.saveoraudit'));
  expect(sent?.body).toMatchObject({ wholesaleBookPostFee: 8 });
});

test('a client whose organisation gives no answer can read its funds again', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'fund.group.change', drop: 'reply', times: 1 });
  await renderApp('dealer/home', { backOffice, user: client, params: { tab: 'dealer/user' } });
  await answer(/^网络连接异常/, '重试');
  await screen.findByText('记账户余额');
});

test('two movements of a balance in the same second both stay when the list is renewed', async () => {
  const backOffice = createBackOffice();
  const { handle } = backOffice;
  const sold = { orderFid: 'XS1', operationTime: '2026-07-01 08:00:00', operationType: '批发销售' };
  let answers = 0;
  backOffice.handle = async (request) => {
    const answered = await handle(request);
    if (!request.url.includes('client.findbalanceflow')) return answered;
    answers += 1;
    const clientBalanceFlows = [
      { ...sold, symbol: '-', operationMoney: 80, accountBalance: 20 },
      { ...sold, symbol: '+', operationMoney: 30, accountBalance: 50 + answers },
    ];
    return { ...answered, text: JSON.stringify({ code: 0, result: { clientBalanceFlows } }) };
  };
  await renderApp('dealer/balance', { backOffice, user: client, params: { money: { clientBranchBalance: 50 } } });
  await press('-80');
  await arriveAt('dealer/balance-details');
  navigationRef.goBack();
  await screen.findByText('余：52');
  expect(screen.getByText('-80')).toBeTruthy();
});
