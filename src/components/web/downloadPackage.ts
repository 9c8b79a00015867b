import { brand } from 'expo-device';
import { cacheDirectory, createDownloadResumable, getContentUriAsync } from 'expo-file-system/legacy';
import { startActivityAsync } from 'expo-intent-launcher';
import { Linking, Platform } from 'react-native';
import { Toast } from '#/components/overlay/Toast';
import { round } from '#/services/numbers/round';
import { ANDROID_PACKAGE_URL, applicationId } from '#/services/platform/buildConfig';
import { openDownloadPage } from '#/services/platform/downloadPage';
import { $t } from '#/services/text/intl';

const PACKAGE_TYPE = 'application/vnd.android.package-archive';
/** Lets the installer read the passed file. */
const FLAG_GRANT_READ_URI_PERMISSION = 1;

const packageFile = () => `${cacheDirectory}quorix_shop3.apk`;

export const progressText = (received: number, total: number): string =>
  $t({ defaultMessage: '下载进度：{percentage}%' }, { percentage: round((received / total) * 100, 2).toFixed(2) });

/** Downloads the Android package and opens it in the system's installer, which checks its signature. */
async function download(): Promise<void> {
  try {
    const loading = createDownloadResumable(ANDROID_PACKAGE_URL, packageFile(), {}, (progress) =>
      Toast.info(progressText(progress.totalBytesWritten, progress.totalBytesExpectedToWrite), 1),
    );
    const file = await loading.downloadAsync();
    if (file?.status !== 200) throw new Error(`${ANDROID_PACKAGE_URL}: ${file?.status}`);
    await startActivityAsync('android.intent.action.VIEW', {
      data: await getContentUriAsync(file.uri),
      type: PACKAGE_TYPE,
      flags: FLAG_GRANT_READ_URI_PERMISSION,
    });
  } catch (error) {
    console.warn(error);
  }
}

/** Opens the source of app updates for the user's phone. */
export async function handleDownload(): Promise<void> {
  if (Platform.OS !== 'android') await openDownloadPage();
  else if (brand?.toLowerCase() === 'huawei') await Linking.openURL(`appmarket://details?id=${applicationId}`);
  else await download();
}
