import { PermissionStatus, requestForegroundPermissionsAsync } from 'expo-location';

/** Whether the user lets the app know where the device is. `granted` is false too where a browser can't find the place. */
export const allowPlace = async (): Promise<boolean> =>
  (await requestForegroundPermissionsAsync()).status === PermissionStatus.GRANTED;
