import { Linking } from 'react-native';
import { webAddress } from '#/services/platform/webAddress';
import { $t } from '#/services/text/intl';

/** Returns the address of a page or a file from a server. Throws if the text is no address. */
export function sureAddress(url: string | null | undefined): string {
  const address = url ? webAddress(url) : undefined;
  if (!address) throw new Error($t({ defaultMessage: '页面地址不正确，无法打开' }));
  return address.href;
}

/** Opens a page or a file in the device's browser. Rejects without an address, or if it can't be opened. */
export async function openAddress(url: string | null | undefined): Promise<void> {
  await Linking.openURL(sureAddress(url));
}
