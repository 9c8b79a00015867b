import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { useAppWindow } from '#/components/theme/appWindow';
import { font_color_grey, font_size, whitespace_xs } from '#/components/theme/themeTokens';
import { type FlowSummary, getHistoryDetail } from '#/services/fund/fundFlowService';
import { money, signOf, toYuan } from '#/services/fund/money';
import { $t } from '#/services/text/intl';

interface Period {
  app_id: string;
  /** The fund account. */
  out_sub_id: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  date_from: string;
  date_to: string;
}
type Direction = '入账' | '出账';

/** The kinds of income or expense. Scrolls, as some channels have two dozen kinds and the flows below need room. */
function Breakdown({ app_id, out_sub_id, date_from, date_to, direction }: Period & { direction: Direction }) {
  const isIncome = direction === '入账';
  const { height } = useAppWindow();
  const found = useLoad(
    async () =>
      (await getHistoryDetail({ app_id, out_sub_id, date_from, date_to, direction })).data?.order_type_summary ?? {},
    [app_id, out_sub_id, date_from, date_to, direction],
  );
  return (
    <Loaded from={found}>
      {(byType) => {
        const entries = Object.entries(byType);
        if (!entries.length) return null;
        return (
          <View style={styles.breakdown}>
            <Text size="h4" color="dark">
              {isIncome ? $t({ defaultMessage: '收入汇总金额明细' }) : $t({ defaultMessage: '支出汇总金额明细' })}
            </Text>
            <ScrollView style={{ maxHeight: height / 5 }} contentContainerStyle={styles.entries}>
              {entries.map(([type, amount]) => (
                <View key={type} style={styles.line}>
                  <Text size="h4" color="grey">
                    {type}
                  </Text>
                  <Text size="h4" color={isIncome ? 'primary' : 'error'}>
                    {money(toYuan(amount))}
                  </Text>
                </View>
              ))}
            </ScrollView>
          </View>
        );
      }}
    </Loaded>
  );
}

/** Income and expense of a period. A press on either shows its kinds. */
export function HistoryDetail({ summary, ...period }: Period & { summary?: FlowSummary }) {
  const [open, setOpen] = useState<Direction>();
  const halves = [
    ['入账', $t({ defaultMessage: '收入汇总金额：' }), summary?.in_amount, 'primary'],
    ['出账', $t({ defaultMessage: '支出汇总金额：' }), summary?.out_amount, 'error'],
  ] as const;
  return (
    <Card>
      <Text size="h4" color="grey">
        {[period.date_from, period.date_to].map((time) => time.slice(0, 10)).join($t({ defaultMessage: '至' }))}
      </Text>
      <View style={styles.line}>
        {halves.map(([direction, label, amount, color]) => {
          const isOpen = open === direction;
          return (
            <Pressable
              key={direction}
              role="button"
              aria-expanded={isOpen}
              onPress={() => setOpen(isOpen ? undefined : direction)}
              style={styles.half}
            >
              <Text size="h4" color="grey">
                {label}
              </Text>
              <View style={styles.amount}>
                <Text size="h2" color={color}>
                  {money(amount)}
                </Text>
                {signOf(amount) !== 0 && (
                  <Icon name={isOpen ? 'arrow-down' : 'arrow-up'} size={font_size} color={font_color_grey} />
                )}
              </View>
            </Pressable>
          );
        })}
      </View>
      {open && <Breakdown {...period} direction={open} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between' },
  half: { flex: 1, paddingTop: whitespace_xs },
  amount: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  breakdown: { paddingTop: whitespace_xs, gap: whitespace_xs },
  entries: { gap: whitespace_xs },
});
