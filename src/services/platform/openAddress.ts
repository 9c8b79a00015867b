import { Linking, Platform } from 'react-native';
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

/**
 * Opens a page or a file that was asked for a while ago. Returns false if the browser blocks its window, as it does when
 * the last press is too old. After a new press it opens.
 */
export async function openLate(address: string): Promise<boolean> {
  if (Platform.OS !== 'web') {
    await Linking.openURL(address);
    return true;
  }
  const opened = window.open(address);
  if (opened) opened.opener = null;
  return !!opened;
}
