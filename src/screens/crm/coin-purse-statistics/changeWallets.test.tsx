import { screen, waitFor } from '@testing-library/react';
import { press } from '#test/hands';
import { renderApp } from '#test/renderApp';

const ROUTE = 'crm/coin-purse-statistics/data';

test('a movement is either put in or taken out, and the newest come first', async () => {
  const { requests } = await renderApp(ROUTE);
  await screen.findAllByText('门店当前结余');
  await press('零钱包明细');
  const bills = await screen.findAllByText('订单编号');
  const texts = bills.map((bill) => bill.parentElement!.parentElement!.textContent!);
  for (const text of texts) expect(text).toMatch(/存入金额0\.00消费金额|消费金额0\.00$/);
  const times = texts.map((text) => /结账时间(.{19})/.exec(text)![1]!);
  expect(times).toEqual([...times].sort().reverse());
  const asked = requests.at(-1)!.body as { start: string; end: string };
  expect([asked.start.slice(10), asked.end.slice(10)]).toEqual([' 00:00:00', ' 23:59:59']);
});

test('a company without members is told so', async () => {
  const state = { unionUser: { app_types: [], company: { new_interface_flag: false } } as never };
  const { requests } = await renderApp(ROUTE, { state });
  await waitFor(() => expect(screen.getByText('请联系管理员开通会员系统')).toBeTruthy());
  expect(requests.filter(({ path }) => path.includes('dorvik'))).toEqual([]);
});
