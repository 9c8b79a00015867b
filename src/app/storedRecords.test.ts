import { configureStore } from '@reduxjs/toolkit';
import { parse } from '#/app/partedRecord';
import { createPersistor } from '#/app/persistence';
import { rootReducer, slices } from '#/app/rootReducer';
import type { LoginTokens } from '#/app/secureTokens';
import { processError } from '#/services/diagnostics/crashReport';
import { LogoutReason, logout } from '#/services/session/appActions';
import { updateToken } from '#/services/session/login';

jest.mock('#/services/diagnostics/crashReport', () => ({ processError: jest.fn() }));
jest.mock('#/services/platform/movedFiles', () => jest.requireActual('#/services/platform/movedFiles.ios'));
jest.mock('expo-file-system', () => ({
  Paths: { cache: { uri: 'file:///var/mobile/Containers/Data/Application/NEW-2/Library/Caches/' } },
}));

/** A phone with its records and its storage for tokens. */
function phone(inSafe?: LoginTokens) {
  const content = { tokens: inSafe };
  const safe = {
    read: async () => content.tokens,
    write: async ({ access_token, refresh_token }: LoginTokens) => {
      content.tokens = { access_token, refresh_token };
    },
  };
  const start = async () => {
    const store = configureStore({
      reducer: rootReducer(slices),
      middleware: (usual) => usual({ serializableCheck: false }),
    });
    const persistor = createPersistor(store, slices, safe);
    await persistor.restored;
    return { store, persistor, login: () => store.getState().login };
  };
  return { content, safe, start };
}

const signedIn = { access_token: 'a1', refresh_token: 'r1' };
const keep = (login: object) => localStorage.setItem('persist:login', JSON.stringify({ version: 2, state: login }));
const record = () => localStorage.getItem('persist:login');

beforeEach(() => localStorage.clear());

test('tokens move from the record into the safe, and stay out of it', async () => {
  keep({ ...signedIn, bookCode: '10001' });
  const { content, start } = phone();
  const first = await start();
  expect(first.login()).toMatchObject({ ...signedIn, bookCode: '10001' });
  expect(content.tokens).toEqual(signedIn);
  expect(record()).not.toContain('token');
  expect(record()).toContain('10001');

  first.store.dispatch(updateToken({ access_token: 'a2', refresh_token: 'r2' }));
  await first.persistor.flush();
  expect(record()).not.toContain('token');
  const second = await start();
  expect(second.login()).toMatchObject({ access_token: 'a2', refresh_token: 'r2', bookCode: '10001' });

  second.store.dispatch(logout(LogoutReason.credentials));
  await second.persistor.flush();
  expect((await start()).login()).toMatchObject({ access_token: '', refresh_token: '', bookCode: '10001' });
});

test('tokens stay in the record when the safe does not take them', async () => {
  keep(signedIn);
  const { safe, start } = phone();
  safe.write = () => Promise.reject(new Error('locked'));
  expect((await start()).login()).toMatchObject(signedIn);
  expect(record()).toContain('r1');
  expect(processError).toHaveBeenCalledTimes(1);
});

test('tokens that an earlier installation left behind sign nobody in', async () => {
  expect((await phone(signedIn).start()).login().refresh_token).toBe('');
});

test('an unfinished document finds its photos again after an update has moved them', () => {
  const photo = (folder: string) => ({
    url: `file:///var/mobile/Containers/Data/Application/${folder}/Library/Caches/a.jpg`,
  });
  expect(parse(JSON.stringify({ images: [photo('OLD-1')] }), 'draft')).toEqual({ images: [photo('NEW-2')] });
});
