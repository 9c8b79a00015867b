import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/components/button/Button';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { whitespace_lg } from '#/components/theme/themeTokens';
import type { ZorvaneUserBranch } from '#/services/mall/zorvaneUserService';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { hasStore } from '#/trade/mall/userStore';

interface Props<Known> {
  navigation: ScreenNavigation;
  /** Reads the store of the user, and what else the list needs. */
  read: () => Promise<Known>;
  children: (known: Known) => ReactNode;
}

/** A list of orders. Users without a store see the way to choose one instead. */
export function WithStore<Known extends { own: ZorvaneUserBranch }>({ navigation, read, children }: Props<Known>) {
  const found = useLoad(read);
  return (
    <Loaded from={found}>
      {(known) => (hasStore(known.own) ? children(known) : <NoStore navigation={navigation} reload={found.reload} />)}
    </Loaded>
  );
}

/** `reload` asks for the store again when the user comes back. */
function NoStore({ navigation, reload }: Pick<Props<never>, 'navigation'> & { reload: () => unknown }) {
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
