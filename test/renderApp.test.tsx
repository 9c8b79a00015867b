import { fireEvent, screen, waitFor } from '@testing-library/react';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { renderApp } from '#test/renderApp';

const routes = () => navigationRef.getRootState()?.routes.map(({ name }) => name);

test('a real screen is drawn for the signed-in user', async () => {
  const { requests } = await renderApp('dealer/home', { user: { branchName: '测试门店' } });
  expect(await screen.findByText('陈晨')).toBeTruthy();
  expect(screen.getByText('测试门店')).toBeTruthy();
  expect(requests.filter(({ path }) => !path.includes('heartbeat'))).toEqual([]);
});

test('a screen that is open already is returned to, never opened twice', async () => {
  await renderApp('dealer/home', { below: ['homepage/index'] });
  navigate('homepage/index');
  await waitFor(() => expect(routes()).toEqual(['homepage/index']));
});

test('signing out asks first, and leads to the launch screen', async () => {
  const { store } = await renderApp('dealer/home');
  fireEvent.click(await screen.findByRole('button', { name: '退出登录' }));
  fireEvent.click(await screen.findByRole('button', { name: '确定' }));
  await waitFor(() => expect(routes()).toEqual(['launch']));
  expect(store.getState().login.access_token).toBe('');
});
