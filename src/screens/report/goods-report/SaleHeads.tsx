import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import type { SortChips } from '#/components/filter/SortChips';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { dark_color, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';

/** Shows the cells of a sale, as wide as their heads. */
export const SaleCells = ({ texts }: { texts: readonly ReactNode[] }) => (
  <View style={styles.cells}>
    {texts.map((text, index) => (
      <Text key={index} size="h4" color="dark" style={styles.cell}>
        {text}
      </Text>
    ))}
  </View>
);

/** Shows the heads of the cells. A press sorts the sales by one. */
export const SaleHeads = ({ columns, sort, onPress }: ComponentProps<typeof SortChips<string>>) => (
  <View style={styles.heads}>
    {columns.map(({ key, name }) => {
      const direction = sort?.[0] === key ? sort[1] : undefined;
      return (
        <Touchable key={key} aria-pressed={!!direction} onPress={() => onPress(key)} style={styles.head}>
          <Text size="sm" color={direction ? 'dark' : 'light'} numberOfLines={1}>
            {name}
          </Text>
          {direction && (
            <Icon name={direction === 'DESC' ? 'sort-down' : 'sort-up'} size={scaleSize(18)} color={dark_color} />
          )}
        </Touchable>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  heads: {
    flexDirection: 'row',
    // Leaves space for the arrow at the right end of the rows.
    paddingLeft: whitespace_lg,
    paddingRight: whitespace_lg + scaleSize(30),
    backgroundColor: '#fff',
  },
  head: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace_xs / 2, minHeight: scaleSize(88) },
  cells: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  cell: { flex: 1 },
});
