import { render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { createAppStore } from '#/app/appStore';
import { PersistGate } from '#/app/PersistGate';
import { setPreferences } from '#/services/session/preferences';
import { bindSession } from '#/services/session/session';

jest.mock('#/services/diagnostics/crashReport', () => ({ processError: jest.fn() }));

test('screens wait for the state, and the state is written when the page is left', async () => {
  const { store, persistor } = createAppStore();
  bindSession(store, persistor);
  render(
    <PersistGate persistor={persistor}>
      <Text>首页</Text>
    </PersistGate>,
  );
  expect(screen.queryByText('首页')).toBeNull();
  await screen.findByText('首页');

  store.dispatch(setPreferences({ locale: 'vi' }));
  window.dispatchEvent(new Event('pagehide'));
  expect(localStorage.getItem('persist:preferences')).toContain('"vi"');
});
