import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { Header } from '#/components/header/Header';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import { PreferenceSwitch } from '#/components/input/PreferenceSwitch';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { PullToRefresh } from '#/components/list/PullToRefresh';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { pickOutlet } from '#/components/picker/pickers';
import { agreesToClear, signOut } from '#/components/session/signOut';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { FundBlock } from '#/screens/dealer/FundBlock';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { LogoutReason } from '#/services/session/appActions';
import { getSession, useSession } from '#/services/session/session';
import type { ClientRecord } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { mayUseFunds, readClientFunds } from '#/trade/wholesale/portal/clientFunds';
import { releaseCart } from '#/trade/wholesale/portal/dealerCart';
import { switchClient } from '#/trade/wholesale/portal/switchClient';
import { type ClientBalance, getClientBalance } from '#/trade/wholesale/wholesaleService';

/** "1280.5(冻结金额：20)" */
function balanceText({ clientBranchBalance: balance, freezeMoney }: ClientBalance): string {
  const frozen = freezeMoney ? $t({ defaultMessage: '(冻结金额：{money})' }, { money: freezeMoney }) : '';
  return `${balance ?? '--'}${frozen}`;
}

/** Shows the client's data, the outlets that it orders for, and the sign-out. */
export function MineTab({ navigation }: { navigation: ScreenNavigation }) {
  const { clientFid, clientName, branchNum } = useSession(({ user }) => user);
  const unionUser = useSession((state) => state.unionUser);
  const { data: money, reload } = useLoad(() => getClientBalance({ clientFid, branchNum }), [clientFid, branchNum], {
    onError: tellFailure,
  });
  const funds = useLoad(readClientFunds, [clientFid, branchNum], { onError: tellFailure });
  // The client may have paid on another screen.
  useReturn(navigation, () => {
    void reload();
    void funds.reload();
  });
  const hasFunds = !!unionUser.group;

  const openBalance = () => {
    if (!may('往来账款查看')) {
      Modal.error($t({ defaultMessage: '当前用户无往来账款查看权限，请联系管理员' }));
    } else if (maySeeBalance && money) navigation.navigate('dealer/balance', { money });
  };
  const maySeeBalance = may('查看账户余额');
  const { run: enter } = useRequest(switchClient);

  const content = (
    <ScrollView>
      {hasFunds && funds.data && <FundBlock balance={funds.data} maySee={mayUseFunds(unionUser)} />}
      <List>
        <ListItem title={$t({ defaultMessage: '客户名称' })} extra={clientName} />
        {!hasFunds && (
          <ListItem
            title={$t({ defaultMessage: '账户余额' })}
            extra={maySeeBalance ? (money ? balanceText(money) : '--') : '**'}
            arrow={maySeeBalance}
            onPress={openBalance}
          />
        )}
        <ListItem
          arrow
          title={$t({ defaultMessage: '商品列表配置' })}
          onPress={() =>
            navigation.navigate('user/goods-layout-config', {
              title: $t({ defaultMessage: '商品列表配置' }),
              key: 'wholesale',
            })
          }
        />
        <ListItem
          arrow
          title={$t({ defaultMessage: '修改密码' })}
          onPress={() => navigation.navigate('homepage/update-password')}
        />
        <PreferenceSwitch name="filterWholesaleNoStock" title={$t({ defaultMessage: '过滤缺货商品' })} />
        <ListItem
          arrow
          title={$t({ defaultMessage: '切换客户' })}
          onPress={() => void chooseClient().then((client) => client && enter(client))}
        />
        <ListItem
          arrow
          title={$t({ defaultMessage: '公告' })}
          onPress={() => navigation.navigate('dealer/notice-list')}
        />
      </List>
      <View style={styles.foot}>
        <Button type="primary" size="lg" onPress={() => void signOut(LogoutReason.dealer, releaseCart)}>
          {$t({ defaultMessage: '退出登录' })}
        </Button>
      </View>
    </ScrollView>
  );
  return (
    <Page>
      <Header title={$t({ defaultMessage: '我的' })} />
      {hasFunds ? (
        <PullToRefresh refreshing={funds.isLoading} onRefresh={() => void funds.reload()}>
          {content}
        </PullToRefresh>
      ) : (
        content
      )}
    </Page>
  );
}

/** Lets the user choose another client. Asks first, as unfinished documents belong to the present one. */
async function chooseClient(): Promise<ClientRecord | undefined> {
  if (!(await agreesToClear($t({ defaultMessage: '切换客户会清除所有未保存单据，是否继续' })))) return undefined;
  const { user } = getSession();
  const chosen = await pickOutlet({ parentClient: user.storedClientFid, value: user });
  return chosen?.clientFid === user.clientFid ? undefined : chosen;
}

const styles = StyleSheet.create({
  foot: { padding: whitespace_lg, paddingTop: whitespace_lg * 2 },
});
