import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { press, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const asked = (requests: readonly { path: string }[], call: string) =>
  requests.filter(({ path }) => path.endsWith(call)).length;

test('rooms of the mini-program can be fetched anew, and say whether they were audited', async () => {
  const { requests } = await renderApp('zorvane/zorvane-live-promotion/orders', { state: mallUser() });
  await screen.findByText('冬日水果专场');
  await screen.findByText('周敏(zhoumin)');
  const before = asked(requests, 'newlive.page');
  await press('同步直播间信息');
  await waitFor(() => expect(asked(requests, 'newlive.page')).toBeGreaterThan(before));
  expect(asked(requests, 'newlive.sync')).toBe(1);
  await user.click(screen.getByRole('tab', { name: '未开播' }));
  await screen.findByText('待审核');
  await screen.findByText('已审核');
});

test('a mall with a platform of its own sees the rooms there', async () => {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('mall-settings', { vhall_app_key: 'k1' });
  await renderApp('zorvane/zorvane-live-promotion/orders', { backOffice, state: mallUser([]) });
  await screen.findByText('店长教你挑水果');
  for (const text of ['同步直播间信息', '新建直播', /zhoumin/]) expect(screen.queryByText(text)).toBeNull();
});
