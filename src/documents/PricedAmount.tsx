import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { whitespace } from '#/components/theme/themeTokens';

/** What goods cost, and the stepper for them. Beside a long price the stepper goes to a line of its own. */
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
