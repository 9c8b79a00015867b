import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import type { BankPageProps } from '#/trade/payment/BankPage.native';
import { openBankForm } from '#/trade/payment/openBankForm';

/**
 * Opens the bank's page in a new window. Banks don't allow their pages inside others, and the bank's script must not
 * run within the app's page.
 */
export const BankPage = ({ html, button = $t({ defaultMessage: '打开银行付款页面' }) }: BankPageProps) => (
  <View style={styles.page}>
    <Text size="h3" color="grey" style={styles.hint}>
      {$t({ defaultMessage: '付款页面会在新窗口打开，付款后请回到这里' })}
    </Text>
    <Button type="primary" onPress={() => openBankForm(html)}>
      {button}
    </Button>
  </View>
);

const styles = StyleSheet.create({
  page: { gap: whitespace_lg, padding: whitespace_lg },
  hint: { textAlign: 'center', marginVertical: whitespace },
});
