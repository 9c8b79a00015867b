import { Image, ScrollView, StyleSheet } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Header } from '#/components/header/Header';
import { useLoad } from '#/components/hooks/useLoad';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { getContactInfo } from '#/services/user/resources';

/** Shows the contacts of the support staff. */
export function Contact({ headerShow = true }: { headerShow?: boolean }) {
  // Without an answer the chat is still offered.
  const { data: info } = useLoad(() => getContactInfo());

  return (
    <Page style={styles.page}>
      {headerShow && <Header title={$t({ defaultMessage: '在线客服' })} />}
      <ScrollView>
        {info?.qrcodeUrl && (
          <Image
            source={{ uri: info.qrcodeUrl }}
            aria-label={$t({ defaultMessage: '客服二维码' })}
            style={styles.qrcode}
          />
        )}
        {info?.phone && (
          <Card styles={{ body: styles.phone }}>
            <Text size="h3" color="grey">
              {$t({ defaultMessage: '联系方式：' })}
            </Text>
            <Text size="h3" color="primary" tel={info.phone}>
              {info.phone}
            </Text>
          </Card>
        )}
      </ScrollView>
      <ConfirmFooter onPress={() => navigate('homepage/contact-info')}>
        {$t({ defaultMessage: '在线客服' })}
      </ConfirmFooter>
    </Page>
  );
}

const SIDE = scaleSize(690) * 0.55;

const styles = StyleSheet.create({
  page: { backgroundColor: '#fff' },
  qrcode: { width: SIDE, height: SIDE, marginTop: scaleSize(70), marginBottom: whitespace_lg * 2, alignSelf: 'center' },
  phone: { flexDirection: 'row', justifyContent: 'center' },
});
