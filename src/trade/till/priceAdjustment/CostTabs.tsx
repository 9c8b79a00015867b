import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { primary_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { yuanText } from '#/services/numbers/moneyText';
import type { Cost } from '#/trade/till/priceAdjustment/costFigures';

interface Props {
  costs: readonly Cost[];
  active: number;
  onChange: (index: number) => void;
}

/** Tabs with the different costs of a product. The chosen one is used for the margins. */
export const CostTabs = ({ costs, active, onChange }: Props) => (
  <View role="tablist" style={styles.tabs}>
    {costs.map(({ name, price, isHidden }, index) => (
      <Pressable
        key={name}
        role="tab"
        aria-selected={index === active}
        onPress={() => onChange(index)}
        style={[styles.tab, index === active && styles.active]}
      >
        <Text size="h3" color={index === active ? 'primary' : 'dark'} fontWeight="bold">
          {isHidden ? '***' : yuanText(price)}
        </Text>
        <Text size="sm" color="grey">
          {name}
        </Text>
      </Pressable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', marginVertical: whitespace, backgroundColor: '#fff' },
  tab: {
    flex: 1,
    alignItems: 'center',
    gap: whitespace_xs,
    paddingVertical: whitespace,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  active: { borderBottomColor: primary_color },
});
