import { screen, waitFor, within } from '@testing-library/react';
import { press } from '#test/hands';
import { renderApp } from '#test/renderApp';

const ROUTE = 'crm/coin-purse-statistics/data';

test('a movement is either put in or taken out, and the newest come first', async () => {
  const { requests } = await renderApp(ROUTE);
  await screen.findAllByText('门店当前结余');
  await press('零钱包明细');
  const bills = await screen.findAllByText('订单编号');
  const card = (place: number) => within(bills[place]!.parentElement!.parentElement!);
  expect(card(0).getByText('存入金额').parentElement!.textContent).toBe('存入金额0.75');
  expect(card(0).getByText('会员手机号').parentElement!.textContent).toBe('会员手机号0');
  expect(card(1).getByText('存入金额').parentElement!.textContent).toBe('存入金额0.00');
  expect(card(1).getByText('消费金额').parentElement!.textContent).toBe('消费金额0.50');
  const asked = requests.at(-1)!.body as { start: string; end: string };
  expect([asked.start.slice(10), asked.end.slice(10)]).toEqual([' 00:00:00', ' 23:59:59']);
});

test('a company without members is told so', async () => {
  const state = { unionUser: { app_types: [], company: { new_interface_flag: false } } as never };
  const { requests } = await renderApp(ROUTE, { state });
  await waitFor(() => expect(screen.getByText('请联系管理员开通会员系统')).toBeTruthy());
  expect(requests.filter(({ path }) => path.includes('dorvik'))).toEqual([]);
});
