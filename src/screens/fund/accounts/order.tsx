import { useState } from 'react';
import { Linking, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { Text } from '#/components/text/Text';
import { InfoCard } from '#/documents/InfoCard';
import { PastFlows, TodaysFlows, Withdrawals } from '#/screens/fund/accounts/AccountLists';
import { RechargeInfo } from '#/screens/fund/accounts/RechargeInfo';
import {
  type FundAccount,
  getFundDetail,
  getFundrechargeinfo,
  getReadBalance,
  getReadSettings,
} from '#/services/fund/fundAccountService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { yuanText } from '#/services/numbers/moneyText';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { channelOf } from '#/trade/fund/flow/channels';
import { fundDetailLink } from '#/trade/fund/flow/fundDetailLink';

export interface Params {
  order: FundAccount;
  /** Whether the company uses online payment. */
  enable_tamblo_pay?: boolean;
}

/** Shows a fund account with its balance, flows and withdrawals. */
function AccountDetail({ navigation, route }: ScreenProps<Params>) {
  const { order } = route.params;
  const bookCode = useSession(({ user }) => user.bookCode);
  const balance = useLoad(async () => (await getReadBalance(order.id)) ?? {}, [order.id], { onError: tellFailure });
  const detail = useLoad(() => getFundDetail(order.id), [order.id], { onError: tellFailure });
  const recharging = useLoad(getFundrechargeinfo, [], { onError: tellFailure });
  const settings = useLoad(async () => (await getReadSettings(order.id)) ?? {}, [order.id]);
  useReturn(navigation, balance.reload);
  const [tab, setTab] = useState('today');
  const [isExplained, setExplained] = useState(false);

  const { info } = recharging.data ?? {};
  const link = () => settings.data && fundDetailLink({ account: order.id, bookCode, settings: settings.data });
  const openPage = () => {
    const address = link();
    // The link opens the account without a sign-in, so it must not be logged.
    if (address) Linking.openURL(address).catch(() => console.warn('The page about a fund account did not open.'));
  };
  useHeaderActions(
    navigation,
    [
      { title: $t({ defaultMessage: '充值说明' }), onPress: () => setExplained(true), disabled: !info },
      { title: $t({ defaultMessage: '资金明细' }), onPress: openPage, disabled: !link() },
    ],
    { collapsed: true },
  );

  const channel = settings.data && channelOf(settings.data.channel_name);
  /** Some channels report no flows. */
  const isSilent = !!channel && !channel.today && !channel.own;
  const tabs = [
    ...(isSilent ? [] : [{ key: 'today', title: $t({ defaultMessage: '今日流水' }) }]),
    { key: 'history', title: $t({ defaultMessage: '历史流水' }) },
    { key: 'withdrawals', title: $t({ defaultMessage: '提现记录' }) },
  ];
  const shown = isSilent && tab === 'today' ? 'history' : tab;

  const others = detail.data?.relate_groups?.flatMap(({ name }) => (name && name !== order.group?.name ? name : []));
  const lists = { navigation, order };
  return (
    <Page>
      <InfoCard
        title={
          <View>
            <Text size="h1" color="dark" fontWeight="bold">
              {order.name}
            </Text>
            <Text size="h4" color="light">
              {order.id}
            </Text>
          </View>
        }
        facts={[
          [$t({ defaultMessage: '所属组织' }), order.group?.name],
          !!others?.length && [$t({ defaultMessage: '关联组织' }), others.join($t({ defaultMessage: '、' }))],
          [$t({ defaultMessage: '可用提现余额' }), yuanText(balance.data?.withdraw_available_amount)],
        ]}
      />
      <TabBar tabs={tabs} activeTab={tabs.findIndex(({ key }) => key === shown)} onChange={({ key }) => setTab(key)} />
      {shown === 'today' && (
        <Loaded from={settings}>
          {({ channel_name }) => <TodaysFlows {...lists} channel={channelOf(channel_name)} />}
        </Loaded>
      )}
      {shown === 'history' && <PastFlows {...lists} />}
      {shown === 'withdrawals' && <Withdrawals {...lists} />}
      <ActionFooter
        left={null}
        actions={[
          {
            text: $t({ defaultMessage: '提现' }),
            type: 'primary',
            disabled: !balance.data,
            onPress: () => navigation.navigate('fund/accounts/confirm', { order, balance: balance.data! }),
          },
        ]}
      />
      {info && <RechargeInfo html={info} visible={isExplained} onClose={() => setExplained(false)} />}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts/order',
  component: AccountDetail,
  options: { title: $t({ defaultMessage: '资金账户' }) },
});
