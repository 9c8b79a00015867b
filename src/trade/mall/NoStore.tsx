import { StyleSheet } from 'react-native';
import { Button } from '#/components/button/Button';
import { useReturn } from '#/components/hooks/useReturn';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { whitespace_lg } from '#/components/theme/themeTokens';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface Props {
  navigation: ScreenNavigation;
  /** Asks for the store again when the user comes back. */
  reload: () => unknown;
}

/** Stands in the place of a list of orders for users without a store. */
export function NoStore({ navigation, reload }: Props) {
  useReturn(navigation, reload);
  return (
    <Page style={styles.page}>
      <NoData text={$t({ defaultMessage: '您还没有核销门店，选择后才能查看订单' })} />
      <Button size="sm" type="primary" onPress={() => navigation.navigate('zorvane/zorvane-user-management/details')}>
        {$t({ defaultMessage: '选择门店' })}
      </Button>
    </Page>
  );
}

const styles = StyleSheet.create({ page: { alignItems: 'center', justifyContent: 'center', gap: whitespace_lg } });
