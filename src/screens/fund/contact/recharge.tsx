import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { ListItem } from '#/components/list/ListItem';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { PickItem } from '#/components/picker/PickItem';
import { pickFundGroup } from '#/components/picker/pickers';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { AccountFigures } from '#/screens/fund/contact/AccountFigures';
import { RechargeWays } from '#/screens/fund/contact/RechargeWays';
import { useRecharge } from '#/screens/fund/contact/useRecharge';
import type { DateRange } from '#/services/dates/periods';
import { type FundRuleConfig, paytypeFund } from '#/services/fund/fundPaymentService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { NO_SUMMARY, readSummary } from '#/trade/fund/contact/accountQuery';
import { getSrcgroup, type RechargeRequest, readaccurate, type SourceGroup } from '#/trade/fund/contact/contactService';
import { EVERY_GROUP, EVERY_UNIT, type KnownUnit } from '#/trade/fund/contact/holder';

export interface Params {
  /** The days of the list, for which the balance is read. */
  date: DateRange;
  unit?: KnownUnit;
  defaultGroup?: SourceGroup;
  ruleConfig?: FundRuleConfig;
}

const BUSINESS_TYPES = ['商品', '储值卡', '业务费用', '费用'];

/** Recharges the balance of a business type. */
function Recharge({ navigation, route }: ScreenProps<Params>) {
  const { date, unit = EVERY_UNIT, defaultGroup = EVERY_GROUP, ruleConfig } = route.params;
  const [group, setGroup] = useState(defaultGroup);
  const [tab, setTab] = useState(0);
  const [amount, setAmount] = useState(0);
  const [chosenWay, setWay] = useState<RechargeRequest['recharge_pay_type']>('RECHARGE_TRANSFER');
  const business_type = BUSINESS_TYPES[tab]!;

  const account = useLoad(
    async () => (group.id ? readaccurate({ group_id: group.id, business_type }) : undefined),
    [group, business_type],
    { onError: tellFailure },
  );
  const readBalance = () => readSummary({ group: EVERY_GROUP, unit, businessType: business_type, range: date });
  const balance = useLoad(readBalance, [unit, business_type, date], { onError: tellFailure });
  const ways = useLoad(() => paytypeFund({ order_type: 'RECEIPT_ORDER', account_id: '' }), [], {
    onError: tellFailure,
  });
  const canTransfer = !!ways.data?.includes('RECHARGE_BRANCH');
  const way = canTransfer ? chosenWay : 'ONLINE_PAY';

  const summary = balance.data ?? NO_SUMMARY;
  const makeCode = useRecharge(navigation, async () => balance.data ?? readBalance());
  const receiver = account.data?.group_id;
  const noReceiver = () => {
    if (!group.id || account.error !== undefined) return $t({ defaultMessage: '请选择充值组织' });
    return account.isLoading ? '' : $t({ defaultMessage: '该组织没有充值账户' });
  };

  return (
    <Page>
      <ScrollView keyboardShouldPersistTaps="handled">
        <PickItem
          title={$t({ defaultMessage: '充值组织' })}
          extra={group.name}
          pick={async () => {
            const data = await getSrcgroup().catch(tellFailure);
            return data ? pickFundGroup({ data, value: group }) : undefined;
          }}
          onChange={setGroup}
        />
        <ListItem
          title={$t({ defaultMessage: '充值账户' })}
          extra={
            <Text size="h3" color={receiver ? 'dark' : 'light'}>
              {receiver ? account.data?.name : noReceiver()}
            </Text>
          }
        />
        <View style={styles.tabs}>
          <TabBar
            tabs={BUSINESS_TYPES.map((type) => ({ title: inWords(type) }))}
            activeTab={tab}
            onChange={(_, index) => setTab(index)}
          />
        </View>
        <AccountFigures
          figures={[
            { label: $t({ defaultMessage: '余额' }), amount: summary.amount, sign: '￥' },
            { label: $t({ defaultMessage: '冻结' }), amount: summary.frozen_amount, sign: '￥' },
            { label: $t({ defaultMessage: '可用' }), amount: summary.balance, sign: '￥', color: 'error' },
          ]}
        />
        <View style={styles.tabs}>
          <NumberInputItem
            title={$t({ defaultMessage: '充值金额' })}
            precision={2}
            enableNegative={false}
            selectTextOnFocus
            value={amount}
            onChangeText={setAmount}
          />
          <NumberInputItem
            title={$t({ defaultMessage: '充值后余额' })}
            editable={false}
            value={round(sum([amount, summary.amount]), 2)}
          />
        </View>
        {!ways.isLoading && (
          <RechargeWays
            way={way}
            canTransfer={canTransfer}
            amount={amount}
            rate={ruleConfig?.tamblo_pay_recharge_rate}
            onChange={setWay}
          />
        )}
      </ScrollView>
      <ConfirmFooter
        disabled={!receiver || ways.isLoading || !(amount > 0)}
        onPress={() =>
          receiver && makeCode({ business_type, recharge_pay_type: way, src_group_id: receiver, total_amount: amount })
        }
      >
        {$t({ defaultMessage: '生成付款码' })}
      </ConfirmFooter>
    </Page>
  );
}

const styles = StyleSheet.create({ tabs: { marginTop: whitespace } });

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/recharge',
  component: Recharge,
  options: { title: $t({ defaultMessage: '余额充值' }) },
});
