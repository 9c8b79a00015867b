import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Page } from '#/components/page/Page';
import { signOut } from '#/components/session/signOut';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { LogoutReason } from '#/services/session/appActions';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

function DealerHome() {
  const { userName, clientName, branchName } = useSession(({ user }) => user);
  return (
    <Page>
      <List>
        <ListItem title={$t({ defaultMessage: '用户' })} extra={userName} />
        <ListItem title={$t({ defaultMessage: '客户' })} extra={clientName} />
        <ListItem title={$t({ defaultMessage: '供货门店' })} extra={branchName} />
      </List>
      <View style={styles.foot}>
        <Button type="ghost" size="lg" onPress={() => signOut(LogoutReason.dealer)}>
          {$t({ defaultMessage: '退出登录' })}
        </Button>
      </View>
    </Page>
  );
}

const styles = StyleSheet.create({ foot: { padding: whitespace_lg, paddingTop: whitespace_lg * 2 } });

export const StackScreen = defineScreen({
  name: 'dealer/home',
  component: DealerHome,
  options: { title: $t({ defaultMessage: '首页' }), headerBackVisible: false, gestureEnabled: false },
});
