import AsyncStorage from '@react-native-async-storage/async-storage';
import { deviceName } from 'expo-device';
import { STORE_UNIQUE_ID } from '#/services/platform/appConstants';
import { deviceRecord, getUniqueId } from '#/services/platform/device';

jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock('expo-device', () => ({ deviceName: '小明的手机。®️📱 A1', modelName: 'M', osName: 'OS', osVersion: '9' }));

it('keeps one id for good', async () => {
  const [first, second] = await Promise.all([getUniqueId(), getUniqueId()]);
  expect(second).toBe(first);
  expect(await AsyncStorage.getItem(STORE_UNIQUE_ID)).toBe(first);
  await AsyncStorage.setItem(STORE_UNIQUE_ID, 'kept');
  expect(await getUniqueId()).toBe('kept');
});

test.each(['getItem', 'setItem'] as const)('holds on to one random id when %s fails', async (operation) => {
  await AsyncStorage.clear();
  jest.spyOn(console, 'warn').mockImplementation();
  jest
    .mocked(AsyncStorage[operation])
    .mockRejectedValueOnce(new Error('full'))
    .mockRejectedValueOnce(new Error('full'));
  const id = await getUniqueId();
  expect(id).toMatch(/^[0-9a-f]{32}$/);
  expect(await getUniqueId()).toBe(id);
});

it('names the device without what the back office can’t store', () => {
  expect(deviceName).toContain('📱');
  expect(deviceRecord()).toMatchObject({
    name: expect.stringMatching(/^小明的手机\uFE0F? A1$/),
    model: 'M',
    system: 'OS 9',
  });
});
