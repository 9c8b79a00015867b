import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { bottom_border_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** A table of balances in yuan, with a `BalanceRow` for each account. The caller fills the last column. */
export const BalanceTable = ({ last, children }: { last: string; children: ReactNode }) => (
  <View style={styles.table}>
    <View style={styles.row}>
      {[$t({ defaultMessage: '单位(元)' }), $t({ defaultMessage: '余额' }), $t({ defaultMessage: '冻结' }), last].map(
        (title) => (
          <Text key={title} size="h4" color="grey" style={styles.cell}>
            {title}
          </Text>
        ),
      )}
    </View>
    {children}
  </View>
);

interface RowProps {
  name: string;
  amount: string;
  frozen: string;
  /** The last cell. It must take its own share of the width, as `Balance` does. */
  children: ReactNode;
}

export const BalanceRow = ({ name, amount, frozen, children }: RowProps) => (
  <View style={[styles.row, styles.line]}>
    <Text size="h4" color="dark" style={styles.cell}>
      {name}
    </Text>
    <Balance>{amount}</Balance>
    <Balance>{frozen}</Balance>
    {children}
  </View>
);

/** Shrinks large amounts, so that they aren't broken into two lines. */
export const Balance = ({ color = 'dark', children }: { color?: 'dark' | 'error'; children: string }) => (
  <FitText size="h4" color={color} fontWeight="bold" style={styles.cell}>
    {children}
  </FitText>
);

const styles = StyleSheet.create({
  table: { backgroundColor: '#fff', paddingHorizontal: whitespace_lg, marginBottom: whitespace },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs, paddingVertical: whitespace },
  line: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: bottom_border_color },
  cell: { flex: 1 },
});
