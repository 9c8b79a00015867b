import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Text, type TextColor } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { twoDecimals } from '#/services/fund/money';
import { withYen } from '#/services/numbers/moneyText';

interface Figure {
  label: string;
  amount: number;
  /** Shown before the amount. */
  sign?: '￥';
  color?: TextColor;
  /** Opens the details of the figure. */
  way?: { text: string; open: () => void } | false;
}

/** Shows the figures of the account side by side if each fits into a line. A press opens the details. */
export const AccountFigures = ({ figures }: { figures: readonly Figure[] }) => (
  <View style={styles.figures}>
    {figures.map(({ label, amount, sign, color = 'dark', way }) => (
      <Touchable
        key={label}
        role={way ? 'button' : undefined}
        disabled={!way}
        onPress={way ? way.open : undefined}
        style={[styles.figure, { minWidth: `${Math.floor(95 / figures.length)}%` }]}
      >
        <Text size="h2" color={color} fontWeight="bold">
          {sign ? withYen(twoDecimals(amount), sign) : twoDecimals(amount)}
        </Text>
        <Text size="h3" color="#333">
          {label}
        </Text>
        {way && (
          <Text size="h4" color="primary">
            {way.text}
          </Text>
        )}
      </Touchable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  figures: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: whitespace,
    backgroundColor: '#fff',
    paddingVertical: whitespace,
  },
  figure: { flexGrow: 1, alignItems: 'center', gap: whitespace_xs, paddingHorizontal: whitespace_xs },
});
