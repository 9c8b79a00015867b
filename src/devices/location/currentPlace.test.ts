import { getCurrentPositionAsync, requestForegroundPermissionsAsync } from 'expo-location';
import { currentPlace } from '#/devices/location/currentPlace';
import { speakChinese } from '#test/wire';

jest.mock('expo-location', () => ({
  Accuracy: { High: 4 },
  PermissionStatus: { GRANTED: 'granted' },
  requestForegroundPermissionsAsync: jest.fn(),
  getLastKnownPositionAsync: async () => null,
  getCurrentPositionAsync: jest.fn(),
}));

const FORBIDDEN = '请前往设备设置开启定位权限';
const UNKNOWN = '获取定位失败';

test.each([
  ['refused', { status: 'denied' }, { longitude: 120, latitude: 30 }, FORBIDDEN],
  ['not asked for', new Error('No permissions API'), { longitude: 120, latitude: 30 }, FORBIDDEN],
  ['allowed and not found', { status: 'granted', granted: false }, new Error('Unavailable'), UNKNOWN],
  ['allowed and empty', { status: 'granted' }, { longitude: 0, latitude: 0 }, UNKNOWN],
])('a place that is %s is a failure in words for the user', async (_, permission, coords, words) => {
  speakChinese();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  const reply = (mock: unknown, answer: object) =>
    (mock as jest.Mock).mockImplementation(async () => {
      if (answer instanceof Error) throw answer;
      return answer;
    });
  reply(requestForegroundPermissionsAsync, permission);
  reply(getCurrentPositionAsync, coords instanceof Error ? coords : { coords });
  await expect(currentPlace()).rejects.toThrow(words);
});
