import { Platform } from 'react-native';
import { findUpdate, type UpdateInfo } from '#/screens/homepage/findUpdate';
import { productionEnv, setEnv } from '#/services/platform/appEnvironment';
import { hotUpdate } from '#/services/platform/hotUpdate';

const scripts = { download: jest.fn() };
type Check = typeof hotUpdate.check;

beforeEach(() => {
  jest.useFakeTimers();
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.spyOn(console, 'warn').mockImplementation();
  setEnv({ ...productionEnv, android: 'key' });
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test.each<[string, Check, UpdateInfo]>([
  ['newer scripts', async () => scripts, scripts],
  ['nothing newer', async () => undefined, undefined],
  ['a failing service', () => Promise.reject(new Error('down')), false],
  ['a silent service', () => new Promise(() => {}), false],
  [
    'a release for another package, which goes before all else',
    async (_, onMismatch) => {
      onMismatch(scripts);
      return undefined;
    },
    { download: undefined },
  ],
])('%s', async (_, check, found) => {
  jest.spyOn(hotUpdate, 'check').mockImplementation(check);
  const answer = findUpdate();
  await jest.advanceTimersByTimeAsync(30_000);
  expect(await answer).toEqual(found);
});

test('without a key nobody is asked', async () => {
  setEnv(productionEnv);
  const check = jest.spyOn(hotUpdate, 'check');
  expect(await findUpdate()).toBeUndefined();
  expect(check).not.toHaveBeenCalled();
});
