import { StyleSheet, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { twoDecimals } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { SupplierAccountEntry, SupplierAccountSums } from '#/trade/fund/supplier/supplierFundService';

/** Shows the payables and payments of the whole period. */
export function AccountTotals({ sums }: { sums?: SupplierAccountSums }) {
  const totals = [
    [$t({ defaultMessage: '应付总额' }), sums?.payable_amount_sum],
    [$t({ defaultMessage: '付款总额' }), sums?.payment_amount_sum],
  ] as const;
  return (
    <View style={styles.totals}>
      {totals.map(([title, amount]) => (
        <View key={title} style={styles.total}>
          <Text size="h4" color="grey">
            {title}
          </Text>
          <Text size="h2" color="dark" fontWeight="bold">
            {sums ? twoDecimals(amount) : ''}
          </Text>
        </View>
      ))}
    </View>
  );
}

/** Shows the payables and payments of a day. Days without figures from the fund server have no heading. */
export function SupplierDayHeading({ day, sums }: { day: string; sums?: SupplierAccountSums }) {
  const told = sums?.date_sum_response_list?.find(({ date }) => date?.startsWith(day));
  if (!told) return null;
  return (
    <View style={styles.day}>
      {[
        $t({ defaultMessage: '日期：{day}' }, { day }),
        $t({ defaultMessage: '应付金额：{amount}' }, { amount: twoDecimals(told.payable_amount) }),
        $t({ defaultMessage: '付款金额：{amount}' }, { amount: twoDecimals(told.payment_amount) }),
      ].map((text) => (
        <Text key={text} size="md" color="grey">
          {text}
        </Text>
      ))}
    </View>
  );
}

/** Shows one entry between the branch and the supplier, and the open amount after it. */
export const AccountEntry = ({ entry, onPress }: { entry: SupplierAccountEntry; onPress?: () => void }) => (
  <ListItem onPress={onPress}>
    <View style={styles.line}>
      <Text size="h3" color="primary">
        {inWords(entry.order_type)}
      </Text>
      <Text size="h4" color="grey">
        {entry.audit_at}
      </Text>
    </View>
    <View style={styles.line}>
      <Text size="h3" color="primary">
        {$t({ defaultMessage: '余额：{amount}' }, { amount: twoDecimals(entry.balance) })}
      </Text>
      <Text size="h3" color="dark">
        {Number(entry.total_amount) >= 0 && '+'}
        {twoDecimals(entry.total_amount)}
      </Text>
    </View>
  </ListItem>
);

const styles = StyleSheet.create({
  totals: { flexDirection: 'row', backgroundColor: '#fff', paddingVertical: whitespace, marginBottom: whitespace },
  total: { flex: 1, alignItems: 'center', gap: whitespace_xs },
  day: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: whitespace,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace_xs,
  },
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: whitespace },
});
