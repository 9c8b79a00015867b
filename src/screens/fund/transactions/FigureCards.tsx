import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Explained } from '#/components/text/Explained';
import { Text } from '#/components/text/Text';
import { primary_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import type { FigureCard } from '#/trade/fund/payLog/payLogCards';

interface Props {
  cards: readonly FigureCard[];
  /** Whether new figures are loading. */
  isLoading: boolean;
}

/** Shows the totals of a list's request. */
export const FigureCards = ({ cards, isLoading }: Props) => (
  <View style={styles.cards}>
    {cards.map(({ label, value, help }) => (
      <View key={label} style={styles.card}>
        {help ? (
          <Explained title={label} help={help} />
        ) : (
          <Text size="h3" color="dark">
            {label}
          </Text>
        )}
        <View style={styles.value}>
          <Text size="h2" color="primary" fontWeight="bold">
            {value}
          </Text>
          {isLoading && <ActivityIndicator size="small" color={primary_color} />}
        </View>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  cards: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    backgroundColor: '#fff',
    paddingHorizontal: whitespace_lg,
    paddingBottom: whitespace,
  },
  card: { width: '33.3%', paddingTop: whitespace, paddingRight: whitespace_xs },
  value: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
});
