import { screen, waitFor } from '@testing-library/react';
import { fetchDoList, toDoParams } from '#/screens/homepage/home/toDos';
import { toDoTypes } from '#/services/text/sharedEnums';
import { onDay } from '#test/hands';
import { renderApp } from '#test/renderApp';

/** By the first letters of the numbers that the list shows. */
test.each([
  ['retail/pos-price-adjustment/orders', /^TP26/],
  ['vio/purchase-order/orders#params', /^PO26/],
  ['vio/transfer-in-orders/orders', /^MI26/],
  ['whs/wholesale-orders/orders', /^WB26/],
])('%s counts what its list shows', async (key, number) => {
  onDay('2026-12-24');
  const type = toDoTypes().get(key)!;
  const params = toDoParams(type, '月', { branchNum: 99, branchName: '总部' });
  const { store } = await renderApp(key.split('#')[0]!, { params });
  const { [type.value]: count } = await fetchDoList('月', store.getState());
  expect(count).toBeGreaterThan(0);
  await waitFor(() => expect(screen.getAllByRole('button', { name: number })).toHaveLength(count!), {
    timeout: 20_000,
  });
});
