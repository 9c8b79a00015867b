import { configureStore } from '@reduxjs/toolkit';
import { fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { PreferenceSwitch } from '#/components/input/PreferenceSwitch';
import { preferencesSlice } from '#/services/session/preferences';
import { bindSession } from '#/services/session/session';

test('switches of the same choice move together', () => {
  const store = configureStore({ reducer: { preferences: preferencesSlice.reducer } });
  bindSession(store as unknown as Parameters<typeof bindSession>[0]);
  render(
    <Provider store={store}>
      <PreferenceSwitch name="enableScale" title="启用蓝牙磅秤" />
      <PreferenceSwitch name="enableScale" title="磅秤" />
    </Provider>,
  );
  const states = () => screen.getAllByRole<HTMLInputElement>('switch').map(({ checked }) => checked);
  fireEvent.click(screen.getByRole('switch', { name: '磅秤' }));
  expect(states()).toEqual([true, true]);
  expect(store.getState().preferences.enableScale).toBe(true);
});
