import { PermissionsAndroid } from 'react-native';

const CAMERA = 'android.permission.CAMERA';

export const cameraPermission = {
  isGranted: (): Promise<boolean> => PermissionsAndroid.check(CAMERA),
  request: async (): Promise<boolean> => (await PermissionsAndroid.request(CAMERA)) === 'granted',
};
