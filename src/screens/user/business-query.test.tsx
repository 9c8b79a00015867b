import { fireEvent, screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { initialState } from '#/services/session/preferences';
import { renderApp } from '#test/renderApp';

test('each list of orders gets a period of its own, and nothing else changes', async () => {
  const { store } = await renderApp('user/business-query');
  const filter = () => store.getState().preferences.filter;
  const before = filter();
  const row = await screen.findByRole('button', { name: '调出单 请选择' });
  fireEvent.click(row);
  fireEvent.click(await screen.findByText('最近一周'));
  fireEvent.click(await screen.findByRole('button', { name: '确定' }));
  await waitFor(() => expect(filter()).toEqual({ ...before, transferOutOrders: { date: 2 } }));
  expect(row.textContent).toContain('最近一周');
});

test.each([
  ['requestOrders', 'vio/request-orders/orders'],
  ['transferInOrders', 'vio/transfer-in-orders/orders'],
  ['transferOutOrders', 'vio/transfer-out-orders/orders'],
  ['wholesaleIner', 'vio/center-internal-apply/orders'],
] as const)('the list of %s opens with the chosen period', async (list, route) => {
  const { filter } = initialState;
  const { requests } = await renderApp(route, {
    state: { preferences: { ...initialState, filter: { ...filter, [list]: { date: 3 } } } },
  });
  const monthAgo = dayjs().subtract(1, 'month').format('YYYY-MM-DD');
  await waitFor(() =>
    expect(requests.filter(({ query, body }) => JSON.stringify([query, body]).includes(monthAgo))).not.toEqual([]),
  );
});
