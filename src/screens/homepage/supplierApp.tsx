import AsyncStorage from '@react-native-async-storage/async-storage';
import { Linking, Platform } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Text } from '#/components/text/Text';
import { font_size_h3 } from '#/components/theme/themeTokens';
import { SUPPLIER_USER } from '#/services/platform/appConstants';
import { SUPPLIER_APP_DOWNLOAD_URL, SUPPLIER_APP_STORE_URL } from '#/services/platform/buildConfig';
import { openAddress } from '#/services/platform/openAddress';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** The key with the time until which the offer stays hidden, in milliseconds. */
const SILENT_UNTIL = 'supplierApp';
const DAY = 24 * 60 * 60 * 1000;

/** Opens the app for suppliers, or the page that offers it. On Android a message says that the app is installed. */
async function openApp(): Promise<void> {
  const isIos = Platform.OS === 'ios';
  const link = isIos ? 'supplier://' : 'supplier://shop';
  // Browsers can't tell whether an app is installed.
  const isInstalled = Platform.OS !== 'web' && (await Linking.canOpenURL(link).catch(() => false));
  if (!isInstalled) await openAddress(isIos ? SUPPLIER_APP_STORE_URL : SUPPLIER_APP_DOWNLOAD_URL);
  else if (isIos) await Linking.openURL(link);
  else Modal.error($t({ defaultMessage: '应用已下载' }));
}

async function isSilent(): Promise<boolean> {
  try {
    return Date.now() <= Number(await AsyncStorage.getItem(SILENT_UNTIL));
  } catch (error) {
    console.warn(error);
    return true;
  }
}

/** Offers suppliers their own app. After a refusal the offer stays hidden for a day. */
export async function offerSupplierApp(): Promise<void> {
  if (getSession().user.userType !== SUPPLIER_USER || (await isSilent())) return;
  const text = (
    <Text size="h3" color="grey" lineHeight={font_size_h3 * 1.5}>
      {$t({ defaultMessage: 'Tamblo供应商平台新APP已上线，此入口将在' })}
      <Text size="inherit" color="error">
        {$t({ defaultMessage: '12月19号更新后关闭' })}
      </Text>
      {$t({ defaultMessage: '。请您下载新的APP，以免影响使用，感谢您的支持与配合。' })}
    </Text>
  );
  const wantsIt = await confirm(text, {
    title: $t({ defaultMessage: '温馨提示' }),
    type: 'clear',
    ok: $t({ defaultMessage: '立即下载' }),
  });
  if (wantsIt) await openApp().catch(tellFailure);
  else await AsyncStorage.setItem(SILENT_UNTIL, String(Date.now() + DAY)).catch(console.warn);
}
