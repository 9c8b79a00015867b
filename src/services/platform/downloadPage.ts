import { Linking, Platform } from 'react-native';
import { ANDROID_DOWNLOAD_URL, APP_STORE_URL } from '#/services/platform/buildConfig';

/** Shows where the user's phone gets a newer package of the app. */
export const openDownloadPage = (): Promise<void> =>
  Linking.openURL(Platform.OS === 'ios' ? APP_STORE_URL : ANDROID_DOWNLOAD_URL);
