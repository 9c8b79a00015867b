import { Linking } from 'react-native';
import { webAddress } from '#/services/platform/webAddress';
import { $t } from '#/services/text/intl';

/** The address of a page or a file that a server has named. Throws where the text is none. */
export function sureAddress(url: string | null | undefined): string {
  const address = url ? webAddress(url) : undefined;
  if (!address) throw new Error($t({ defaultMessage: '页面地址不正确，无法打开' }));
  return address.href;
}

/** Opens a page or a file in the device's browser. Rejects where there is no address, or nothing opens it. */
export async function openAddress(url: string | null | undefined): Promise<void> {
  await Linking.openURL(sureAddress(url));
}
