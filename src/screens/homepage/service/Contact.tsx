import { useState } from 'react';
import { Image, ScrollView, StyleSheet } from 'react-native';
import { Card } from '#/components/Card';
import { ConfirmFooter } from '#/components/ConfirmFooter';
import { Header } from '#/components/Header';
import { useAsyncEffect } from '#/components/hooks/useAsyncEffect';
import { Page } from '#/components/Page';
import { scaleSize } from '#/components/sizeScale';
import { Text } from '#/components/Text';
import { whitespace_lg } from '#/components/themeTokens';
import { type ContactInfo, getContactInfo } from '#/services/commonService/resources';
import { $t } from '#/services/intl';
import { navigate } from '#/services/rootNavigation';

/** The ways to the people who help. */
export function Contact({ headerShow = true }: { headerShow?: boolean }) {
  const [info, setInfo] = useState<ContactInfo>();
  useAsyncEffect(async (token) => {
    // Without an answer there is still the chat.
    const found = await getContactInfo().catch(() => undefined);
    if (!token.cancelled) setInfo(found);
  });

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
