import { screen, waitFor } from '@testing-library/react';
import { fetchDoList, toDoParams } from '#/screens/homepage/home/toDos';
import { toDoTypes } from '#/screens/homepage/home/toDoTypes';
import { onDay } from '#test/hands';
import { renderApp } from '#test/renderApp';

const headOffice = { branchNum: 99, branchName: '总部' };
const centre = { branchNum: 2, branchName: '城南配送中心', branchRdc: true };

/** Recognises the lists by the first letters of their numbers. */
test.each([
  ['retail/pos-price-adjustment/orders', /^TP26/, headOffice],
  ['vio/purchase-order/orders#params', /^PO26/, headOffice],
  ['vio/purchase-order/orders#params', /^PO26/, centre],
  ['vio/transfer-in-orders/orders', /^MI26/, headOffice],
  ['vio/transfer-in-orders/orders', /^MI26/, centre],
  ['whs/wholesale-orders/orders', /^WB26/, headOffice],
  ['whs/wholesale-orders/orders', /^WB26/, centre],
])('%s counts what its list shows', async (key, number, user) => {
  onDay('2026-12-24');
  const type = toDoTypes().get(key)!;
  const params = toDoParams(type, '周', user);
  const { store } = await renderApp(key.split('#')[0]!, { user, params });
  const { [type.value]: count } = await fetchDoList('周', store.getState());
  expect(count).toBeGreaterThan(0);
  await waitFor(() => expect(screen.getAllByRole('button', { name: number })).toHaveLength(count!), {
    timeout: 20_000,
  });
});
