import { PermissionStatus, requestForegroundPermissionsAsync } from 'expo-location';

/** Asks for permission to read the device's place. `granted` is also false if a browser can't find the place. */
export const allowPlace = async (): Promise<boolean> =>
  (await requestForegroundPermissionsAsync()).status === PermissionStatus.GRANTED;
