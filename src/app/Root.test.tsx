import { render, waitFor } from '@testing-library/react';
import { Root } from '#/app/Root';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { dispatch, getSession } from '#/services/session/session';
import { setUser, userSlice } from '#/services/session/user';

test('a phone that draws the app anew keeps the signed-in user', async () => {
  const first = render(<Root />);
  await waitFor(() => expect(navigationRef.isReady()).toBe(true));
  dispatch(setUser({ ...userSlice.initialState, userName: '陈晨' }));
  first.unmount();
  render(<Root />);
  await waitFor(() => expect(navigationRef.isReady()).toBe(true));
  expect(getSession().user.userName).toBe('陈晨');
});
