import { useState } from 'react';
import { View } from 'react-native';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { toolbarStyles } from '#/components/theme/toolbarStyles';
import { AccountFlows } from '#/screens/fund/accounts-record/AccountFlows';
import { getReadSettings } from '#/services/fund/fundAccountService';
import { getGroupAccounts } from '#/services/fund/fundFlowService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { SelectAccounts } from '#/trade/fund/flow/SelectAccounts';

/** Shows the flows of an account. Its payment channel decides which filters and details exist. */
function FundFlows({ navigation }: ScreenProps) {
  const accounts = useLoad(getGroupAccounts);
  const [chosen, setChosen] = useState<Option>();
  const [first] = accounts.data ?? [];
  const account = chosen ?? (first && { value: first.id, label: first.name });
  const id = account?.value;
  const settings = useLoad(async () => (id ? ((await getReadSettings(id)) ?? {}) : undefined), [id]);
  // The buttons of the title bar belong to the previous account until the new one has loaded.
  useHeaderActions(navigation, settings.data ? undefined : []);
  const head = (
    <SelectAccounts value={account ? [account] : []} data={accounts.data} onChange={([picked]) => setChosen(picked)} />
  );
  return (
    <Loaded from={accounts} empty={<NoData />}>
      {() => (
        <Page>
          {!settings.data && (
            <View style={toolbarStyles.toolbar}>
              <View style={toolbarStyles.slot}>{head}</View>
            </View>
          )}
          <Loaded from={settings}>
            {({ channel_name = '' }) => (
              <AccountFlows key={id} navigation={navigation} account={id!} channelName={channel_name} head={head} />
            )}
          </Loaded>
        </Page>
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts-record/list',
  component: FundFlows,
  options: { title: $t({ defaultMessage: '资金账户流水' }) },
});
