import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { money, toYuan, yuanOrZero } from '#/services/fund/money';
import type { PayLog, TradeSum } from '#/services/fund/trelixPayLogService';
import { $t } from '#/services/text/intl';
import { stateOfLog } from '#/trade/fund/payLog/payLogStates';

/** Shows a payment that a shop has collected. */
export function PayLogRow({ log, onPress }: { log: PayLog; onPress: () => void }) {
  const { text, color } = stateOfLog(log);
  const settled = log.settlement_date ? dayjs(log.settlement_date).format('YYYY-MM-DD') : '';
  const lines = [
    [$t({ defaultMessage: '支付时间{time}' }, { time: ` ${log.pay_end ?? ''}` }), text],
    [
      $t({ defaultMessage: '结算日期{day}' }, { day: ` ${settled}` }),
      settled ? $t({ defaultMessage: '已结算' }) : $t({ defaultMessage: '未结算' }),
    ],
  ] as const;
  return (
    <ListItem onPress={onPress}>
      <View style={styles.line}>
        <Text size="h3" color="dark">
          {log.pay_type}
        </Text>
        <Text size="h2" color="dark" fontWeight="bold">
          {yuanOrZero(toYuan(log.amount))}
        </Text>
      </View>
      {lines.map(([time, state], place) => (
        <View key={place} style={styles.line}>
          <Text size="h4" color="light">
            {time}
          </Text>
          <Text size="h4" color={color}>
            {state}
          </Text>
        </View>
      ))}
    </ListItem>
  );
}

interface TradeProps {
  trade: TradeSum;
  showsFees: boolean;
  onSettlement: () => void;
}

/** Shows the money that a shop has collected on one day. */
export function TradeRow({ trade, showsFees, onSettlement }: TradeProps) {
  const yuan = (amount: TradeSum['income']) => money(toYuan(amount));
  const facts: (Fact | false)[] = [
    [$t({ defaultMessage: '总收入(元)：' }), yuan(trade.income)],
    [$t({ defaultMessage: '支付笔数：' }), trade.pay_count],
    [$t({ defaultMessage: '支付金额(元)：' }), yuan(trade.pay_amount)],
    [$t({ defaultMessage: '退款笔数：' }), trade.refund_count],
    [$t({ defaultMessage: '退款金额(元)：' }), yuan(trade.refund_amount)],
    [$t({ defaultMessage: '交易笔数：' }), trade.trade_count],
    [$t({ defaultMessage: '交易金额(元)：' }), yuan(trade.trade_amount)],
    showsFees && [$t({ defaultMessage: '手续费(元)：' }), yuan(trade.fee)],
  ];
  return (
    <Card
      header={
        <View style={styles.line}>
          <Text size="h3" color="dark" fontWeight="bold" style={styles.shrinks}>
            {trade.sub_app_name}
          </Text>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '日期：{day}' }, { day: trade.date })}
          </Text>
        </View>
      }
    >
      <View style={styles.facts}>
        {facts.map(
          (fact) =>
            fact && (
              <Text key={fact[0]} size="h4" color="grey" style={styles.fact}>
                {fact[0]}
                <Text size="h4" color="dark">
                  {fact[1] ?? 0}
                </Text>
              </Text>
            ),
        )}
      </View>
      <Text role="link" size="h4" color="primary" onPress={onSettlement} style={styles.link}>
        {$t({ defaultMessage: '查看清算状态' })}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', gap: whitespace },
  facts: { flexDirection: 'row', flexWrap: 'wrap' },
  fact: { width: '50%', paddingVertical: whitespace_xs / 2 },
  link: { alignSelf: 'flex-end', paddingTop: whitespace_xs },
  shrinks: { flexShrink: 1 },
});
