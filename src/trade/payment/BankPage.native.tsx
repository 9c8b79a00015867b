import { Linking } from 'react-native';
import { WebView } from 'react-native-webview';
import { Toast } from '#/components/overlay/Toast';
import { $t } from '#/services/text/intl';
import { bankOfApp } from '#/trade/payment/bankApps';

export interface BankPageProps {
  /** The bank's page, which has scripts of its own. */
  html: string;
  height: number;
  /** The text of the button that opens the page in browsers. */
  button?: string;
}

/** Opens the bank's app. */
async function openBankApp(url: string, bank: string): Promise<void> {
  const isOpen = await Linking.openURL(url).catch(() => false);
  if (isOpen === false) {
    Toast.info($t({ defaultMessage: '您尚未安装{bank}APP。请先前往应用商店下载并安装该APP以继续操作。' }, { bank }));
  }
}

/** Shows a bank's page within the app. The page can open further pages of the bank, and the bank's app. */
export const BankPage = ({ html, height }: BankPageProps) => (
  <WebView
    source={{ html }}
    originWhitelist={['*']}
    setSupportMultipleWindows={false}
    nestedScrollEnabled
    onShouldStartLoadWithRequest={({ url }) => {
      const bank = bankOfApp(url);
      if (bank) void openBankApp(url, bank);
      return !bank;
    }}
    // Android flickers around completely opaque pages.
    style={{ height, opacity: 0.99 }}
  />
);
