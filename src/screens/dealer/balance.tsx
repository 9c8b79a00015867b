import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { oneDay, Queries } from '#/components/filter/Queries';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { DocumentList } from '#/documents/DocumentList';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type BalanceFlow,
  type BalanceFlowEntry,
  getWholesaleBlanceOrders,
} from '#/trade/wholesale/portal/balanceFlow';
import { type ClientBalance, getWholesaleClientMoney } from '#/trade/wholesale/wholesaleService';

export interface Params {
  money?: ClientBalance;
}

/** Shows the balance of a client with its changes. */
function Balance({ navigation, route }: ScreenProps<Params>) {
  const { money } = route.params;
  const { branchNum, clientFid, userName } = useSession(({ user }) => user);
  const [range, setRange] = useState(oneDay);
  const { data: client } = useLoad(
    async () => (await getWholesaleClientMoney({ branchNum, clientFid })) ?? {},
    [branchNum, clientFid],
    { onError: tellFailure },
  );

  const findFlow = async (page: number, limit: number): Promise<BalanceFlow> => {
    const { user } = getSession();
    const found = await getWholesaleBlanceOrders({
      ...paging(page, limit),
      dateFrom: `${range.start} 00:00:00`,
      dateTo: `${range.end} 23:59:59`,
      branchNum: user.branchNum,
      clientFid: user.clientFid,
      page: true,
    });
    return found ?? {};
  };

  return (
    <DocumentList<BalanceFlowEntry, object, BalanceFlow>
      navigation={navigation}
      gap={1}
      inputs={[range.start, range.end]}
      bar={(flow) => (
        <>
          <Queries
            defaultValue={range}
            onChange={setRange}
            other={
              <Text size="h3" color="#fff">
                {userName}
              </Text>
            }
          />
          <Card style={styles.figures}>
            <Figures
              figures={[
                [$t({ defaultMessage: '账户余额：' }), money?.clientBranchBalance],
                [$t({ defaultMessage: '授信额度：' }), client && (client.clientCreditLimit ?? 0)],
                [$t({ defaultMessage: '上期余额：' }), flow && (flow.clientBalanceFlow?.accountBalance ?? 0)],
                [$t({ defaultMessage: '冻结金额：' }), money?.freezeMoney],
              ]}
            />
          </Card>
        </>
      )}
      fetch={({ page, limit }) => findFlow(page, limit)}
      rowsOf={({ clientBalanceFlows = [] }) => clientBalanceFlows}
      // A document may change the balance more than once in a second, so the key includes the balance.
      keyExtractor={({ orderFid, operationTime, accountBalance }) => [orderFid, operationTime, accountBalance].join()}
      renderItem={(entry) => <FlowRow entry={entry} />}
    />
  );
}

const Figures = ({ figures }: { figures: [label: string, figure: number | undefined][] }) => (
  <View style={styles.pairs}>
    {figures.map(([label, figure]) => (
      <Text key={label} size="h4" color="grey" style={styles.pair}>
        {label}
        <Text size="h3" color="dark" fontWeight="bold">
          {figure}
        </Text>
      </Text>
    ))}
  </View>
);

const FlowRow = ({ entry }: { entry: BalanceFlowEntry }) => (
  <Card onPress={() => navigate('dealer/balance-details', { item: entry })}>
    <View style={styles.line}>
      <Text size="h3" color="primary" style={styles.number}>
        {entry.orderFid}
      </Text>
      <Text size="h3" color="dark" fontWeight="bold">
        {`${entry.symbol ?? ''}${entry.operationMoney}`}
      </Text>
    </View>
    <View style={styles.line}>
      <Text size="h4" color="dark">
        {entry.operationType}
      </Text>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '余：{balance}' }, { balance: entry.accountBalance })}
      </Text>
    </View>
    <Text size="md" color="grey" style={styles.time}>
      {entry.operationTime}
    </Text>
  </Card>
);

const styles = StyleSheet.create({
  figures: { marginBottom: whitespace },
  pairs: { flexDirection: 'row', flexWrap: 'wrap', rowGap: whitespace },
  pair: { width: '50%' },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
  number: { flexShrink: 1 },
  time: { marginTop: whitespace_xs },
});

export const StackScreen = defineScreen<Params>({
  name: 'dealer/balance',
  component: Balance,
  options: { title: $t({ defaultMessage: '账户余额' }) },
});
