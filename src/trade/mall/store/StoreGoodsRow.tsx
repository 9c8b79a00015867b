import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { GoodsView } from '#/components/goods/GoodsView';
import { Price } from '#/components/money/Price';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import type { MallMedia } from '#/trade/mall/media/uploads';
import { variantName } from '#/trade/mall/variantName';

/** The price of goods without any price, so that they aren't free. */
const NO_PRICE = 99_999;

/** The price in a store. 0 means the price of the library. */
export const storePrice = (own?: number | null, library?: number | null): number => own || library || NO_PRICE;

interface Props {
  goods: { product_name: string; variant?: string; variant_image?: MallMedia | null; images?: MallMedia[] | null };
  price: number;
  /** Lines below the name. */
  facts: readonly (string | undefined)[];
  onPress: () => void;
  /** A button, below the facts. */
  children?: ReactNode;
}

/** A variant in one store. */
export function StoreGoodsRow({ goods, price, facts, onPress, children }: Props) {
  const { product_name, variant, variant_image, images } = goods;
  return (
    <View style={styles.row}>
      <Touchable onPress={onPress}>
        <GoodsView
          itemName={variantName(product_name, variant)}
          numberOfLines={2}
          url={variant_image?.url || images?.[0]?.url}
          itemSpec={<Price price={price} />}
          extra={facts.filter(Boolean)}
        >
          {/* The button lies here, outside of what is pressed to open the goods. */}
          {children && <View style={styles.place} />}
        </GoodsView>
      </Touchable>
      {children && <View style={styles.button}>{children}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1 },
  place: { height: scaleSize(40) },
  button: { position: 'absolute', right: whitespace_lg, bottom: whitespace },
});
