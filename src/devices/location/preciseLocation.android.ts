import { PermissionsAndroid, Platform, type Rationale } from 'react-native';

/** Android 12: it ignores an app that asks for the precise place alone. */
const ASKS_TOGETHER_SINCE = 31;

/** Asks Android's user for the precise place. Older versions tell why, once the user has refused. */
export async function requestPreciseLocation(reason?: Rationale): Promise<boolean> {
  const { ACCESS_FINE_LOCATION: precise, ACCESS_COARSE_LOCATION: approximate } = PermissionsAndroid.PERMISSIONS;
  const answer =
    Number(Platform.Version) < ASKS_TOGETHER_SINCE
      ? await PermissionsAndroid.request(precise, reason)
      : (await PermissionsAndroid.requestMultiple([precise, approximate]))[precise];
  return answer === PermissionsAndroid.RESULTS.GRANTED;
}
