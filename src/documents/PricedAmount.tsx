import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { whitespace, whitespace_sm } from '#/components/theme/themeTokens';

/** The price of goods and their stepper, which gets a line of its own beside a long price. */
export const PricedAmount = ({ price, children }: { price: ReactNode; children: ReactNode }) => (
  <View style={styles.row}>
    {price}
    <View style={styles.amount}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  row: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: whitespace_sm,
    rowGap: whitespace,
  },
  // Long order terms wrap, and don't push the stepper off the screen.
  amount: { maxWidth: '100%', marginLeft: 'auto', alignItems: 'flex-end' },
});
