import { StyleSheet, View } from 'react-native';
import { useGoodsLayout } from '#/components/hooks/useGoodsLayout';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { ListedGoods } from '#/services/goods/layoutLines';

interface Props<Key extends string> {
  name: string;
  /** The goods with the data of the layout's fields. */
  goods: ListedGoods;
  figures: Record<Key, string>;
  columns: readonly { key: Key; name: string }[];
  /** The index of the large column; the others follow in turn. */
  active: number;
  onPress?: () => void;
}

/** Shows a product with its figures. The sorted one is large. */
export function SortedStockItem<Key extends string>({ name, goods, figures, columns, active, onPress }: Props<Key>) {
  const layout = useGoodsLayout('inventoryQuery', goods);
  const featured = columns[active] ?? columns[0]!;
  const others = [...columns.slice(active + 1), ...columns.slice(0, active)];
  return (
    <ListItem onPress={onPress} arrow={!!onPress}>
      <View style={styles.row}>
        <View style={styles.left}>
          <Text size="h4" color="grey" numberOfLines={2}>
            {name}
          </Text>
          {layout}
          <Text color="dark" style={styles.featured}>
            {figures[featured.key] || '--'}
          </Text>
        </View>
        <View style={styles.right}>
          {others.map(
            ({ key, name: title }) =>
              figures[key] !== '' && (
                <Text key={key} size="sm" color="light">
                  {title} <Text color="dark">{figures[key]}</Text>
                </Text>
              ),
          )}
        </View>
      </View>
    </ListItem>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  left: { flexShrink: 1, gap: whitespace_xs },
  right: { alignItems: 'flex-end', gap: whitespace_xs },
  featured: { fontSize: scaleFont(34), fontWeight: 'bold' },
});
