import { Pressable } from 'react-native';
import { GoodsView } from '#/components/goods/GoodsView';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props {
  goods: GoodsRecord;
  onPress: (goods: GoodsRecord) => void;
}

/** A product that the branch can make. */
export const ProcessGoodsRow = ({ goods, onPress }: Props) => (
  <Pressable role="button" onPress={() => onPress(goods)}>
    <GoodsView
      itemName={goods.itemName}
      itemSpec={goods.itemSpec}
      posImageDTOS={goods.posImageDTOS}
      extra={[
        $t({ defaultMessage: '条码：{barcode}' }, { barcode: goods.itemBarcode ?? '' }),
        $t({ defaultMessage: '单位：{unit}' }, { unit: goods.itemInventoryUnit ?? '' }),
      ]}
    />
  </Pressable>
);
