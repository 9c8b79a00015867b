import type { ComponentProps } from 'react';
import { Pressable } from 'react-native';
import { GoodsView, ofGoods } from '#/components/goods/GoodsView';
import type { GoodsRecord } from '#/services/goods/records';

type ViewProps = ComponentProps<typeof GoodsView>;

interface Props<Goods> extends Pick<ViewProps, 'children'> {
  goods: Goods;
  /** Further facts, shown below the barcode. */
  facts?: ViewProps['extra'];
  onPress: (goods: Goods) => unknown;
}

/** A product in a list to choose from. */
export const GoodsChoice = <
  Goods extends Pick<GoodsRecord, 'itemName' | 'itemBarcode' | 'posImageDTOS'> & { itemSpec?: string },
>({
  goods,
  facts,
  onPress,
  children,
}: Props<Goods>) => (
  <Pressable role="button" onPress={() => void onPress(goods)}>
    <GoodsView {...ofGoods(goods)} extra={facts}>
      {children}
    </GoodsView>
  </Pressable>
);
