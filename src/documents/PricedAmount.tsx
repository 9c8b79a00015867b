import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { whitespace } from '#/components/theme/themeTokens';

/** The price of goods and their stepper, which gets a line of its own beside a long price. */
export const PricedAmount = ({ price, children }: { price: ReactNode; children: ReactNode }) => (
  <View style={styles.row}>
    {price}
    <View style={styles.amount}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  row: { alignSelf: 'stretch', flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', rowGap: whitespace },
  amount: { marginLeft: 'auto', alignItems: 'flex-end' },
});
