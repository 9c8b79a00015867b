import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/Button';
import { Header } from '#/components/Header';
import { List } from '#/components/List';
import { ListItem } from '#/components/ListItem';
import { Page } from '#/components/Page';
import { signOut } from '#/components/signOut';
import { whitespace_lg } from '#/components/themeTokens';
import { $t } from '#/services/intl';
import { LogoutReason } from '#/services/session/appActions';
import { useSession } from '#/services/session/session';

export function Settings() {
  const { userName, branchName, bookCode } = useSession(({ user }) => user);
  return (
    <Page>
      <Header title={$t({ defaultMessage: '设置' })} />
      <List>
        <ListItem title={$t({ defaultMessage: '用户' })} extra={userName} />
        <ListItem title={$t({ defaultMessage: '门店' })} extra={branchName} />
        <ListItem title={$t({ defaultMessage: '账套号' })} extra={bookCode} />
      </List>
      <View style={styles.foot}>
        <Button type="ghost" size="lg" onPress={() => signOut(LogoutReason.settings)}>
          {$t({ defaultMessage: '退出登录' })}
        </Button>
      </View>
    </Page>
  );
}

const styles = StyleSheet.create({ foot: { padding: whitespace_lg, paddingTop: whitespace_lg * 2 } });
