import { Linking, Platform } from 'react-native';
import { ABC_BANK_APP_URL } from '#/services/platform/buildConfig';

interface Order {
  /** The trade number. */
  token: string;
  method: 'pay';
}

/** The bank's own app. Browsers can't tell whether it is installed. */
export const abcBankApp = {
  isAvailable: async (): Promise<boolean> =>
    Platform.OS !== 'web' && (await Linking.canOpenURL(ABC_BANK_APP_URL).catch(() => false)),
  open: async ({ token, method }: Order): Promise<void> => {
    await Linking.openURL(`${ABC_BANK_APP_URL}?token=${encodeURIComponent(token)}&method=${method}`);
  },
};
