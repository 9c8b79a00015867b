import { Linking } from 'react-native';
import { WebView } from 'react-native-webview';
import { Toast } from '#/components/overlay/Toast';
import { $t } from '#/services/text/intl';
import { bankOfApp } from '#/trade/payment/bankApps';

export interface BankPageProps {
  /** The page that the bank has sent, with scripts of its own. */
  html: string;
  height: number;
  /** What browsers show on the button that opens the page. */
  button?: string;
}

/** Opens the bank's app. */
async function openBankApp(url: string, bank: string): Promise<void> {
  const isOpen = await Linking.openURL(url).catch(() => false);
  if (isOpen === false) {
    Toast.info($t({ defaultMessage: '您尚未安装{bank}APP。请先前往应用商店下载并安装该APP以继续操作。' }, { bank }));
  }
}

/** A bank's page within the app. It leads on to the bank's own pages, and to its app. */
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
    // Android draws a page that is not quite opaque without tearing the screens around it.
    style={{ height, opacity: 0.99 }}
  />
);
