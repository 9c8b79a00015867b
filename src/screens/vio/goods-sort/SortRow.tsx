import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, primary_color, whitespace } from '#/components/theme/themeTokens';
import type { SortedGoods } from '#/screens/vio/goods-sort/goodsSortService';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';

export const ROW_HEIGHT = scaleSize(120);

/** Shows a product with its position and its standard price. */
export const SortRow = ({ goods, place }: { goods: SortedGoods; place: number }) => (
  <View style={styles.row}>
    <View style={styles.place}>
      <Text size="sm" color="#fff">
        {place}
      </Text>
    </View>
    <Text size="h3" color="dark" numberOfLines={2} style={styles.name}>
      {goods.itemName}
    </Text>
    <Text size="sm" color="grey">
      {$t(
        { defaultMessage: '{price}元/{itemUnit}' },
        { price: unitPriceText(goods.itemRegularPrice), itemUnit: goods.itemUnit },
      )}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  row: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace,
    paddingHorizontal: whitespace,
    backgroundColor: '#fff',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
  place: {
    minWidth: scaleSize(36),
    paddingHorizontal: scaleSize(6),
    borderRadius: scaleSize(6),
    alignItems: 'center',
    backgroundColor: primary_color,
  },
  name: { flex: 1 },
});
