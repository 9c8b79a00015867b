import { Linking, Platform } from 'react-native';
import { ANDROID_DOWNLOAD_URL, APP_STORE_URL } from '#/services/platform/buildConfig';

/** Opens the page with a newer package for the user's phone. */
export const openDownloadPage = (): Promise<void> =>
  Linking.openURL(Platform.OS === 'ios' ? APP_STORE_URL : ANDROID_DOWNLOAD_URL);
