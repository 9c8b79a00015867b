import { NativeModules } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { openDownloadPage } from '#/services/platform/downloadPage';
import { $t } from '#/services/text/intl';

/** Returns whether the installed app contains a native module, such as "RNCCameraRoll". Older versions may lack it. */
export function validateNativeModule(path: string, prompt = false): boolean {
  const within = (modules: unknown) =>
    path.split('.').reduce((place, name) => (place as Record<string, unknown> | undefined)?.[name], modules);
  const found = within(NativeModules) ?? within(globalThis.expo?.modules);
  if (!found && prompt) offerNewerPackage();
  return Boolean(found);
}

const offerNewerPackage = (): void =>
  Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请前往下载新的应用版本' }), [
    { text: $t({ defaultMessage: '取消' }) },
    {
      text: $t({ defaultMessage: '确定' }),
      onPress: () => void openDownloadPage(),
    },
  ]);
