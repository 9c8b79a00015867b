import { Linking } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { fileName } from '#/devices/pictures/fileKinds';
import type { GalleryImage } from '#/services/documents/images';
import { webAddress } from '#/services/platform/webAddress';
import { $t } from '#/services/text/intl';

/** Asks before the browser opens a file that the app can't show. Addresses of others may be no web pages. */
export async function offerDownload(file: Pick<GalleryImage, 'url' | 'local'>): Promise<void> {
  // New files are on the device, stored ones on a server.
  const address = file.local ? file.url : webAddress(file.url)?.href;
  if (!address) return Modal.error($t({ defaultMessage: '文件地址不正确，无法打开' }));
  const question = $t(
    { defaultMessage: '{name}需下载至浏览器下载列表才能预览，部分设备浏览器不支持，是否下载查看' },
    { name: fileName(file) },
  );
  if (await confirm(question)) await Linking.openURL(address);
}
