import { screen, waitFor, within } from '@testing-library/react';
import { product } from '#/services/numbers/round';
import { features } from '#/services/session/features';
import { createBackOffice } from '#backoffice/backOffice';
import { goods } from '#backoffice/seed/goods';
import { arriveAt, user as hand, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.replaceProperty(features, 'wholesaleItemMemo', ['10001']);

const { itemWholesalePrice: itemPrice = 0 } = goods.find(({ itemNum }) => itemNum === 1013)!;
const pears = {
  orderDetailNum: 1,
  itemNum: 1013,
  itemName: '鸭梨大果',
  itemUnit: '公斤',
  itemUseUnit: '箱',
  itemUseRate: 10,
  itemUseQty: 1,
  itemQty: 10,
  itemPrice,
  itemUsePrice: product(itemPrice, 10),
};
const client = { userType: 'WHOLESALEUSER', clientFid: 'C001', bookCode: '10001', branchNum: 2, privileges: [] };

async function open(itemMemo: string) {
  const app = await renderApp('dealer/detail', { user: client, params: { item: { ...pears, itemMemo } } });
  const memo = await screen.findByPlaceholderText<HTMLInputElement>('填写备注');
  const ordered = () => app.store.getState().wholesale.order.details.map((line) => line.itemMemo);
  return { memo, ordered };
}

test('the remark that a client usually gives stands in a line that has none, and can be taken out', async () => {
  const { memo, ordered } = await open('');
  await waitFor(() => expect(memo.value).toBe('要熟一点的'));
  await hand.clear(memo);
  expect(memo.value).toBe('');
  await pressButton('确定');
  await waitFor(() => expect(ordered()).toEqual(['']));
});

test('a remark of the line’s own stays', async () => {
  const { memo, ordered } = await open('不要压坏');
  await pressButton('确定');
  await waitFor(() => expect(ordered()).toEqual(['不要压坏']));
  expect(memo.value).toBe('不要压坏');
});

/** Opens a line of a saved order, whose price differs from today's. */
async function openOrdered(setting: object = {}) {
  const ordered = { ...pears, itemPrice: 7, itemUsePrice: 70 };
  const order = { clientFid: 'C001', branchNum: 2, details: [ordered] };
  const { store } = await renderApp('dealer/order-detail', {
    below: ['dealer/home'],
    user: { ...client, privileges: ['订货价查询'] },
    params: { item: ordered },
    state: { wholesale: { order: order as never }, setting },
  });
  await screen.findByRole('button', { name: '增加' });
  return () => store.getState().wholesale.order.details[0]!;
}

test('a line of an order is counted in its own screen, and the order takes it on 确定 at the price of today', async () => {
  const line = await openOrdered();
  expect(screen.getByText('¥70.00/箱')).toBeTruthy();
  await pressButton('增加');
  await screen.findByText('2');
  expect(line().itemUseQty).toBe(1);
  await pressButton('确定');
  await waitFor(() => expect(line()).toMatchObject({ orderDetailNum: 1, itemUseQty: 2, itemQty: 20, itemPrice }));
  const { itemQty, itemMoney } = line();
  expect(itemMoney).toBeCloseTo(itemPrice * itemQty, 2);
});

test('whoever only looks at a line of an order leaves its price', async () => {
  const line = await openOrdered();
  await pressButton('确定');
  await arriveAt('dealer/home');
  expect(line()).toMatchObject({ itemUseQty: 1, itemPrice: 7 });
});

test('a quantity that was raised to the least one is ordered as it is shown', async () => {
  const line = await openOrdered({ wholesaleOrderAmountLower: 5 });
  await screen.findByText('5');
  await pressButton('确定');
  await waitFor(() => expect(line()).toMatchObject({ itemUseQty: 5, itemQty: 50, itemPrice }));
});

test('all parts of a kit can be counted where a line of a saved order belongs to one', async () => {
  const { goods } = createBackOffice().world;
  const parts = goods.find(({ posItemKits }) => posItemKits)!.posItemKits!;
  const details = parts.map(({ kitItemNum }, index) => ({ ...pears, orderDetailNum: index + 1, itemNum: kitItemNum }));
  await renderApp('dealer/order-detail', {
    user: client,
    params: { item: details[0]! },
    state: {
      wholesale: { order: { clientFid: 'C001', branchNum: 2, details } as never },
      setting: { kitItemByFatherItemRequest: true },
    },
  });
  await pressButton('增加');
  const sheet = (await screen.findByText('取消')).closest<HTMLElement>('[role=dialog]')!;
  expect(within(sheet).getAllByLabelText('增加')).toHaveLength(parts.length);
});

test('of two grades in the cart either can be reduced, but not raised', async () => {
  jest.replaceProperty(features, 'wholesaleGrade', ['10001']);
  const graded = createBackOffice().world.goods.find(({ posItemGrades = [] }) => posItemGrades.length > 1)!;
  const [first, second] = graded.posItemGrades!;
  const inCart = [first!, second!].map(({ itemGradeNum, itemGradeName }, index) => ({
    ...pears,
    ...{ orderDetailNum: index + 1, itemNum: graded.itemNum, itemType: 10, itemGradeNum, itemName: itemGradeName },
    itemUseQty: 2,
  }));
  const { store } = await renderApp('dealer/home', {
    user: client,
    params: { tab: 'dealer/cart' },
    state: { wholesale: { order: { clientFid: 'C001', branchNum: 2, details: inCart } as never } },
  });
  const quantities = () => store.getState().wholesale.order.details.map(({ itemUseQty }) => itemUseQty);
  await pressButton('减少');
  const sheet = (await screen.findByText('取消')).closest<HTMLElement>('[role=dialog]')!;
  await hand.click(within(sheet).getAllByLabelText('增加')[0]!);
  await screen.findByText('只能添加一个分级明细商品');
  await hand.click(within(sheet).getAllByLabelText('减少')[0]!);
  await hand.click(within(sheet).getByText('确定'));
  await waitFor(() => expect(quantities()).toEqual([1, 2]));
});
