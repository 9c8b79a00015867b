import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Queries } from '#/components/filter/Queries';
import { VirtualList } from '#/components/list/VirtualList';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { type BranchDeliveries, loadBranchDeliveries } from '#/screens/report/pur-fre-count-report/deliveries';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getDefaultReportParams } from '#/trade/report/reportService';
import { StatementTable } from '#/trade/report/StatementTable';
import { useAnswer } from '#/trade/report/useAnswer';

/** Shows the frequency and the size of deliveries to branches. */
function Deliveries() {
  const [query, setQuery] = useState(getDefaultReportParams);
  const from = useAnswer({ query }, (question) => loadBranchDeliveries(question.query));
  return (
    <Page>
      <Queries.Branch value={query} onChange={setQuery} />
      <Loaded from={from} empty={<NoData text={$t({ defaultMessage: '暂无数据~' })} />}>
        {(branches) => (
          <VirtualList
            data={branches}
            keyExtractor={({ branchNum }) => String(branchNum)}
            renderItem={({ item }) => <Branch {...item} />}
          />
        )}
      </Loaded>
    </Page>
  );
}

const Branch = ({ name, orders, total }: BranchDeliveries) => (
  <View style={styles.branch}>
    <Text size="h3" color="grey" style={styles.name}>
      {name}
    </Text>
    <StatementTable
      sections={[
        {
          heads: {
            name: $t({ defaultMessage: '发货单号' }),
            cells: [$t({ defaultMessage: '金额' }), $t({ defaultMessage: '百分比' })],
          },
          lines: orders.map(({ orderFid, money, share }) => ({ name: orderFid, cells: [money, share] })),
          subtotal: { name: $t({ defaultMessage: '金额合计' }), cells: [total, ''] },
        },
      ]}
    />
  </View>
);

const styles = StyleSheet.create({
  branch: { paddingBottom: whitespace_lg },
  name: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace },
});

export const StackScreen = defineScreen({
  name: 'report/pur-fre-count-report/data',
  component: Deliveries,
  options: { title: $t({ defaultMessage: '进货频次统计' }) },
});
