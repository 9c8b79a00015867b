import { PermissionsAndroid, Platform } from 'react-native';

/** Android 13. Older versions show notices without permission. */
const ASKS_SINCE = 33;

/** Asks for permission to show notices. Without it the user still finds them in the app. */
export async function allowNotices(): Promise<void> {
  if (Number(Platform.Version) < ASKS_SINCE) return;
  await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.POST_NOTIFICATIONS);
}
