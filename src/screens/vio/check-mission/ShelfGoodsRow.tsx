import { Pressable } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props {
  goods: GoodsRecord;
  onPress: (goods: GoodsRecord) => void;
}

/** A product that can be counted on a shelf. */
export const ShelfGoodsRow = ({ goods, onPress }: Props) => (
  <Pressable role="button" onPress={() => onPress(goods)}>
    <GoodsView
      itemName={goods.itemName}
      itemSpec={goods.itemSpec}
      posImageDTOS={goods.posImageDTOS}
      extra={[$t({ defaultMessage: '条码：{barcode}' }, { barcode: goods.itemBarcode ?? '' })]}
    />
  </Pressable>
);
