import { PermissionsAndroid, Platform } from 'react-native';

/** Android 13. Older ones show notices without a question. */
const ASKS_SINCE = 33;

/** Asks whether notices may be shown. A user who refuses still finds them in the app. */
export async function allowNotices(): Promise<void> {
  if (Number(Platform.Version) < ASKS_SINCE) return;
  await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.POST_NOTIFICATIONS);
}
