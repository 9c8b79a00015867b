import { StyleSheet } from 'react-native';
import { Button } from '#/components/button/Button';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { openDownloadPage } from '#/services/platform/downloadPage';
import { $t } from '#/services/text/intl';

/** Shown in an app that a newer release has replaced. */
const Download = () => (
  <Page style={styles.page}>
    <Text role="heading" size="h2" color="dark" style={styles.heading}>
      {$t({ defaultMessage: '您的应用已经更新，请下载最新版本' })}
    </Text>
    <Button type="primary" onPress={openDownloadPage}>
      {$t({ defaultMessage: '点击下载' })}
    </Button>
  </Page>
);

const styles = StyleSheet.create({
  page: { justifyContent: 'center', paddingHorizontal: whitespace_lg },
  heading: { marginBottom: whitespace, textAlign: 'center' },
});

export const StackScreen = defineScreen({
  name: 'download/index',
  component: Download,
  options: { headerShown: false },
});
