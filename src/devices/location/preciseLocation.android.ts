import { PermissionsAndroid, Platform, type Rationale } from 'react-native';

/** Android 12. Since then a request for the precise place alone is ignored. */
const ASKS_TOGETHER_SINCE = 31;

/** Asks for permission to read the precise place. Older versions show the reason after a refusal. */
export async function requestPreciseLocation(reason?: Rationale): Promise<boolean> {
  const { ACCESS_FINE_LOCATION: precise, ACCESS_COARSE_LOCATION: approximate } = PermissionsAndroid.PERMISSIONS;
  const answer =
    Number(Platform.Version) < ASKS_TOGETHER_SINCE
      ? await PermissionsAndroid.request(precise, reason)
      : (await PermissionsAndroid.requestMultiple([precise, approximate]))[precise];
  return answer === PermissionsAndroid.RESULTS.GRANTED;
}
