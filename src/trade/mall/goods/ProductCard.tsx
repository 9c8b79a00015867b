import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { GoodsView } from '#/components/goods/GoodsView';
import { Price } from '#/components/money/Price';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';

/** A space without width, which allows a line break there and not within a number. */
const MAY_BREAK = '\u200b';

/** 12.5, or "12.5~60" for variants that cost differently. */
const priceSpan = ({ min_std_price: min, max_std_price: max }: MallProductRow): number | string | undefined =>
  (max ?? 0) > (min ?? 0) ? `${min ?? 0}~${MAY_BREAK}${max}` : min;

interface Props {
  goods: MallProductRow;
  onPress: () => void;
  /** A button, at the right of the price. */
  children?: ReactNode;
}

/** Goods of the library or mixed goods in a list. */
export const ProductCard = ({ goods, onPress, children }: Props) => (
  <View>
    <Touchable onPress={onPress}>
      <GoodsView
        itemName={goods.name}
        url={goods.images?.[0]?.url}
        itemSpec={(goods.variants ?? []).map(({ name }) => name).join($t({ defaultMessage: '，' }))}
        numberOfLines={2}
      >
        <View style={[styles.price, !!children && styles.besideButton]}>
          <Price price={priceSpan(goods)} />
        </View>
      </GoodsView>
    </Touchable>
    {children && <View style={styles.button}>{children}</View>}
  </View>
);

const styles = StyleSheet.create({
  price: { alignSelf: 'flex-start' },
  // On a narrow phone a long price takes two lines.
  besideButton: { marginRight: scaleSize(140) },
  button: { position: 'absolute', right: whitespace_lg, bottom: whitespace },
});
