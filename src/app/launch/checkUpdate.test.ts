import { Platform } from 'react-native';
import { checkUpdate } from '#/app/launch/checkUpdate';
import { Modal } from '#/components/overlay/Modal';
import { hotUpdate, type SyncOptions, type SyncOutcome } from '#/services/platform/hotUpdate';
import { speakChinese } from '#test/wire';

jest.mock('#/components/overlay/Modal', () => ({ Modal: { alert: jest.fn() } }));

const progress = jest.fn();
const development = (on: boolean) => Object.assign(globalThis, { __DEV__: on });

beforeAll(speakChinese);
beforeEach(() => {
  jest.clearAllMocks();
  development(false);
});
afterAll(() => development(true));

function answer(outcome: SyncOutcome, work?: (options: SyncOptions) => void) {
  return jest.spyOn(hotUpdate, 'sync').mockImplementation(async (options) => {
    work?.(options);
    return outcome;
  });
}

test.each<[SyncOutcome, boolean]>([
  ['upToDate', false],
  ['ignored', false],
  ['inProgress', false],
  ['failed', false],
  ['unavailable', false],
  ['installed', true],
])('an update that ends %p stops the launch: %p', async (outcome, stops) => {
  answer(outcome);
  expect(await checkUpdate('key', progress)).toBe(stops);
});

test('development builds keep their scripts', async () => {
  development(true);
  const sync = answer('installed');
  expect(await checkUpdate('key', progress)).toBe(false);
  expect(sync).not.toHaveBeenCalled();
});

test('a failing update service keeps nobody out', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(hotUpdate, 'sync').mockRejectedValue(new Error('down'));
  expect(await checkUpdate('key', progress)).toBe(false);
});

test('the download is counted in whole percent', async () => {
  answer('upToDate', ({ onProgress }) => {
    onProgress(1, 3);
    onProgress(3, 3);
  });
  await checkUpdate('key', progress);
  expect(progress.mock.calls).toEqual([['33%'], ['']]);
});

const offer = '有新版本更新，是否立即更新？';
test.each([
  ['android', 24, { mandatory: true }, false, expect.stringContaining('系统版本较低')],
  ['android', 25, { mandatory: true }, true, undefined],
  ['ios', '13.4.1', { mandatory: true }, false, expect.stringContaining('系统版本较低')],
  ['ios', '13.5', { mandatory: false }, false, offer],
  ['ios', '17', undefined, false, undefined],
] as const)('a newer package, on %s %s with %j running', async (OS, Version, running, stops, said) => {
  jest.replaceProperty(Platform, 'OS', OS as typeof Platform.OS);
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(Version);
  answer('upToDate', ({ onMismatch }) => onMismatch());
  jest.spyOn(hotUpdate, 'getRunningUpdate').mockResolvedValue(running);
  expect(await checkUpdate('key', progress)).toBe(stops);
  expect(jest.mocked(Modal.alert).mock.calls[0]?.[1]).toEqual(said);
});
