import { Linking, NativeModules } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { validateNativeModule } from '#/components/session/validateNativeModule';
import { turnsPass } from '#test/turns';

jest.mock('#/components/overlay/Modal', () => ({ Modal: { alert: jest.fn() } }));
jest.mock('#/services/platform/buildConfig', () => ({ ANDROID_DOWNLOAD_URL: 'https://download' }));

it('knows what the package brings along', () => {
  Object.assign(NativeModules, { Camera: { Roll: {} } });
  expect(['Camera', 'Camera.Roll', 'Camera.Other', 'Other.Roll'].map((path) => validateNativeModule(path))).toEqual([
    true,
    true,
    false,
    false,
  ]);
  expect(Modal.alert).not.toHaveBeenCalled();
});

it('offers a newer package where it is asked to', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  expect(validateNativeModule('Other', true)).toBe(false);
  const [, , actions] = jest.mocked(Modal.alert).mock.calls[0]!;
  expect(actions).toHaveLength(2);
  actions![1]!.onPress!();
  await turnsPass();
  expect(open).toHaveBeenCalledWith('https://download');
});
