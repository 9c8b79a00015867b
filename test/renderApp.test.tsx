import { fireEvent, screen, waitFor } from '@testing-library/react';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { renderApp } from '#test/renderApp';
// Loads the many modules before the tests, whose time is limited.
import '#/screens/dealer/home';

const routes = () => navigationRef.getRootState()?.routes.map(({ name }) => name);

test('a real screen is drawn for the signed-in user', async () => {
  await renderApp('dealer/home', {
    params: { tab: 'dealer/user' },
    user: { userType: WHOLESALE_USER, clientName: '李记餐饮' },
  });
  expect(await screen.findByText('李记餐饮')).toBeTruthy();
});

test('a screen that is open already is returned to, never opened twice', async () => {
  await renderApp('dealer/home', { below: ['homepage/index'] });
  navigate('homepage/index');
  await waitFor(() => expect(routes()).toEqual(['homepage/index']));
});

test('signing out asks first, and leads to the launch screen', async () => {
  const { store } = await renderApp('dealer/home', {
    params: { tab: 'dealer/user' },
    user: { userType: WHOLESALE_USER },
  });
  fireEvent.click(await screen.findByRole('button', { name: '退出登录' }));
  fireEvent.click(await screen.findByRole('button', { name: '确定' }));
  await waitFor(() => expect(routes()).toEqual(['launch']));
  expect(store.getState().login.access_token).toBe('');
});
