import { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import { Platform } from 'react-native';
import { turnsPass } from '#test/turns';

jest.mock('expo-secure-store', () => ({
  setItemAsync: jest.fn(),
  deleteItemAsync: jest.fn(),
  getItemAsync: jest.fn(),
}));

test('a sign-out is not overtaken by the renewal before it', async () => {
  let stored: string | null = null;
  jest.mocked(setItemAsync).mockImplementation(async (_, value) => {
    await turnsPass();
    stored = value;
  });
  jest.mocked(deleteItemAsync).mockImplementation(async () => {
    stored = null;
  });
  jest.mocked(getItemAsync).mockImplementation(async () => stored);

  Platform.OS = 'ios';
  const { secureTokens } = require('#/app/secureTokens') as typeof import('#/app/secureTokens');
  const safe = secureTokens!;
  await safe.write({ access_token: 'a', refresh_token: 'r' });
  expect(await safe.read()).toEqual({ access_token: 'a', refresh_token: 'r' });
  void safe.write({ access_token: 'b', refresh_token: 's' });
  await safe.write({ access_token: '', refresh_token: '' });
  expect(await safe.read()).toBeUndefined();
});
