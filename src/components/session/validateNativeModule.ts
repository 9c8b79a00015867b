import { NativeModules } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { openDownloadPage } from '#/services/platform/downloadPage';
import { $t } from '#/services/text/intl';

/** Returns whether the installed app contains a native module, such as "RNCCameraRoll". Older versions may lack it. */
export function validateNativeModule(path: string, prompt = false): boolean {
  const within = (modules: unknown) =>
    path.split('.').reduce((place, name) => (place as Record<string, unknown> | undefined)?.[name], modules);
  const found = within(NativeModules) ?? within(globalThis.expo?.modules);
  if (!found && prompt) void offerNewerPackage();
  return Boolean(found);
}

async function offerNewerPackage(): Promise<void> {
  if (await confirm($t({ defaultMessage: '请前往下载新的应用版本' }))) await openDownloadPage();
}
