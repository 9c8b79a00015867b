import { fireEvent, screen, waitFor } from '@testing-library/react';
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
