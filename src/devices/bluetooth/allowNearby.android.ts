import { PermissionsAndroid, Platform } from 'react-native';

/** Android 12. */
const ASKS_SINCE = 31;

export async function allowNearby(): Promise<boolean> {
  if (Number(Platform.Version) < ASKS_SINCE) return true;
  const { BLUETOOTH_SCAN, BLUETOOTH_CONNECT } = PermissionsAndroid.PERMISSIONS;
  const wanted = [BLUETOOTH_SCAN, BLUETOOTH_CONNECT];
  const held = await Promise.all(wanted.map((permission) => PermissionsAndroid.check(permission)));
  if (held.every(Boolean)) return true;
  const answers = await PermissionsAndroid.requestMultiple(wanted);
  return wanted.every((permission) => answers[permission] === PermissionsAndroid.RESULTS.GRANTED);
}
