import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/Button';
import { Header } from '#/components/Header';
import { Page } from '#/components/Page';
import { whitespace_lg } from '#/components/themeTokens';
import { $t } from '#/services/intl';
import { navigate } from '#/services/rootNavigation';

export const Service = () => (
  <Page>
    <Header title={$t({ defaultMessage: '在线客服' })} />
    <View style={styles.body}>
      <Button type="primary" size="lg" onPress={() => navigate('homepage/contact-info')}>
        {$t({ defaultMessage: '在线客服' })}
      </Button>
    </View>
  </Page>
);

const styles = StyleSheet.create({ body: { padding: whitespace_lg } });
