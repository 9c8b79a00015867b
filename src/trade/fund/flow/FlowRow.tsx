import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import type { FlowHistoryDay } from '#/services/fund/fundFlowService';
import { money, type Told, type Yuan } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { Flow, FlowRecord } from '#/trade/fund/flow/flow';

export const FLOW_COLORS = { in: 'primary', out: 'error' } as const;

/** One movement of money. It can be opened where more is known of it. */
export const FlowRow = ({
  flow: { record, ...flow },
  onOpen,
}: {
  flow: Flow;
  onOpen: (record: FlowRecord) => void;
}) => (
  <ListItem onPress={record && (() => onOpen(record))}>
    <View style={styles.line}>
      <Text size="h3" color="dark" style={styles.text}>
        {inWords(flow.title)}
      </Text>
      <Text size="h4" color="light">
        {flow.time}
      </Text>
    </View>
    <View style={styles.line}>
      <Text size="h4" color="grey" style={styles.text}>
        {flow.balance}
      </Text>
      <Text size="h2" color={FLOW_COLORS[flow.color]}>
        {flow.amount}
      </Text>
    </View>
    {!!flow.memo && (
      <Text size="h4" color="light">
        {flow.memo}
      </Text>
    )}
  </ListItem>
);

/** What has come in and gone out, side by side. */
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
