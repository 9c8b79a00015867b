import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import type { FlowHistoryDay } from '#/services/fund/fundFlowService';
import { money, type Told, type Yuan } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { Flow, FlowRecord } from '#/trade/fund/flow/flow';
import type { HistoryPlace } from '#/trade/fund/flow/history';

export const FLOW_COLORS = { in: 'primary', out: 'error' } as const;

interface FlowProps {
  flow: Flow;
  /** In the details of an account the amounts stand beside the titles. */
  place?: HistoryPlace;
  onOpen: (record: FlowRecord) => void;
}

/** One movement of money. A press opens its details, if it has any. */
export function FlowRow({ flow: { record, ...flow }, place = 'list', onOpen }: FlowProps) {
  const time = (
    <Text size="h4" color="light">
      {flow.time}
    </Text>
  );
  const amount = (
    <Text size="h2" color={FLOW_COLORS[flow.color]}>
      {flow.amount}
    </Text>
  );
  const balance = (
    <Text size="h4" color="grey" style={styles.text}>
      {flow.balance}
    </Text>
  );
  return (
    <ListItem onPress={record && (() => onOpen(record))}>
      <View style={styles.line}>
        <Text size="h3" color="dark" style={styles.text}>
          {inWords(flow.title)}
        </Text>
        {place === 'list' ? time : amount}
      </View>
      <View style={styles.line}>
        {place === 'list' ? balance : time}
        {place === 'list' ? amount : balance}
      </View>
      {!!flow.memo && (
        <Text size="h4" color="light">
          {flow.memo}
        </Text>
      )}
    </ListItem>
  );
}

/** Income and expense, side by side. */
export const InAndOut = ({ income, expense }: { income: Told<Yuan>; expense: Told<Yuan> }) => (
  <View style={styles.sums}>
    <Text size="h4" color="grey">
      {$t({ defaultMessage: '收入：' })}
      <Text size="h4" color="primary">
        {money(income)}
      </Text>
    </Text>
    <Text size="h4" color="grey">
      {$t({ defaultMessage: '支出：' })}
      <Text size="h4" color="error">
        {money(expense)}
      </Text>
    </Text>
  </View>
);

/** Stands above the flows of a day. */
export const DayHeading = ({ day }: { day: FlowHistoryDay }) => (
  <View style={styles.heading}>
    <Text size="h4" color="grey">
      {day.order_date}
    </Text>
    <InAndOut income={day.in_amount} expense={day.out_amount} />
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', gap: whitespace },
  text: { flexShrink: 1 },
  sums: { flexDirection: 'row', flexWrap: 'wrap', columnGap: whitespace },
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: whitespace,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace_xs,
  },
});
