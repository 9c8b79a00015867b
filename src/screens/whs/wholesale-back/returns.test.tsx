import { screen, waitFor, within } from '@testing-library/react';
import { settingSlice } from '#/services/session/setting';
import { userSlice } from '#/services/session/user';
import {
  createWholesaleReturnLine,
  type WholesaleReturnOrder,
  wholesaleBackSlice,
} from '#/trade/wholesale/return/wholesaleReturn';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const MAKE = '批发退货单制单';
const PRICES = ['销售价查询', '销售价编辑'];
const staff = { branchNum: 2, privileges: [...PRICES, MAKE, '批发退货单审核', '库存查询'] };

const savesOf = ({ requests }: BackOffice) =>
  requests.filter(({ path }) => path.endsWith('wholesalereturn.saveoraudit'));

test('goods come back from a client through a broken connection, and there is one return', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('whs/wholesale-back/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: staff,
  });
  await press('客户');
  await arriveAt('common/select-client');
  await user.click((await screen.findAllByText(new RegExp(`^${backOffice.world.clients[0]!.clientName} `))).at(-1)!);
  await arriveAt('whs/wholesale-back/preselect');
  await press('确定');
  await arriveAt('whs/wholesale-back/goods');
  await pressButton('添加');
  await waitFor(() => expect(store.getState().wholesaleBack.order.details).toHaveLength(1));
  // The back button skips the unfinished return.
  await pressButton('返回');
  await arriveAt('whs/wholesale-back/preselect');
  await screen.findByText(/^最近操作时间：\d{4}-/);
  await press('未完成单据');
  await arriveAt('whs/wholesale-back/goods');
  await press('清单');
  await arriveAt('whs/wholesale-back/order');
  await user.type(await screen.findByPlaceholderText('输入订单备注'), '压坏了');

  backOffice.faults.push({ path: 'wholesalereturn.saveoraudit', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否审核退货单?');
  await answer(/可能已提交/);
  await press('审核');
  await answer('请确认是否审核退货单?');
  await arriveAt('common/result');
  expect(new Set(savesOf(backOffice).map(({ body }) => (body as { uuid: string }).uuid)).size).toBe(1);
  expect(backOffice.world.documents('saleReturn').find({ limit: 1 })).toMatchObject([{ orderMemo: '压坏了' }]);
  expect(store.getState().wholesaleBack.order.details).toEqual([]);
});

const head = { branchNum: 2, storehouseNum: 21, clientFid: 'C001', clientName: '李记餐饮' };

/** Opens a screen of a return with a number of boxes. */
async function open(
  route: string,
  costMode: string,
  {
    order = {},
    line = {},
    privileges = staff.privileges,
  }: { order?: Partial<WholesaleReturnOrder>; line?: Partial<WholesaleLine>; privileges?: string[] } = {},
) {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(({ itemCostMode }) => itemCostMode === costMode) as WholesaleGoods;
  const item: WholesaleLine = {
    ...createWholesaleReturnLine(goods, settingSlice.initialState, userSlice.initialState),
    itemUseQty: 2,
    itemQty: 2,
    ...line,
  };
  const app = await renderApp(route, {
    below: ['dealer/home'],
    backOffice,
    user: { ...staff, privileges },
    params: { item },
    state: { wholesaleBack: { order: { ...wholesaleBackSlice.initialState.order, ...head, details: [], ...order } } },
  });
  return { ...app, goods, lines: () => app.store.getState().wholesaleBack.order.details };
}

test('goods that are kept by lot ask for one before they are added', async () => {
  const { lines, goods } = await open('whs/wholesale-back/search', '手工指定');
  await user.type(await screen.findByPlaceholderText(/输入商品名称/), goods.itemName);
  await screen.findByText(new RegExp(`^${goods.itemName}`));
  await pressButton('添加');
  const sheet = await screen.findByRole('dialog', { name: '选择批次' });
  await user.click(within(sheet).getByText('取消'));
  await waitFor(() => expect(sheet.isConnected).toBe(false));
  expect(lines()).toEqual([]);

  await pressButton('添加');
  const again = await screen.findByRole('dialog', { name: '选择批次' });
  await user.click(within(again).getAllByText(/^\d{8}$/)[0]!);
  await waitFor(() => expect(lines()).toMatchObject([{ itemNum: goods.itemNum, itemUseQty: 1 }]));
  const [{ itemLotNumber, itemProductDate }] = lines() as [WholesaleLine];
  expect(itemLotNumber).toMatch(/^\d{8}$/);
  expect(itemProductDate).toBeTruthy();

  // Another lot has another production date.
  await press(new RegExp(`^${goods.itemName}`));
  await press('批次');
  const others = await screen.findByRole('dialog', { name: '选择批次' });
  await user.click(within(others).getAllByText(/^\d{8}$/)[1]!);
  await waitFor(() => expect(screen.queryByText(itemLotNumber!)).toBeNull());
  await press('确定');
  await waitFor(() => expect(lines()[0]!.itemLotNumber).not.toBe(itemLotNumber));
  expect(lines()[0]!.itemProductDate).not.toBe(itemProductDate);
});

test('goods of a sale are paid back at its price, whichever lot they go to', async () => {
  const { lines } = await open('whs/wholesale-back/edit', '手工指定', {
    order: { wholesaleOrderFid: 'PX1' },
    line: { itemPrice: 0.5 },
  });
  await press('批次');
  const sheet = await screen.findByRole('dialog', { name: '选择批次' });
  await user.click(within(sheet).getAllByText(/^\d{8}$/)[1]!);
  await waitFor(() => expect(sheet.isConnected).toBe(false));
  await press('确定');
  await waitFor(() => expect(lines()).toMatchObject([{ itemLotNumber: expect.any(String), itemPrice: 0.5 }]));
});

const audited = { state: { stateCode: 3, stateName: '审核' } };

test.each<[string, { order?: Partial<WholesaleReturnOrder>; privileges?: string[] }, string[]]>([
  ['a maker with all rights', {}, ['退货数量', '退货单价', '基本数量', '基本单价', '商品金额', '赠品数量']],
  ['one who may not change prices', { privileges: [MAKE, '销售价查询'] }, ['退货数量', '基本数量', '赠品数量']],
  [
    'a return that the warehouse has counted',
    { order: { orderSource: 'WMS' } },
    ['退货单价', '基本单价', '商品金额', '赠品数量'],
  ],
  ['an audited return', { order: audited }, []],
  ['one who makes no returns', { privileges: PRICES }, []],
])('what can be changed on a line: %s', async (_, given, expected) => {
  await open('whs/wholesale-back/edit', '加权平均法', given);
  await screen.findByLabelText('退货数量');
  const fields = screen
    .getAllByRole<HTMLInputElement>('textbox')
    .filter(({ readOnly, disabled }) => !readOnly && !disabled);
  expect(fields.map((field) => field.getAttribute('aria-label'))).toEqual(expected);
  expect(screen.queryAllByText('确定')).toHaveLength(expected.length ? 1 : 0);
});

test('a line needs a quantity or gifts, and prices stay with those who may see them', async () => {
  const { lines } = await open('whs/wholesale-back/edit', '加权平均法', { privileges: [MAKE] });
  const type = async (field: string, text: string) => {
    const input = await screen.findByLabelText(field);
    await user.clear(input);
    await user.type(input, text);
  };
  await type('退货数量', '0');
  expect(screen.queryByText('退货单价')).toBeNull();
  await press('确定');
  await answer('数量不可以为0');
  await type('赠品数量', '2');
  await press('确定');
  await waitFor(() => expect(lines()).toMatchObject([{ itemUseQty: 0, itemPresentUseQty: 2 }]));
  await waitFor(() => expect(shownRoute()).toBe('dealer/home'));
});
